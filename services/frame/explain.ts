import { Failure } from './answer'

export const NO_ROOM = '磁盘空间不足'

const fullDisk = ['ENOSPC', 'EDQUOT', 'SQLITE_FULL']

/** Whether something failed because the disk is full, be it a file or the database. */
export const lacksRoom = (error: unknown): boolean =>
  fullDisk.includes((error as { code?: string }).code ?? '')

/**
 * What users are told of an error: what a `Failure` says, and of others only whether the disk is full. The
 * log has the rest.
 */
export function explain(error: unknown, subject: string, otherwise: string): Failure {
  if (error instanceof Failure) return error
  console.error(`${subject} failed:`, error)
  return lacksRoom(error) ? new Failure(507, NO_ROOM, 507) : new Failure(500, otherwise, 500)
}
