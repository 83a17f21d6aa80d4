import { kindOf } from './cutChinese'
import type { Named } from './names'
import { isBetweenThings, isPlainWord, namesSomething } from './plainWords'
import type { Meaning } from './topicTerms'
import { wordsIn } from './words'

/** Words that name a thing together. */
export interface Phrase extends Named<Meaning> {
  /** Those that name something themselves. */
  telling: Named<Meaning>[]
}

/** What stands behind it is a thing, however plain its word is: "Does stretching prevent injuries?" */
const OPENING = /^(?:do|does|did|is|are|can|could|will|would|should) (?:an? |the )?$/i
const ACTING = /^(?:do|does|did|can|could|will|would|should) (?:[\w'’-]+ ){1,3}$/i
/** "Can hospitals | train | a model?": what follows those who do something is what they do. */
const DOERS =
  /\b(?:do|did|can|could|will|would|should|may|might) (?:[\w'’-]+ ){0,3}?[\w'’-]*[^siu\W]s $/i
export const isDeed = (question: string, { start, end }: Named<Meaning>): boolean =>
  DOERS.test(question.slice(0, start)) && /^ \w/.test(question.slice(end))

/** 生长 is a thing as well, 挤掉 only something that is done. */
const isVerb = (word: Named<Meaning>): boolean => kindOf(word.written) === 'v' && !isTerm(word)

/** 后来 and 现在, not 宋代. */
const isPlainTime = (word: Named<Meaning>): boolean =>
  kindOf(word.written) === 't' && isPlainWord(word.written) && !isTerm(word)

/** Whom any work may look at, in words of everyday talk. */
const PEOPLE =
  /^(?:成年?人|大人|小孩|孩子|儿童|婴儿|女性|女人|男性|男人|学生|父母|母亲|父亲|妈妈|爸爸|医生|护士|工人|职工|司机|警察|运动员|adults?|children|kids|wom[ae]n|m[ae]n|students?|famil(?:y|ies)|parents?|mothers?|fathers?|doctors?|nurses?|workers?|drivers?|athletes?|(?:six|seven|eigh|nine)ty)$/i

export const isPeople = ({ written }: Named<Meaning>): boolean => PEOPLE.test(written)

/** Whether people ask by a word, or by all words of a name, and name nothing. */
export const isAsking = (word: Named<Meaning>): boolean =>
  !isPeople(word) &&
  !/\d/.test(word.written) &&
  wordsIn(word.written).every(({ text }) => isBetweenThings(text))

/** Joins those of all words by which nobody asks where they stand side by side: "dark matter". */
export function phrasesIn(
  question: string,
  words: Named<Meaning>[],
  all: Named<Meaning>[],
): Phrase[] {
  const phrases: Phrase[] = []
  for (const [index, word] of words.entries()) {
    const last = phrases.at(-1)
    const between = last ? question.slice(last.end, word.start) : ','
    // 老人|出血 are two things that topics know.
    const isApart = between === '' && ((isTerm(word) && isTerm(words[index - 1])) || isVerb(word))
    const isBeside = /^[\s-]*$/.test(between) && !isApart
    const next = words[index + 1]
    // 挤掉|就业机会, "switching to | salt": what is done with a thing is none itself.
    const object = all.find(({ start }) => start === word.end)
    const hasObject =
      (isVerb(word) && object !== undefined && !isAsking(object)) ||
      (/[a-z]{3}ing$/.test(word.written) && /^ (?:to|from|off|up) /.test(question.slice(word.end)))
    // Words that topics know aren't among these: "Does exercise | calm | kids?"
    const isDone =
      ACTING.test(question.slice(0, word.start)) &&
      words[index - 1]?.end !== word.start - 1 &&
      /^ \w/.test(question.slice(word.end)) &&
      !(next?.start === word.end + 1 && isAsking(next))
    if (isDone || isDeed(question, word) || hasObject || isPlainTime(word)) continue
    // Nobody asks by the second word of "intermittent fasting".
    if (isAsking(word) && !(isBeside && /[a-z]{3}ing$/.test(word.written))) continue
    const isSubject = OPENING.test(question.slice(0, word.start)) && next?.start === word.end + 1
    const telling = isSubject || isTelling(word) ? [word] : []
    if (last && isBeside) {
      const { start } = last
      const written = question.slice(start, word.end)
      phrases[phrases.length - 1] = {
        ...{ start, end: word.end, written, meanings: [] },
        telling: [...last.telling, ...telling],
      }
    } else phrases.push({ ...word, telling })
  }
  return phrases.filter(({ telling }) => telling.length)
}

const isTerm = ({ meanings }: Named<Meaning>): boolean => meanings.some(({ term }) => term)

/** "Lose weight" and 停药 name something, since topics know them, though each of their words is plain. */
export const isTelling = (word: Named<Meaning>): boolean =>
  isPeople(word) ||
  (word.meanings.length ? !isPlainWord(word.written) : namesSomething(word.written))
