import type { Paper } from '../data/records'
import type { Services } from '../frame/services'
import { MedicalCatalogue } from '../scholar/medicalArticles'
import { PaperCatalogue } from '../scholar/paperCatalogue'
import { oneOf, type Clause } from '../search/catalogue'
import type { Aspect } from '../evidence/aspects'
import { partsOf } from '../evidence/parts'
import { coverage, demandsOf, worksOnAll } from '../evidence/worksOnAll'
import { fieldOf } from '../data/fullTexts'
import { abstractPassages, saysSomething } from '../evidence/reading'
import type { Candidate, SourceDb } from './dossier'
import { retell } from '../translation/sampleTranslation'
import { indexingOf } from './indexing'
import type { Scope } from './scope'

const MOST_HITS = 120

export interface Hit {
  paper: Paper
  sourceDb: SourceDb
  /** How much of what was asked it speaks of, from 0 to 1. */
  relevance: number
}

/** The literature that a research reads: works in English and Chinese, and the medical databases. */
export class Literature {
  readonly papers: PaperCatalogue
  readonly #medical: MedicalCatalogue

  constructor({ db, settings }: Pick<Services, 'db' | 'settings'>) {
    this.papers = new PaperCatalogue(db, settings)
    this.#medical = new MedicalCatalogue(db)
  }

  /** The hits are about any of the aspects, doubles removed; the works among them speak of all. */
  search(aspects: Aspect[], scope: Scope): { identified: number; hits: Hit[]; works: Hit[] } {
    const things = aspects.filter(({ isExcluded }) => !isExcluded).map(({ names }) => names)
    if (!things.length) return { identified: 0, hits: [], works: [] }
    const paths = scope.languages.map((language) => {
      const found = this.papers.anyOf(things)
      return this.papers.best(inScope(found, scope, language), MOST_HITS)
    })
    const articles = this.#medical.best(this.#medical.anyOf(things), MOST_HITS)
    const dois = articles.flatMap(({ doi }) => doi.toLowerCase() || [])
    const medical = this.papers.all(oneOf('doi', dois)).filter((paper) => fits(paper, scope))
    const works = new Map<string, Hit>()
    const take = (paper: Paper, sourceDb: SourceDb) => {
      if (!fits(paper, scope) || !saysSomething(paper) || works.has(paper.id)) return
      works.set(paper.id, { paper, sourceDb, relevance: coverage(aspects, textOf(paper)) })
    }
    for (const paper of paths.flat()) take(paper, paper.language === 'zh' ? 'cn' : 'intl')
    for (const paper of medical) take(paper, 'med')
    const hits = [...works.values()].sort((one, other) => other.relevance - one.relevance)
    return {
      identified: paths.flat().length + medical.length,
      hits,
      works: narrowed(
        worksOnAll(
          hits.filter(({ paper }) => isAbout(paper, aspects)),
          aspects,
          ({ paper }) => textOf(paper),
        ),
        aspects,
      ),
    }
  }
}

/**
 * Whether a work studied what is asked. Its background, and the name of its field, speak of much that it didn't:
 * a work on flowering dates belongs to a field that is called crop yields.
 */
function isAbout(paper: Paper, aspects: Aspect[]): boolean {
  const parts = partsOf(paper)
  const results = abstractPassages(paper.abstract).filter(({ task }) => task === 'result')
  const own = [paper.title, ...results.map(({ verbatim }) => verbatim)]
  return demandsOf(aspects).every((demand) =>
    demand.some((aspect) => {
      const { part, text, names, topics, pattern } = aspect
      const isPart = part === 'approach' || part === 'subject' || part === 'setting'
      const isField = topics.some(([, name]) => names.includes(name))
      if (!isPart || isField || parts[part]?.[1] === text[1]) return true
      return own.some((one) => (part === 'subject' ? isOn(aspect, one) : pattern.test(one)))
    }),
  )
}

/**
 * The name of a field may be short for what only some of its works studied: 社交媒体 for 社交媒体使用, 作物产量 for
 * 籽粒产量.
 */
function narrowed(works: Hit[], aspects: Aspect[]): Hit[] {
  const open = (['approach', 'subject', 'setting'] as const).filter(
    (part) => !aspects.some((aspect) => aspect.part === part),
  )
  return aspects
    .filter(({ part }) => part === 'keyword')
    .reduce((rest, { text: [, name] }) => {
      const meant = open.map((part) => {
        const ending = part === 'subject' ? name.slice(-2) : name
        return rest.filter(({ paper }) => partsOf(paper)[part]?.[1].includes(ending))
      })
      return meant.find(({ length }) => length) ?? rest
    }, works)
}

/** Whether a text names a thing. People call it by more names than works do, and some are those of others too. */
export const isOn = ({ text: [, name] }: Aspect, text: string): boolean =>
  retell(text, 'zh').includes(name)

/** What a work speaks of, with the name of its field, which it may leave unsaid. */
export const textOf = (paper: Paper): string =>
  [paper.title, paper.abstract, fieldOf(paper)].join('\n')

function inScope(found: Clause, { yearFrom, yearTo }: Scope, language: string): Clause {
  return {
    ...found,
    sql: `(${found.sql}) AND language = ? AND year >= ? AND year <= ?`,
    values: [...found.values, language, yearFrom, yearTo || 9999],
  }
}

/** Whether a work keeps within the limits that the user set. */
function fits(paper: Paper, scope: Scope): boolean {
  const { jcr_zone, impact_factor, container_title, language } = paper
  const year = paper.year || 0
  const includesOne = (wished: string[], own: string[]) =>
    !wished.length || wished.some((wish) => own.includes(wish))
  return (
    scope.languages.includes(language as 'zh' | 'en') &&
    year >= scope.yearFrom &&
    (!scope.yearTo || year <= scope.yearTo) &&
    includesOne(scope.inclusion, indexingOf(paper)) &&
    includesOne(scope.jcrZones, [jcr_zone]) &&
    includesOne(scope.venues, container_title) &&
    impact_factor >= scope.ifMin &&
    (!scope.ifMax || impact_factor <= scope.ifMax)
  )
}

export function candidateOf({ paper, sourceDb, relevance }: Hit, rank: number): Candidate {
  return {
    paperId: paper.id,
    title: paper.title,
    journal: paper.container_title[0] ?? '',
    year: paper.year || '',
    sourceDb,
    indexing: indexingOf(paper),
    jcrZone: paper.jcr_zone,
    impactFactor: paper.impact_factor,
    relevance,
    rank,
    kept: false,
  }
}
