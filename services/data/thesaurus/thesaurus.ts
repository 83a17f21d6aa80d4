import added from './added.txt?raw'
import computing from './computing.txt?raw'
import humanities from './humanities.txt?raw'
import materials from './materials.txt?raw'
import medicine from './medicine.txt?raw'
import nature from './nature.txt?raw'
import society from './society.txt?raw'
import { listIn } from '../listIn'

/** Stands before what is the opposite of a term, by which people ask about it all the same. */
export const OPPOSITE = '≠'

/**
 * How people speak of each topic, as catalogues know it for their subject headings: by the Chinese name of a term what
 * it is also called in either language.
 */
export const readThesaurus = () =>
  new Map(
    [computing, materials, nature, society, humanities, medicine, added].flatMap((file) =>
      listIn(file)
        .split(/^# /m)
        .slice(1)
        .map((section): [topicId: string, Map<string, string[]>] => {
          const [id, ...lines] = section.trim().split('\n')
          const terms = lines.map((line) => line.split(': '))
          return [id, new Map(terms.map(([name, entries]) => [name, entries.split(', ')]))]
        }),
    ),
  )
