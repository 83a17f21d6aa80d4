import type { Paper } from '../data/records'
import type { Aspect } from '../evidence/aspects'
import { partsOf } from '../evidence/parts'
import { abstractPassages } from '../evidence/reading'
import { demandsOf } from '../evidence/worksOnAll'
import { retell } from '../translation/sampleTranslation'

/**
 * Whether a work studied what is asked. Its background, and the name of its field, speak of much that it didn't:
 * a work on flowering dates belongs to a field that is called crop yields.
 */
export function isAbout(paper: Paper, aspects: Aspect[]): boolean {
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
export function meantBy<Work extends { paper: Paper }>(aspects: Aspect[], works: Work[]): Work[] {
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
