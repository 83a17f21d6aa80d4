import type { AnnotationType, ReaderAnnotation } from '../../annotation'

type NewFields = Pick<ReaderAnnotation, 'position' | 'color' | 'sortIndex' | 'pageLabel'> &
  Partial<Pick<ReaderAnnotation, 'text'>>

export function newAnnotation(type: AnnotationType, fields: NewFields): ReaderAnnotation {
  const now = Date.now()
  const date = new Date(now).toISOString()
  return {
    id: crypto.randomUUID(),
    type,
    comment: '',
    text: '',
    tags: [],
    createdAt: now,
    updatedAt: now,
    dateCreated: date,
    dateModified: date,
    ...fields,
  }
}
