import { expect, it } from 'vitest'
import { topics } from '../samplePapers'
import { readThesaurus } from './thesaurus'

it('speaks of the terms of every topic, and of no others', () => {
  const thesaurus = readThesaurus()
  for (const { id, name, keywords, approaches, subjects, settings } of topics) {
    const terms = [name, ...keywords, ...approaches, ...subjects, ...settings].map(([, zh]) => zh)
    expect(new Set(thesaurus.get(id)!.keys())).toEqual(new Set(terms))
  }
})
