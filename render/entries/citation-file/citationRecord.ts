/** A record of a citation file before the format rules are applied to it. */
export interface CitationRecord {
  /** The mark at the record's beginning, where the format has one. */
  marker: string
  fields: RecordField[]
}

export interface RecordField {
  identifier: string
  value: string
}
