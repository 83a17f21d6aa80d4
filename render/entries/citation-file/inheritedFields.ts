/** Chapters and papers that name their volume with "crossref" leave out what the volume's record says. */
import type { CitationRecord, RecordField } from './citationRecord'

export interface KeyedRecord extends CitationRecord {
  /** The name under which texts and other records refer to this one. */
  key: string
}

/** What identifies or describes the volume alone. */
const OWN_FIELDS = ['crossref', 'doi', 'url', 'abstract', 'pages', 'file', 'booktitle', 'eprint']
/** Two ways to give the same fact. */
const SAME_FACT: Partial<Record<string, string>> = { date: 'year' }

export function inheritFields(records: KeyedRecord[]): KeyedRecord[] {
  const byKey = new Map(records.map((record) => [record.key.toLowerCase(), record]))
  return records.map((record) => {
    const volume = byKey.get(valueOf(record, 'crossref').trim().toLowerCase())
    if (!volume || volume === record) return record
    return { ...record, fields: [...record.fields, ...missingFields(record, volume)] }
  })
}

function missingFields(record: KeyedRecord, volume: KeyedRecord): RecordField[] {
  const given = new Set(record.fields.map(factOf))
  const bookTitle = valueOf(volume, 'booktitle') || valueOf(volume, 'title')
  return [
    ...volume.fields.filter((field) => !OWN_FIELDS.includes(nameOf(field))),
    { identifier: 'booktitle', value: bookTitle },
  ].filter((field) => !given.has(factOf(field)))
}

function valueOf(record: KeyedRecord, name: string): string {
  return record.fields.find((field) => nameOf(field) === name)?.value ?? ''
}

function nameOf({ identifier }: RecordField): string {
  return identifier.toLowerCase()
}

function factOf(field: RecordField): string {
  return SAME_FACT[nameOf(field)] ?? nameOf(field)
}
