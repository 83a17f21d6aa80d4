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

export function focusOf(question: string): Focus {
  const kind = kindIn(question)?.kind
  if (kind === 'risks') return 'limits'
  return kind && kind in answeringTasks ? (kind as Focus) : 'results'
}
