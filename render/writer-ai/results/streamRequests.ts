/**
 * Streamed answers of the AI service about a text. An answer's header `id` names the conversation, its
 * lines carry the text as "content".
 */
import { globalConfig } from '../../core/config/globalConfig'
import { myFetch } from '../../core/http/myFetch'

const stream = (path: string, json: object, signal: AbortSignal): Promise<Response> =>
  myFetch(globalConfig.host + path, { method: 'POST', stream: true, json, signal })

interface Request {
  content: string
  model: string
  signal: AbortSignal
}

/** Says the same in another tone. */
export const writerParaphraseStream = ({ signal, ...fields }: Request & { type: number }) =>
  stream(
    globalConfig.writerParaphraseStreamPathName,
    { length: '', difference: '', language: 'tsl', ...fields },
    signal,
  )

/** Goes on where the text ends. */
export const writerContinuationStream = ({
  signal,
  ...fields
}: Request & { topic: string; length: number }) =>
  stream(
    globalConfig.writerContinuationStreamPathName,
    { temperature: globalConfig.temperature, ...fields },
    signal,
  )

/** Does what a message asks for; with `sessionId` it goes on with an earlier conversation. */
export const chatStream = ({ signal, sessionId, ...fields }: Request & { sessionId?: string }) =>
  stream(
    globalConfig.chatStreamPathName,
    { id: sessionId, temperature: globalConfig.temperature, k: 10, ...fields },
    signal,
  )
