import type { Editor } from '@tiptap/core'
import { Plugin, type Transaction } from '@tiptap/pm/state'
import { Step, type Mapping, type Transform } from '@tiptap/pm/transform'
import { afterComposing } from '../../core/editor/afterComposing'
import type { DocumentPlace, ReceivedMessage, SharedStep } from '../../documents/documentPlace'
import type { NodeJson } from '../../documents/documentJson'
import { markForeign } from './extensions/ownUndo'
import { showMerged } from './showMerged'

/** Milliseconds until the window with the pen must have taken what was typed here. */
const PATIENCE = 5000

/** A change made here that the window with the pen has not taken yet. */
interface OwnStep {
  step: Step
  inverted: Step
}

/**
 * Keeps the text the same in all windows that show it. Whoever has the pen decides in which order changes
 * count; the others show theirs at once, and put them behind what comes from there.
 */
export class SharedText {
  /** Sees every change in the order in which the editor makes it. */
  readonly plugin = new Plugin({
    state: {
      init: () => undefined,
      apply: (transaction) => this.#note(transaction),
    },
  })
  /** How many steps all windows have. */
  #version: number
  #own: OwnStep[] = []
  /** What the window with the pen has not told yet. */
  #untold: SharedStep[] = []
  #isTelling = false
  /** Taken a moment after the place has got it, when the last words of the other window are here. */
  #hasPen = false
  #waitingSince?: ReturnType<typeof setTimeout>
  #editor?: Editor

  constructor(
    readonly place: DocumentPlace,
    version = 0,
  ) {
    this.#version = version
  }

  /** Whether something that was typed here is nowhere else. */
  get isBehind(): boolean {
    return this.#own.length > 0
  }

  begin(editor: Editor): void {
    this.#editor = editor
  }

  end(): void {
    this.#tell()
    clearTimeout(this.#waitingSince)
    this.#editor = undefined
  }

  /** What was typed here counts now, as it stands. */
  takePen(): void {
    this.#hasPen = true
    this.place.post({ kind: 'pen', version: this.#version })
    this.#untold = this.#own.map(({ step }) => this.#toShared(step))
    this.#own = []
    clearTimeout(this.#waitingSince)
    this.#tell()
  }

  dropPen(): void {
    this.#tell()
    this.#hasPen = false
  }

  hear(message: ReceivedMessage): void {
    if (!this.#editor) return
    afterComposing(this.#editor, () => this.#follow(message))
  }

  #follow(message: ReceivedMessage): void {
    // Nothing is on its way from here when others are heard.
    this.#tell()
    if (message.kind === 'join' && this.#hasPen) this.#sendText(message.from)
    else if (message.kind === 'offer' && this.#hasPen && message.version === this.#version) {
      this.#untold = message.steps
      this.#show(message.steps)
      this.#tell()
    } else if (message.kind === 'text' && message.to === this.place.id) this.#replaceText(message)
    else if (message.kind === 'steps') this.#takeSteps(message)
    else if (message.kind === 'pen') {
      if (message.version === this.#version) this.#offer()
      else this.place.post({ kind: 'join' })
    }
  }

  #takeSteps({ version, steps }: { version: number; steps: SharedStep[] }): void {
    if (version < this.#version) return
    if (version > this.#version) return this.place.post({ kind: 'join' })
    this.#version += steps.length
    const taken = steps.findIndex(({ author }) => author !== this.place.id)
    const ownCount = Math.min(taken < 0 ? steps.length : taken, this.#own.length)
    this.#own.splice(0, ownCount)
    if (ownCount < steps.length) this.#show(steps.slice(ownCount))
    this.#offer()
  }

  /** Shows steps of another window, and puts those that are only here behind them. */
  #show(steps: SharedStep[]): void {
    const { state, view } = this.#editor!
    const { tr, schema } = state
    const own = this.#own
    for (const { inverted } of own.toReversed()) tr.step(inverted)
    for (const { step } of steps) tr.step(Step.fromJSON(schema, step))
    this.#own = replay(own, tr)
    markForeign(tr, own.length, steps.length)
    view.dispatch(tr.setMeta('rebased', own.length).setMeta(this.plugin, true))
  }

  #note(transaction: Transaction): void {
    if (!transaction.docChanged || transaction.getMeta(this.plugin)) return
    const { steps, docs } = transaction
    if (this.#hasPen) this.#untold.push(...steps.map((step) => this.#toShared(step)))
    else {
      this.#own.push(...steps.map((step, index) => ({ step, inverted: step.invert(docs[index]) })))
    }
    if (this.#isTelling) return
    this.#isTelling = true
    queueMicrotask(() => this.#tell())
  }

  #tell(): void {
    this.#isTelling = false
    if (!this.#hasPen) return this.#offer()
    const steps = this.#untold
    if (!steps.length) return
    if (this.place.others.size) this.place.post({ kind: 'steps', version: this.#version, steps })
    this.#version += steps.length
    this.#untold = []
  }

  #offer(): void {
    clearTimeout(this.#waitingSince)
    if (!this.#own.length) return
    const steps = this.#own.map(({ step }) => this.#toShared(step))
    this.place.post({ kind: 'offer', version: this.#version, steps })
    this.#waitingSince = setTimeout(() => void this.place.seizePen(), PATIENCE)
  }

  #toShared = (step: Step): SharedStep => ({ author: this.place.id, step: step.toJSON() })

  #sendText(to: string): void {
    const { content } = this.#editor!.getJSON() as { content: NodeJson[] }
    this.place.post({ kind: 'text', to, version: this.#version, blocks: content })
  }

  /** This window has missed something: it hung, or another one did. */
  #replaceText({ version, blocks }: { version: number; blocks: NodeJson[] }): void {
    const editor = this.#editor!
    showMerged(
      editor,
      blocks.map((node) => ({ id: node.attrs!.paragraphId as string, node })),
    )
    this.#own = []
    this.#version = version
  }
}

/** Makes the steps again that were taken back in the transform, as far as their text is still there. */
function replay(own: OwnStep[], transform: Transform): OwnStep[] {
  // The library's types leave out what tells it that a step comes again.
  const mapping = transform.mapping as Mapping & { setMirror(step: number, again: number): void }
  let undone = own.length
  return own.flatMap(({ step }) => {
    const mapped = step.map(mapping.slice(undone--))
    if (!mapped || transform.maybeStep(mapped).failed) return []
    mapping.setMirror(undone, transform.steps.length - 1)
    return { step: mapped, inverted: mapped.invert(transform.docs.at(-1)!) }
  })
}
