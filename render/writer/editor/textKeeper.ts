import type { Node } from '@tiptap/pm/model'
import type { Editor } from '@tiptap/vue-3'
import { watch } from 'vue'
import { afterComposing } from '../../core/editor/afterComposing'
import { createBlockList } from '../../documents/blockList'
import type { NodeJson } from '../../documents/documentJson'
import { useDocumentsStore, type OpenedDocument } from '../../documents/documentsStore'
import { blockContents, HeldParagraphs, type Block } from '../../documents/heldParagraphs'
import { shownBlocks, type HeldState } from '../../documents/heldState'
import type { MergedBlock } from '../../documents/mergeStored'
import { createParagraphSync } from '../../documents/paragraphSync'
import { createSaveSchedule } from '../../documents/saveSchedule'
import { useWriterStore } from '../../documents/writerStore'
import { isWaiting, markFailed } from './nodes/pastedImages'
import { showMerged } from './showMerged'

/** Milliseconds between a change and its place in the draft, however long the typing goes on. */
const DRAFT_DELAY = 250
/** How often an input method is looked at that is in the middle of a word. */
const COMPOSING_CHECK = 50
/** What an earlier page has sent may still arrive, which this looks for. */
const LATE_ARRIVALS = 10_000

/**
 * Takes up the pen of a document, and keeps its text until that goes on: at once on this machine, soon with
 * the service.
 */
