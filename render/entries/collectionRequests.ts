import { globalConfig } from '../core/config/globalConfig'
import { myFetch } from '../core/http/myFetch'
import type { ResponseEnvelope } from '../core/http/types'
import type { Tag } from './tag'

interface EntryIds {
  entry_ids: number[]
}

/** The user's collections, with a key those whose names hold it. */
export function getTagsList(
  query: { key?: string } = {},
): Promise<ResponseEnvelope<{ tags: Tag[] }>> {
  return myFetch(globalConfig.host + globalConfig.tagsListPathName, { query })
}

export function createTag(tag: Pick<Tag, 'tag_name'>): Promise<ResponseEnvelope<Tag>> {
  return myFetch(globalConfig.host + globalConfig.tagsCreatePathName, { method: 'POST', json: tag })
}

export function updateTag(
  id: number,
  { tag_name }: Pick<Tag, 'tag_name'>,
): Promise<ResponseEnvelope<Tag>> {
  return myFetch(globalConfig.host + globalConfig.tagsUpdatePathName, {
    method: 'POST',
    json: { id, tag_name },
  })
}

/** The collection's entries stay in the library. */
export function deleteTag(id: number): Promise<ResponseEnvelope<null>> {
  return myFetch(globalConfig.host + globalConfig.tagsDeletePathName(id), { method: 'DELETE' })
}

export function addEntriesToTag(
  tagId: number,
  { entry_ids }: EntryIds,
): Promise<ResponseEnvelope<unknown>> {
  return myFetch(globalConfig.host + globalConfig.tagsAddEntriesPathName, {
    method: 'POST',
    json: { tag_id: tagId, entry_ids },
  })
}

export function removeEntriesFromTag(
  tagId: number,
  { entry_ids }: EntryIds,
): Promise<ResponseEnvelope<unknown>> {
  return myFetch(globalConfig.host + globalConfig.tagsRemoveEntriesPathName(tagId), {
    method: 'POST',
    json: { entry_ids },
  })
}
