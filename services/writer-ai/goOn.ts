import { writeWork } from '../data/phrasing'
import { Random } from '../data/random'
import { topics } from '../data/samplePapers'
import type { Topic } from '../data/topics/topic'
import { tellingWordsIn } from '../question/plainWords'
import { joinSentences, languageOf, sentencesOf } from './sentences'
import { withoutOpening } from './tones'

/** For texts that no sample topic bears on: {S} is what the text speaks of. */
const questions = {
  zh: [
    '围绕{S}，仍有几个问题值得讨论。',
    '不同条件下的{S}可能并不一致，比较时需要说明适用范围。',
    '现有材料还不足以解释{S}的全部变化。',
    '后续工作可以补充数据，对{S}作进一步检验。',
    '在此基础上，{S}的评价标准也有待统一。',
  ],
  en: [
    'Several questions about {S} remain open.',
    'What holds for {S} under one condition may not hold under another.',
    'The available material does not yet explain all changes of {S}.',
    'Further data would allow a closer test of {S}.',
    'A common standard for judging {S} is still missing.',
  ],
}

const remarks = { zh: '（本地示例内容）', en: ' (local sample text)' }

/** Sentences that could follow the text, until they have about `length` characters. */
export function goOn(text: string, title: string, length: number): string {
  const language = languageOf(text)
  const sentences: string[] = []
  for (const sentence of relatedSentences(text, title)) {
    if (sentences.join('').length >= length) break
    sentences.push(sentence)
  }
  return joinSentences(sentences, language) + remarks[language]
}

/** The text with something more said after each of its first sentences. */
export function expand(text: string): string {
  const language = languageOf(text)
  const own = sentencesOf(text)
  const more = relatedSentences(text, '').slice(0, Math.max(2, own.length))
  const mixed = own.flatMap((sentence, index) => [sentence, ...more.slice(index, index + 1)])
  return joinSentences([...mixed, ...more.slice(own.length)], language) + remarks[language]
}

function relatedSentences(text: string, title: string): string[] {
  const language = languageOf(text)
  const topic = relatedTopic(text) ?? relatedTopic(title)
  if (topic) return sentencesOf(writeWork(topic, language, new Random(Date.now())).abstract)
  const subject = title.trim() || mainWord(withoutOpening(text))
  return questions[language].map((sentence) => sentence.replace('{S}', subject))
}

/** The sample topic whose terms the text uses most, if it uses any. */
function relatedTopic(text: string): Topic | undefined {
  const searched = text.toLowerCase()
  const hits = ({ name, keywords, subjects, approaches, settings }: Topic) =>
    [name, ...keywords, ...subjects, ...approaches, ...settings].filter((pair) =>
      pair.some((term) => searched.includes(term.toLowerCase())),
    ).length
  const [best] = topics
    .map((topic) => ({ topic, count: hits(topic) }))
    .sort((one, other) => other.count - one.count)
  return best.count ? best.topic : undefined
}

/** The word that comes most often; of equals, the longest. */
function mainWord(text: string): string {
  const words = tellingWordsIn(text)
  const weight = (word: string) => words.filter((one) => one === word).length * 100 + word.length
  return words.reduce((best, word) => (weight(word) > weight(best) ? word : best), '')
}
