import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import type { ReaderAnnotation } from '../../annotation'
import type { ReaderOptions } from '../reader'
import { newAnnotation } from './newAnnotation'
import { useAnnotations } from './useAnnotations'

let told: string[]

beforeEach(() => {
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  told = []
})
afterEach(() => vi.useRealTimers())

function open(annotations: ReaderAnnotation[] = []) {
  const words = ({ text, comment }: { text?: string; comment?: string }) => `${text}:${comment}`
  const events = {
    annotationsSaved: (saved: ReaderAnnotation[]) =>
      told.push(`save ${saved.map(words).join(' ')}`),
    annotationsDeleted: (ids: string[]) => told.push(`delete ${ids.length}`),
    annotationEdited: (edited: ReaderAnnotation) => told.push(`edited ${words(edited)}`),
  }
  return useAnnotations({ annotations, events } as unknown as ReaderOptions)
}

const mark = (text: string, comment = ''): ReaderAnnotation => ({
  ...newAnnotation('highlight', {
    text,
    color: '#ffd400',
    position: { pageIndex: 0, rects: [[0, 0, 9, 9]] },
  }),
  comment,
})

it('saves each change at once, what the pointer does as one, and tells of words once they are written', () => {
  const annotations = open()
  const [one, other] = [mark('one'), mark('other')]
  annotations.put([one, other])
  annotations.select(one.id)
  annotations.put([{ ...one, comment: 'a' }], 'comment')
  annotations.hold()
  annotations.put([{ ...one, comment: 'b' }])
  annotations.put([{ ...one, comment: 'c' }])
  annotations.remove([other.id])
  annotations.release()
  annotations.select(undefined)
  expect(told).toEqual(['save one: other:', 'save one:a', 'save one:c', 'delete 1', 'edited one:c'])
})

it('takes steps back and does them again, a comment as one', () => {
  const annotations = open()
  const one = mark('one')
  annotations.put([one])
  annotations.put([{ ...one, comment: 'a' }], 'comment')
  annotations.put([{ ...one, comment: 'ab' }], 'comment')
  annotations.remove([one.id])
  annotations.undo()
  annotations.undo()
  annotations.undo()
  annotations.redo()
  annotations.redo()
  expect(told).toEqual([
    'save one:',
    'save one:a',
    'save one:ab',
    'delete 1',
    'save one:ab',
    'save one:',
    'delete 1',
    'save one:',
    'save one:ab',
  ])
})

it('keeps what the user is at when the list is replaced, and takes the rest as it comes', () => {
  const [old, mine, gone] = [mark('old'), mark('mine'), mark('gone')]
  const annotations = open([old, mine, gone])
  vi.advanceTimersByTime(5000)
  const begun = mark('begun')
  annotations.select(mine.id)
  annotations.put([{ ...mine, comment: 'half a sen' }], 'comment')
  annotations.put([begun])

  const theirs = { ...old, comment: 'from elsewhere', updatedAt: Date.now() }
  annotations.replace([theirs, mine])
  const shown = () =>
    [...annotations.byId.value.values()].map(({ comment, text }) => comment || text)
  expect(shown()).toEqual(['from elsewhere', 'half a sen', 'begun'])

  vi.advanceTimersByTime(5000)
  annotations.select(undefined)
  annotations.replace([])
  expect(shown()).toEqual([])
})

it('leaves no trace of a note without words', () => {
  const annotations = open()
  annotations.begin(mark(''))
  expect(annotations.onPages.value.get(0)).toHaveLength(1)
  annotations.select(undefined)
  expect(annotations.onPages.value.size).toBe(0)
  expect(told).toEqual([])
})
