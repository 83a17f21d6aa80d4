import { expect, it } from 'vitest'
import { activeNavigationKey } from './navigation'

it.each([
  ['/scholar/graph', 'documents', 'scholar'],
  ['/brain-storm/result', 'documents', 'auto-review'],
  ['/deep-research/job/1', null, 'deep-research'],
  ['/write', 'documents', 'documents'],
  ['/write', 'library', 'library'],
  ['/write', null, 'documents'],
  ['/home', 'documents', 'documents'],
  ['/home', null, 'library'],
  ['/settings', 'library', undefined],
] as const)('%s with the panel %s belongs to %s', (path, openPanel, key) => {
  expect(activeNavigationKey({ path, name: undefined }, openPanel)).toBe(key)
})

it('takes the reader for a part of the library', () => {
  const route = { path: '/pdf-reader/7', name: 'pdf-reader' }
  expect(activeNavigationKey(route, 'documents')).toBe('library')
})
