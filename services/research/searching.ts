import type { Pair } from '../data/topics/topic'
import { findTerms } from '../question/topicTerms'
import type { Aspect } from '../question/aspects'
import { demandsOf } from '../question/demands'
import { partsOf } from '../evidence/parts'
import {
  aspectsOfSubQuestion,
  type Dossier,
  type SourceDocument,
  type SubQuestion,
  type Tier,
} from './dossier'
import { funnelOf } from './fullTextAccess'
import { keyFigures } from './keyFigures'
import { candidateOf, textOf, type Hit, type Literature } from './literature'
import { reportNothing } from './emptyReport'
import type { Work } from './stages'

const mostRead: Record<Tier, number> = { 快速: 5, 标准: 8, 深度: 14 }
const mostCandidates = 80

/**
 * What else the literature of the same field applies to what the question asks about, and where. Only what it has
 * further works on can be compared.
 */
export function surroundingsOf(aspects: Aspect[], { scope }: Dossier, literature: Literature) {
  const topics = aspects.flatMap((aspect) => aspect.topics.map(([, name]) => name))
  const read = literature.search(aspects, scope).works.map(({ paper }) => paper.id)
  const around = (part: 'approach' | 'setting'): Pair[] => {
    const rest = aspects.filter((aspect) => aspect.part !== part)
    const counts = new Map<Pair, number>()
    for (const { paper } of literature.search(rest, scope).works) {
      if (read.includes(paper.id)) continue
      for (const term of findTerms(paper.title).filter((found) => found.part === part)) {
        if (!topics.includes(term.topic[1])) continue
        counts.set(term.text, (counts.get(term.text) ?? 0) + 1)
      }
    }
    return [...counts].sort(([, one], [, other]) => other - one).map(([text]) => text)
  }
  return { approach: around('approach'), setting: around('setting') }
}

export function searchFor(subQuestion: SubQuestion, dossier: Dossier, work: Work): void {
  const { literature, tell } = work
  const { code, id } = subQuestion
  const aspects = aspectsOfSubQuestion(subQuestion, dossier)
  tell('matrix.status', { id, status: 'SEARCHING' })
  tell('activity', {
    agent: '检索策略',
    title: `${code} 检索式`,
    detail:
      demandsOf(aspects)
        .map((demand) => demand.map(({ text }) => namesOf(text)).join(' 或 '))
        .join('；并且 ') || '没有可检索的词',
  })
  const { identified, hits, works } = literature.search(aspects, dossier.scope)
  const chosen = takeTurns(works, aspects).slice(0, mostRead[dossier.tier])
  subQuestion.identified = identified
  subQuestion.status = 'READING'
  subQuestion.candidates = hits.slice(0, mostCandidates).map((hit, index) => {
    const candidate = candidateOf(hit, index + 1)
    if (!chosen.includes(hit)) return candidate
    return { ...candidate, kept: true, documentId: takeIn(dossier, hit, literature).id }
  })
  const { length } = subQuestion.candidates
  tell('funnel', funnelOf(code, identified, length, chosen.length, 0))
  tell('activity', {
    agent: '文献检索',
    title: `${code} 命中 ${identified} 篇次，${chosen.length} 篇进入精读`,
    detail: chosen.map(({ paper }) => paper.title).join('；') || '没有一篇谈到所问的全部内容',
  })
  tell('matrix.status', { id, status: 'READING' })
  tell('kpi', keyFigures(dossier))
  dossier.textRead += hits.reduce((sum, { paper }) => sum + paper.title.length, 0)
  const isLast = subQuestion === dossier.subQuestions.at(-1)
  if (isLast && !dossier.documents.length) reportNothing(dossier, work)
}

/** Where things are compared, works on each of them take turns. */
function takeTurns(hits: Hit[], aspects: Aspect[]): Hit[] {
  const compared = demandsOf(aspects).find((demand) => demand.length > 1)
  if (!compared) return hits
  const turns = new Map<Aspect | undefined, number>()
  const turnOf = ({ paper }: Hit) => {
    const thing = compared.find(({ pattern }) => pattern.test(textOf(paper)))
    const turn = turns.get(thing) ?? 0
    turns.set(thing, turn + 1)
    return turn
  }
  return hits
    .map((hit) => ({ hit, turn: turnOf(hit) }))
    .sort((one, other) => one.turn - other.turn)
    .map(({ hit }) => hit)
}

const namesOf = ([english, chinese]: Pair) =>
  english === chinese ? chinese : `${chinese} / ${english}`

function takeIn(
  dossier: Dossier,
  { paper, sourceDb }: Hit,
  { papers }: Literature,
): SourceDocument {
  const known = dossier.documents.find(({ paperId }) => paperId === paper.id)
  if (known) return known
  const { journal, year, indexing, jcrZone, impactFactor } = candidateOf(
    { paper, sourceDb, relevance: 0 },
    0,
  )
  const document: SourceDocument = {
    id: dossier.documents.length + 1,
    paperId: paper.id,
    title: paper.title,
    authors: paper.authors.join('; '),
    journal,
    year,
    doi: paper.doi,
    url: papers.answer(paper).url,
    jcrZone,
    impactFactor,
    sourceDb,
    indexing,
    language: paper.language === 'zh' ? 'zh' : 'en',
    ...partsOf(paper),
  }
  dossier.documents.push(document)
  return document
}
