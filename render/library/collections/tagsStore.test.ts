import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import * as questions from '../../core/feedback/askToConfirm'
import { toast } from '../../core/feedback/toast'
import { useLayoutStore } from '../../core/layout/layoutStore'
import { fakeSession } from '../../core/startup/fakePage'
import * as requests from '../../entries/collectionRequests'
import { useTagsStore } from './tagsStore'

vi.mock('../../entries/collectionRequests')

const tag = { id: 7, tag_name: '综述' }

beforeEach(() => {
  setActivePinia(createPinia())
  fakeSession()
  vi.clearAllMocks()
  vi.spyOn(toast, 'show').mockReturnValue({ close: () => {} })
  vi.mocked(requests.getTagsList).mockResolvedValue({ code: 0, msg: '', data: { tags: [tag] } })
})

it('renames the open collection as well, but never to nothing', async () => {
  const tags = useTagsStore()
  tags.enterTag(tag)
  tags.handleRenameTag(tag)
  tags.renameTagName = '  '
  await tags.confirmRenameTag()
  expect(requests.updateTag).not.toHaveBeenCalled()

  const renamed = { ...tag, tag_name: '方法' }
  vi.mocked(requests.updateTag).mockResolvedValue({ code: 0, msg: '', data: renamed })
  tags.renameTagName = ' 方法 '
  await tags.confirmRenameTag()
  expect(requests.updateTag).toHaveBeenCalledExactlyOnceWith(7, { tag_name: '方法' })
  expect(tags.currentTag).toEqual(renamed)
})

it('leaves a collection that was deleted, and keeps one that was not', async () => {
  vi.spyOn(questions, 'askToConfirm').mockResolvedValue(true)
  vi.mocked(requests.deleteTag).mockResolvedValueOnce({ code: 5, msg: '忙', data: null })
  const tags = useTagsStore()
  useLayoutStore().librarySearchQuery = '综'
  tags.enterTag(tag)
  await tags.handleDeleteTag(tag)
  expect(tags.currentTag).toEqual(tag)

  vi.mocked(requests.deleteTag).mockResolvedValueOnce({ code: 0, msg: '', data: null })
  await tags.handleDeleteTag(tag)
  expect(tags.currentTag).toBeNull()
  expect(requests.getTagsList).toHaveBeenLastCalledWith({})
})
