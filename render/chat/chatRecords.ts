/** What a question asks for. The number goes to the service. */
export const ChatTypeEnum = {
  COMMON: 0,
  OVERVIEW: 1,
  EXPLANATION: 2,
  /** A formula in LaTeX. */
  FORMULA: 3,
  /** A table in HTML. */
  TABLE_INTERPRET: 4,
  IMAGE_INTERPRET: 5,
} as const
export type ChatType = (typeof ChatTypeEnum)[keyof typeof ChatTypeEnum]

/** A picture that belongs to a question. */
export interface ContentPart {
  /** The service's name for it, or the path of a picture out of the open PDF, which holds a "/". */
  id: string
  type: 'img'
}

/** A passage on which a reply stands. `[n]` in the reply means the n-th one. */
export interface ReferDoc {
  id?: string | number
  page_content: string
  metadata?: { source?: string; hash_id?: string }
  title?: string | string[]
  hash_id?: string
}