export function createTextKeeper(
  editor: Editor,
  documentId: number,
  { pen, left, unsaved, ...opened }: Omit<OpenedDocument, 'blocks'>,
) {
  const writer = useWriterStore()
  const held = opened.held ?? HeldParagraphs.restore(left ?? unknownState(editor)).held
  pen.takeUp(held)
  const isMine = () => pen.held === held

  /** The document as it was opened, completed by the extensions; what they add is no change of the user's. */
  let untouched = unsaved && editor.state.doc
  let isChanged = unsaved?.size !== 0
  let isGone = false
  /** What is left to save when the editor has gone. */
  let leftBehind: ReturnType<typeof createBlockList> | undefined

  const blocks = () => leftBehind?.current() ?? currentBlocks()
  for (const { contents, isUnfinished } of left ? shownBlocks(left) : []) {
    if (isUnfinished) markFailed((JSON.parse(contents![0]) as NodeJson).attrs!.src as string)
  }

  const sync = createParagraphSync({
    documentId,
    held,
    blocks,
    isChanged: () => isChanged,
    mayWrite: isMine,
    onReadyToMerge: composed,
    onMerged: takeOver,
    onCreated: () => leftBehind || afterComposing(editor, takeOverIds),
    onSending: () => void keepDraft(),
    onStatus: showStatus,
    onGone() {
      if (leftBehind) return
      isGone = true
      void keepDraft()
      void useDocumentsStore().keepAsNewDocument(documentId, blocks)
    },
  })
  const schedule = createSaveSchedule(save)

  function showStatus(status: string) {
    if (leftBehind || !isMine()) return
    writer.setSaveStatus(status)
    if (pen.others.size) pen.post({ kind: 'status', status })
  }

  async function save(): Promise<boolean> {
    const isSaved = await sync.save()
    // When nothing can be saved a window closes at once, and its last letters must not depend on that moment.
    if (!isSaved && draftTimer) await keepDraft()
    if (!isSaved || sync.isBehind()) return isSaved
    await keepDraft(blocks().some(({ isUnfinished }) => isUnfinished))
    return true
  }

  // --- The draft ---

  let draftTimer: ReturnType<typeof setTimeout> | undefined

  /** For a window that goes on with the text as it shows it, and can't ask the service first. */
  const wholeState = () => held.stateWith(blocks(), true)

  async function keepText(isNeeded = true) {
    clearTimeout(draftTimer)
    draftTimer = undefined
    if (!isMine()) return
    // Another document may go on with a text whose own has gone.
    await (isNeeded ? pen.draft.keep(held.stateWith(blocks(), isGone)) : pen.draft.clear())
  }

  /** Also what the service holds, which letters alone don't change. */
  async function keepDraft(isNeeded = true) {
    const keeping = [keepText(isNeeded)]
    const { others, heldDraft } = pen
    if (isMine()) keeping.push(others.size ? heldDraft.keep(wholeState()) : heldDraft.clear())
    await Promise.all(keeping)
  }

  // --- The blocks ---

  /** The service's number for the block with the caret, once it has one. */
  function paragraphId(): number | undefined {
    const { $head } = editor.state.selection
    return held.storedId(editor.state.doc.child($head.index(0)).attrs.paragraphId)
  }

  function currentBlocks(): Block[] {
    // Only now, since a document that is opened shall show before anything else is done with it.
    if (untouched) held.markUntouched(blocksOf(untouched).filter(({ id }) => !unsaved!.has(id)))
    untouched = undefined
    // A picture is saved once it has its address; the text around it does not wait for that.
    return editor.state.doc.children.map((node) =>
      isWaiting(node.attrs.src) ? { ...blockOf(node), isUnfinished: true } : blockOf(node),
    )
  }

  /**
   * Writes the service's numbers into the new blocks; neither undo nor the next save sees it. That draws
   * them anew, so the one with the caret waits: a letter that arrives just then would stray.
   */
  function takeOverIds() {
    const { doc, tr, selection } = editor.state
    const written = editor.view.hasFocus() ? selection.$head.index(0) : -1
    doc.forEach((node, pos, index) => {
      const id = held.storedId(node.attrs.paragraphId)
      if (!id || id === node.attrs.paragraphId || index === written) return
      tr.setNodeAttribute(pos, 'paragraphId', id)
    })
    if (!tr.docChanged) return
    editor.view.dispatch(tr.setMeta('addToHistory', false).setMeta('preventSave', true))
  }

  async function composed() {
    while (!leftBehind && editor.view.composing) {
      await new Promise((resolve) => setTimeout(resolve, COMPOSING_CHECK))
    }
  }

  function takeOver(merged: MergedBlock[]) {
    if (leftBehind) return leftBehind.merge(merged)
    showMerged(editor, merged)
    const taken = new Set(merged.flatMap(({ id, node }) => (node ? id : [])))
    held.markUntouched(blocksOf(editor.state.doc).filter(({ id }) => taken.has(id)))
  }

  // --- The occasions ---

  // Sends what was left unsaved.
  if (isChanged) {
    check()
    setTimeout(check, LATE_ARRIVALS)
  }

  function changed() {
    isChanged = true
    // Another window couldn't tell a picture that is on its way from one that has arrived.
    draftTimer ??= setTimeout(() => void (writer.isSyncing ? keepDraft() : keepText()), DRAFT_DELAY)
    showStatus('保存中...')
    schedule.changed()
  }

  // A picture that has arrived is part of the text now.
  const unwatch = watch(
    () => writer.isSyncing,
    (isSyncing) => !isSyncing && sync.isBehind() && schedule.changed(),
  )

  /** The document may have been written elsewhere while this window was out of sight. */
  function check() {
    if (leftBehind || !isMine()) return
    sync.lookAgain()
    void schedule.saveNow()
  }

  let isPassing = false

  /** Gives the pen away as soon as nothing is on its way to the service. */
  async function pass(to: string): Promise<void> {
    // Only this window knows the pictures that are on their way.
    if (isPassing || writer.isSyncing) return
    isPassing = true
    await sync.save()
    if (isMine()) pen.pass(wholeState(), to)
    stop()
  }

  function stop() {
    schedule.stop()
    unwatch()
    clearTimeout(draftTimer)
  }

  /** To be called before the editor is destroyed: the text outlives it until the service has it. */
  async function finish(): Promise<void> {
    stop()
    if (!isMine()) return
    leftBehind = createBlockList(held, currentBlocks())
    if (sync.isBehind()) {
      void keepDraft()
      await save()
    }
    leave()
  }

  /** Another window goes on. */
  function leave() {
    if (isMine() && pen.others.size) pen.pass(wholeState())
  }

  return {
    changed,
    check,
    keepDraft,
    takeOverIds,
    paragraphId,
    isBehind: sync.isBehind,
    saveNow: schedule.saveNow,
    pass,
    leave,
    finish,
  }
}

export type TextKeeper = ReturnType<typeof createTextKeeper>

/** For a text of which nobody can tell what the service holds, until that is asked. */
const unknownState = ({ state }: Editor): HeldState =>
  new HeldParagraphs().stateWith(blocksOf(state.doc))

const blocksOf = (doc: Node): Block[] => doc.children.map(blockOf)

const blocks = new WeakMap<Node, Block>()

/** A node that has not changed is the same object, so only changed blocks are written anew. */
function blockOf(node: Node): Block {
  let block = blocks.get(node)
  if (!block) {
    block = { id: node.attrs.paragraphId, contents: blockContents(node.toJSON() as NodeJson) }
    blocks.set(node, block)
  }
  return block
}
