import { factsAskedIn, tellFacts } from './paperRecord'
import type { ChosenPaper } from './papers'
import type { ReplyText } from './reply'

/** Said to be polite, not to ask. */
const courtesy =
  /^(?:谢谢|多谢|感谢|好的?|明白了?|你好|您好|thanks?|thank you|ok(?:ay)?|hello|hi)\P{L}*(?:你|您|了|very much)?\P{L}*$/iu

/** Answers what needs no reading, and tells whether it did. */
export function answerAtOnce(reply: ReplyText, question: string, papers: ChosenPaper[]): boolean {
  if (courtesy.test(question)) {
    reply.add(['You are welcome. Ask on whenever you like.', '不客气，有问题随时可以继续问。'])
    return true
  }
  const facts = factsAskedIn(question)
  if (facts.length) tellFacts(reply, facts, papers)
  return facts.length > 0
}
