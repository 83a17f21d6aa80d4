import { expect, it } from 'vitest'
import { withoutNulls } from './withoutNulls'

it('leaves out null wherever it stands, and nothing else', () => {
  const paper = { id: 'a', year: 0, title: '', authors: [null, 'Wei Li'], doi: null }
  expect(withoutNulls({ nodes: [paper, null], edges: null, center: { id: 'a' } })).toEqual({
    nodes: [{ id: 'a', year: 0, title: '', authors: ['Wei Li'] }],
    center: { id: 'a' },
  })
})
