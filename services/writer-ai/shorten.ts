import { tellingWordsIn } from '../question/plainWords'
import { joinSentences, languageOf, sentencesOf } from './sentences'

/** Says less with the text's own words: the sentences that say most, or the core of a single one. */
export function shorten(text: string): string {
  const sentences = sentencesOf(text)
  if (sentences.length < 2) return shortenSentence(text.trim())
  const content = (sentence: string) => new Set(tellingWordsIn(sentence)).size
  const kept = new Set(
    sentences
      .toSorted((one, other) => content(other) - content(one))
      .slice(0, Math.floor(sentences.length / 2)),
  )
  return joinSentences(
    sentences.filter((sentence) => kept.has(sentence)),
    languageOf(text),
  )
}

const softeners =
  /显著地?|明显地?|非常|十分|极其|进一步|有效地?|能够|\b(?:very|really|significantly|clearly|further|effectively) /g

function shortenSentence(sentence: string): string {
  const plain = sentence.replace(/（[^）]*）| ?\([^)]*\)/g, '').replace(softeners, '')
  const end = /[。？！.?!]*$/.exec(plain)![0]
  const clauses = plain.slice(0, plain.length - end.length).split(/[，；;]|, /)
  if (clauses.length < 2) return plain
  const core = clauses.reduce((best, clause) => (clause.length > best.length ? clause : best))
  const trimmed = core.trim()
  return trimmed.charAt(0).toUpperCase() + trimmed.slice(1) + end
}
