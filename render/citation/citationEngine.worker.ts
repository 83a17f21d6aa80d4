import { CitationEngine } from './citationEngine'
import type { EngineAnswer, EngineQuestion } from './citationWriter'

const engine = new CitationEngine()

self.onmessage = async ({ data }: MessageEvent<string>) => {
  const { name, values } = JSON.parse(data) as EngineQuestion
  const run = engine[name] as (...values: unknown[]) => unknown
  const answer = (message: EngineAnswer) => self.postMessage(message)
  try {
    answer({ value: await run.apply(engine, values) })
  } catch (error) {
    answer({ failure: (error as Error).message })
  }
}
