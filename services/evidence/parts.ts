import { findTerms, type TermPart } from '../question/topicTerms'
import { abstractPassages } from './reading'

/** What a work applied, what it looked at and where. Its aim tells best, and then its title. */
export function partsOf({ title, abstract }: { title: string; abstract: string }) {
  const passages = abstractPassages(abstract)
  const aim = passages.find(({ task }) => task === 'aim')?.verbatim ?? ''
  const named = findTerms(title)
  // An abstract opens with what others have looked at.
  const further = [...findTerms(aim), ...named, ...findTerms(abstract)]
  // It also names things of other fields: high blood pressure causes no pain.
  const { topic } = [...named, ...further][0] ?? {}
  const found = further.filter((term) => term.topic === topic || named.includes(term))
  const first = (part: TermPart) => found.find((term) => term.part === part)
  const [approach, subject, setting] = (['approach', 'subject', 'setting'] as const).map(first)
  return {
    approach: approach?.text,
    subject: subject?.text,
    setting: setting?.text,
    kind: (subject ?? approach ?? setting)?.kind,
    isReview: /review|survey|综述|述评|进展|系统评价/i.test(title),
  }
}
