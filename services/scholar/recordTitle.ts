import { unknownTitle } from '../data/unknownRecords'
import type { Database } from '../frame/database'

/**
 * What an article or a trial is about, by its id. The page of either shows similar records of both
 * kinds and asks for them by the id that it has. A record of which nothing is known is like no other.
 */
export function titleOfRecord(db: Database, id: string): string {
  const row = db.get<{ title: string }>(
    `SELECT json_extract(record, '$.title') AS title FROM medical_articles WHERE out_id = ?
     UNION ALL
     SELECT json_extract(record, '$.public_title') || ' ' || json_extract(record, '$.indication')
     FROM trials WHERE out_id = ? OR trial_id = ?`,
    id,
    id,
    id,
  )
  return row?.title.replace(unknownTitle, '') ?? ''
}
