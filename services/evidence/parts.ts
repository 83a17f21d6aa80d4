import { findTerms, type TermPart } from '../question/topicTerms'

/** What a work applied, what it looked at and where. Its title tells best. */
export function partsOf({ title, abstract }: { title: string; abstract: string }) {
  const named = findTerms(title)
  const further = findTerms(abstract)
  // An abstract also names things of other fields: high blood pressure causes no pain.
  const { topic } = [...named, ...further][0] ?? {}
  const found = [...named, ...further.filter((term) => term.topic === topic)]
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
