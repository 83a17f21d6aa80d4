import { expect, it } from 'vitest'
import { factsOfTable } from './tableFacts'

it('compares numbers only where they have names, and no ranges', () => {
  const rows = [
    ['', 'Odds', 'p', '95% CI', '8'],
    ['age', '−1.5 ± 0.2', '<0.001', '0.9–1.1', '1'],
    ['sex', '1,024', '0.6', '1.2–1.4', '2'],
    ['', '2,000', '0.7', '1.3–1.9', '3'],
  ]
  expect(factsOfTable(rows).map(([english]) => english)).toEqual([
    'It has 3 rows below the head and 5 columns: Odds, p, 95% CI, 8.',
    'Odds: largest in “sex” (1,024), smallest in “age” (−1.5 ± 0.2)',
    'p: largest in “sex” (0.6), smallest in “age” (<0.001)',
  ])
})
