import type { Entry } from '../entries/entry'
import type { CitationEngine } from './citationEngine'

type Operation = 'initialize' | 'generateInTextCitations' | 'generateBibliography'
type Answer<Name extends Operation> = Awaited<ReturnType<CitationEngine[Name]>>

export interface EngineQuestion {
  name: Operation
  values: unknown[]
}

export type EngineAnswer = { value: unknown } | { failure: string }

/** The citation engine of one style. It works in a thread of its own, so that nobody's typing waits for it. */
export class CitationWriter {
  private readonly worker = new Worker(new URL('./citationEngine.worker.ts', import.meta.url), {
    type: 'module',
  })
  /** For the answers, which come in the order of the questions. */
  private readonly waiting: ((answer: EngineAnswer) => void)[] = []
  private styleContent = ''
  private isOver = false

  constructor() {
    this.worker.onmessage = ({ data }: MessageEvent<EngineAnswer>) => this.waiting.shift()!(data)
    this.worker.onerror = ({ message }) => {
      console.error('引文引擎出错:', message)
      this.dispose()
    }
  }

  /** Takes the whole text of an independent style. */
  initialize(styleContent: string): Promise<void> {
    this.styleContent = styleContent
    return this.ask('initialize', styleContent)
  }

  generateInTextCitations(clusters: Entry[][]): Promise<string[]> {
    return this.ask('generateInTextCitations', clusters)
  }

  generateBibliography(entries: Entry[], options: { title?: string } = {}): Promise<string> {
    return this.ask('generateBibliography', entries, options)
  }

  /** Whether the style draws neighbouring citations together. */
  supportsCollapse(): boolean {
    return /\scollapse="[^"]+"/.test(this.styleContent)
  }

  /** Whoever still waits for an answer gets a failure. */
  dispose(): void {
    this.isOver = true
    this.worker.terminate()
    for (const answer of this.waiting.splice(0)) answer({ failure: '引文引擎已停止' })
  }

  private async ask<Name extends Operation>(
    name: Name,
    ...values: Parameters<CitationEngine[Name]>
  ): Promise<Answer<Name>> {
    if (this.isOver) throw new Error('引文引擎已停止')
    // Works may be reactive, and can't be sent as they are.
    this.worker.postMessage(JSON.stringify({ name, values } satisfies EngineQuestion))
    const answer = await new Promise<EngineAnswer>((resolve) => this.waiting.push(resolve))
    if ('failure' in answer) throw new Error(answer.failure)
    return answer.value as Answer<Name>
  }
}
