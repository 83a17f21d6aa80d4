import { retell } from '../translation/sampleTranslation'
import type { Aspect } from './aspects'
import { partsOf } from './parts'
import { abstractPassages } from './reading'
import { demandsOf } from './worksOnAll'

interface Described {
  title: string
  abstract: string
}

/**
 * The works that studied what is asked. Their background, and the names of their fields, speak of much that they
 * didn't: a work on flowering dates belongs to a field that is called crop yields.
 */
export function worksAbout<Work>(
  works: Work[],
  aspects: Aspect[],
  read: (work: Work) => Described,
): Work[] {
  const about = works
    .map((work) => ({ work, parts: partsOf(read(work)) }))
    .filter(({ work, parts }) => isAbout(read(work), parts, aspects))
  const open = (['approach', 'subject', 'setting'] as const).filter(
    (part) => !aspects.some((aspect) => aspect.part === part),
  )
  // The name of a field may be short for what only some studied: 社交媒体 for 社交媒体使用, 作物产量 for 籽粒产量.
  return aspects
    .filter(({ part }) => part === 'keyword')
    .reduce((rest, { text: [, name] }) => {
      const meant = open.map((part) => {
        const ending = part === 'subject' ? name.slice(-2) : name
        return rest.filter(({ parts }) => parts[part]?.[1].includes(ending))
      })
      return meant.find(({ length }) => length) ?? rest
    }, about)
    .map(({ work }) => work)
}

function isAbout(
  { title, abstract }: Described,
  parts: ReturnType<typeof partsOf>,
  aspects: Aspect[],
): boolean {
  const results = abstractPassages(abstract).filter(({ task }) => task === 'result')
  const own = [title, ...results.map(({ verbatim }) => verbatim)]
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

/** Whether a text names a thing. People call it by more names than works do, and some are those of others too. */
export const isOn = ({ text: [, name] }: Aspect, text: string): boolean =>
  retell(text, 'zh').includes(name)
