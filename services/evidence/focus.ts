import { kindIn } from '../question/kinds'
import type { Task } from './reading'

/** What kind of sentences answer a sub-question. Its wording tells, so that edited ones count as well. */
export type Focus = 'results' | 'limits' | 'methods' | 'background'

/** The passages of a paper that answer. */
export const answeringTasks: Record<Focus, Task[]> = {
  results: ['result'],
  limits: ['limit', 'result'],
  methods: ['method'],
  background: ['background'],
}

/** "How were horses traded?" asks about history, and not how somebody studied it. */
const HISTORY =
  /^how (?:was|were) (?!.*(?:stud|measur|assess|design|select|recruit|collect|sampl|test|data))/i

export function focusOf(question: string): Focus {
  if (HISTORY.test(question)) return 'results'
  const kind = kindIn(question)?.kind
  if (kind === 'risks') return 'limits'
  return kind && kind in answeringTasks ? (kind as Focus) : 'results'
}
