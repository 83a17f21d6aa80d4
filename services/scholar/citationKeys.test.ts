import { expect, it } from 'vitest'
import { citationKeys } from './citationKeys'

it('are what authors would type, and never the same', () => {
  const works: [author: string, title: string, type?: string][] = [
    ['Yann LeCun', 'Deep learning'],
    ['Yann LeCun', 'Deep networks'],
    ['Łukasz Børn-Müller', 'On the “Étude” of cells'],
    ['欧阳伟', '土壤碳'],
    ['Anna Keller', 'A trial', 'trial'],
  ]
  const keys = citationKeys(
    works.map(([author, title, type = 'article'], index) => ({
      type,
      title,
      key: `W${index}`,
      authors: [author],
      date: '2015-05-28',
    })),
  )
  expect(keys).toEqual(['lecun2015deep', 'lecun2015deep-2', 'bornmuller2015etude', 'W3', 'W4'])
})
