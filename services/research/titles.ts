import { readQuestion, type Thing } from '../question/things'
import { subjectOf } from '../evidence/subject'
import { focusOf, type Focus } from '../evidence/focus'
import { capitalised } from '../evidence/wording'
import { languageOf, type Language } from '../writer-ai/sentences'

/** {X} is what the question is about. */
const titles: Record<Focus, Record<Language, string>> = {
  results: { zh: '{X}', en: '{X}' },
  limits: { zh: '{X}：局限与未解决的问题', en: 'Limits and open questions: {X}' },
  methods: { zh: '{X}：研究设计与可靠性', en: 'Study designs and their reliability: {X}' },
  background: { zh: '{X}：背景', en: 'Background: {X}' },
}

/**
 * A question as a title of a report. In another language than its own it becomes what it is about; it stays as
 * it was asked where nobody knows what that is called there.
 */
export function titleIn(question: string, language: Language): string {
  if (languageOf(question) === language) return question
  const subject = subjectOf(readQuestion(question).things, language)
  if (!subject || languageOf(subject) !== language) return question
  return capitalised(titles[focusOf(question)][language].replace('{X}', subject))
}

/** What is asked about, in English followed by where it is looked at: "sleep quality in teenagers". */
export function subjectWithin(
  things: Thing[],
  language: Language,
  isPlace = ({ part }: Thing): boolean => part === 'setting',
): string {
  if (language === 'zh') return subjectOf(things, language)
  const parts = [things.filter((thing) => !isPlace(thing)), things.filter(isPlace)]
  const phrases = parts.map((list) => subjectOf(list, language))
  return phrases.filter(Boolean).join(' in ')
}
