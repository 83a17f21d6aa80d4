import { topics } from '../data/samplePapers'
import { readThesaurus } from '../data/thesaurus/thesaurus'
import { retell } from '../translation/sampleTranslation'
import type { Aspect } from '../question/aspects'
import { partsOf } from './parts'
import { abstractPassages } from './reading'
import { demandsOf } from '../question/demands'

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
  const about = works.filter((work) => isAbout(read(work), aspects))
  return aspects
    .filter(({ part }) => part === 'keyword')
    .reduce((rest, aspect) => {
      const names = [aspect.text[1], ...thingsCalled(aspect)]
      const meant = rest.filter((work) => names.some((name) => studied(read(work)).includes(name)))
      return names.length > 1 && meant.length ? meant : rest
    }, about)
}

let thesaurus: ReturnType<typeof readThesaurus> | undefined

/** What works of a field study that people call by the name of the field: 血压 is 收缩压 to them. */
function thingsCalled({ text, topics: fields }: Aspect): string[] {
  thesaurus ??= readThesaurus()
  return topics
    .filter(({ name }) => fields.includes(name))
    .flatMap(({ id, subjects, approaches, settings }) =>
      [...subjects, ...approaches, ...settings].flatMap(([, name]) => {
        const others = thesaurus!.get(id)!.get(name)!
        return text.some((one) => others.includes(one)) ? name : []
      }),
    )
}

function studied(work: Described): string {
  const { approach, subject, setting } = partsOf(work)
  return [approach, subject, setting].map((thing) => thing?.[1]).join('\n')
}

function isAbout({ title, abstract }: Described, aspects: Aspect[]): boolean {
  const parts = partsOf({ title, abstract })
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
