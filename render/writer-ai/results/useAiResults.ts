import { computed, onScopeDispose, ref } from 'vue'
import { AI_CHECK_BLOCKED_MESSAGE, checkAiContent } from '../../core/ai-trace/aiContentCheck'
import { reportAiTrace, type AiTraceRecord } from '../../core/ai-trace/aiTrace'
import { toast } from '../../core/feedback/toast'
import { readStream } from '../../core/streams/lineStream'

interface Question {
  userInput: string
  model: string
  /** `chatId` names the conversation of the last answer; it is empty before the first. */
  ask: (signal: AbortSignal, chatId: string) => Promise<Response>
  /** Told when the failure has no words of its own. */
  failure: string
}

/** The answers to what was asked about one selected text, and the one that is shown. */
export function useAiResults() {
  const results = ref<AiTraceRecord[]>([])
  const index = ref(0)
  const current = computed(() => results.value.at(index.value))
  const isSending = ref(false)
  let chatId = ''
  let running: AbortController | undefined

  /** Streams the answer into a new result. False when the question must not be asked. */
  async function send(question: Question): Promise<boolean> {
    stop()
    const controller = (running = new AbortController())
    isSending.value = true
    try {
      if (!(await checkAiContent(chatId ? { traceability: chatId } : undefined))) {
        toast.show({ title: AI_CHECK_BLOCKED_MESSAGE, type: 'warning' })
        return false
      }
      if (!controller.signal.aborted) await receive(question, controller.signal)
      return true
    } finally {
      if (running === controller) isSending.value = false
    }
  }

  async function receive({ userInput, model, ask, failure }: Question, signal: AbortSignal) {
    const traceability = crypto.randomUUID()
    results.value.push({ traceability, module: 'writing', userInput, outputContent: '' })
    index.value = results.value.length - 1
    const result = results.value[index.value]
    try {
      const response = await ask(signal, chatId)
      // The service was not reached.
      if (response.status === 0) throw new Error()
      chatId = response.headers.get('id') || chatId
      await readStream(response, ({ content }) => {
        if (typeof content === 'string') result.outputContent += content
      })
      if (result.outputContent) void reportAiTrace({ ...result, model })
    } catch (error) {
      // What the user has stopped stays as far as it came.
      if (signal.aborted) return
      results.value = results.value.filter((one) => one.traceability !== traceability)
      index.value = Math.max(0, results.value.length - 1)
      toast.error((error as Error).message || failure)
    }
  }

  const stop = () => running?.abort()
  onScopeDispose(stop)

  return { results, index, current, isSending, send, stop }
}
