/**
 * A document may be open in several windows of this program, and has one pen. The window that holds the pen
 * keeps the text in step with the service; the others send it what is typed in them, and show what it tells.
 *
 *     window 1, with the pen          window 2
 *                              <--    join
 *     text                     -->    shows it
 *                              <--    offer: a letter, typed there
 *     steps: that letter       -->    every window has it now
 *                              <--    want: the person has turned there
 *     saves, lets go of the pen       pen: goes on where the draft says that the first one stopped
 *
 * The pen is a lock of the browser, for which the others wait in line: it passes on also when its window dies.
 */
import { atMost } from '../core/startup/atMost'
import type { NodeJson } from './documentJson'

/** Milliseconds for the answers of a window before it counts as hanging. */
const PATIENCE = 3000

/** A change of the text as the editor writes it, and the window where it was made. */
export interface SharedStep {
  author: string
  step: unknown
}

/** The version counts the steps that all windows share. */
export type PlaceMessage =
  | { kind: 'join' | 'leave' | 'want' }
  | { kind: 'text'; to: string; version: number; blocks: NodeJson[] }
  | { kind: 'offer' | 'steps'; version: number; steps: SharedStep[] }
  | { kind: 'pen'; version: number }
  | { kind: 'status'; status: string }
  | { kind: 'title'; title: string }

export type ReceivedMessage = PlaceMessage & { from: string }

type SentText = Extract<PlaceMessage, { kind: 'text' }>

interface PlaceEvents {
  onMessage: (message: ReceivedMessage) => void
  onPen: () => void
  onPenLost: () => void
}

/** One window's place at a document. */
export class DocumentPlace {
  readonly id = crypto.randomUUID()
  /** The windows that show the document as well. */
  readonly others = new Set<string>()
  hasPen = false
  readonly #name: string
  readonly #channel: BroadcastChannel
  #events?: PlaceEvents
  /** What comes before anybody listens. */
  #early: ReceivedMessage[] = []
  #letGo?: () => void
  #line?: AbortController

  private constructor(documentId: number) {
    this.#name = `document-${documentId}`
    this.#channel = new BroadcastChannel(this.#name)
    this.#channel.onmessage = ({ data }: MessageEvent<ReceivedMessage>) => this.#hear(data)
  }

  /** Takes the pen, or gets the text of the window that has it. */
  static async join(documentId: number): Promise<{ place: DocumentPlace; text?: SentText }> {
    const place = new DocumentPlace(documentId)
    if (await place.#request({ ifAvailable: true })) return { place }
    void place.#waitForPen()
    const text = await atMost(PATIENCE, place.#askForText())
    if (!text && !place.hasPen) await place.seizePen()
    return { place, text }
  }

  /** The place at a document that no other window has open; nothing when one has. */
  static async alone(documentId: number): Promise<DocumentPlace | undefined> {
    const place = new DocumentPlace(documentId)
    if (await place.#request({ ifAvailable: true })) return place
    place.leave()
  }

  listen(events: PlaceEvents): void {
    this.#events = events
    for (const message of this.#early.splice(0)) events.onMessage(message)
  }

  post(message: PlaceMessage): void {
    this.#channel.postMessage({ ...message, from: this.id })
  }

  /** Gives the pen to the next in line, and joins that at its end. */
  passPen(): void {
    this.#drop()
    void this.#waitForPen()
  }

  /** Takes the pen from a window that hangs. */
  seizePen(): Promise<boolean> {
    this.#line?.abort()
    return this.#request({ steal: true })
  }

  leave(): void {
    this.post({ kind: 'leave' })
    this.#line?.abort()
    this.#drop()
    this.#events = undefined
    this.#channel.close()
  }

  #askForText(): Promise<SentText> {
    const ask = () => this.post({ kind: 'join' })
    ask()
    return new Promise((resolve) => {
      const listen = ({ data }: MessageEvent<ReceivedMessage>) => {
        // Nobody had the pen when the text was asked for.
        if (data.kind === 'pen') ask()
        if (data.kind !== 'text' || data.to !== this.id) return
        this.#channel.removeEventListener('message', listen)
        resolve(data)
      }
      this.#channel.addEventListener('message', listen)
    })
  }

  #hear(message: ReceivedMessage): void {
    if (message.kind === 'leave') this.others.delete(message.from)
    else this.others.add(message.from)
    if (this.#events) this.#events.onMessage(message)
    // What came before the text is in it.
    else if (message.kind === 'text') this.#early = []
    else this.#early.push(message)
  }

  #waitForPen(): Promise<boolean> {
    this.#line = new AbortController()
    return this.#request({ signal: this.#line.signal })
  }

  /** Whether the pen is here now. */
  #request(options: LockOptions): Promise<boolean> {
    const { locks } = navigator as { locks?: LockManager }
    // Only pages at secure addresses have locks.
    if (!locks) {
      this.hasPen = true
      return Promise.resolve(true)
    }
    return new Promise((answer) => {
      const hold = (lock: Lock | null) => {
        answer(Boolean(lock))
        if (!lock) return
        this.hasPen = true
        const held = new Promise<void>((letGo) => (this.#letGo = letGo))
        this.#events?.onPen()
        return held
      }
      locks.request(this.#name, options, hold).catch(() => {
        answer(false)
        // It was taken away. A window that has left the line has nothing to lose.
        if (!this.hasPen) return
        this.hasPen = false
        void this.#waitForPen()
        this.#events?.onPenLost()
      })
    })
  }

  #drop(): void {
    this.hasPen = false
    this.#letGo?.()
    this.#letGo = undefined
  }
}
