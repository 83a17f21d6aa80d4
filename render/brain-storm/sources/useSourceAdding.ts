import { useBehaviorSessionStore } from '../../core/behavior/behaviorSessionStore'
import { toast } from '../../core/feedback/toast'
import { addEntriesToTag } from '../../entries/collectionRequests'
import type { BrainStormRerankItem } from '../../entries/sourceDocument'
import { useAddEntry } from '../../entries/useAddEntry'
import { readingOf } from '../sourceTexts'

/** Adds sources to the library and there to collections, and tells how it went. */
export function useSourceAdding() {
  const { adding, addBrainStormResultsToLibrary } = useAddEntry()
  const behavior = useBehaviorSessionStore()

  async function add(sources: BrainStormRerankItem[], collections: number[] = []): Promise<void> {
    void behavior.reportReadBehavior('brainstorm', sources.map(readingOf))
    const entries = await addBrainStormResultsToLibrary(sources)
    const entry_ids = entries.flatMap(({ id }) => id || [])
    if (!entry_ids.length) return
    const answers = await Promise.all(collections.map((id) => addEntriesToTag(id, { entry_ids })))
    if (answers.some(({ code }) => code !== 0)) toast.warning('已添加到我的文献，但加入集合失败')
  }

  return { adding, add }
}
