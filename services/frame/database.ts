import Libsql from 'libsql'
import { StartFailure } from '../../startFailure.mjs'

export type SqlValue = string | number | bigint | null | Uint8Array

/**
 * The services' SQLite database. Values reach SQL only as bound parameters (`?`); each group of
 * endpoints creates its own tables with `exec` when it is set up.
 */
export class Database {
  readonly #connection: Libsql.Database
  readonly #statements = new Map<string, Libsql.Statement<[SqlValue[]]>>()

  constructor(private readonly path: string) {
    this.#connection = new Libsql(path)
    this.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; PRAGMA foreign_keys = ON;')
  }

  /** Runs fixed statements, for schemas. Never put a value into this text. */
  exec(sql: string): void {
    this.#explained(() => this.#connection.exec(sql))
  }

  all<Row>(sql: string, ...values: SqlValue[]): Row[] {
    return this.#explained(() => this.#statement(sql).all(values)) as Row[]
  }

  get<Row>(sql: string, ...values: SqlValue[]): Row | undefined {
    return this.all<Row>(sql, ...values)[0]
  }

  /** Runs a change; tells the number of changed rows and the id of an inserted one. */
  run(sql: string, ...values: SqlValue[]): { changes: number; id: number } {
    const result = this.#explained(() => this.#statement(sql).run(values))
    return { changes: result.changes, id: Number(result.lastInsertRowid) }
  }

  /** Keeps all changes of `work`, or none when it throws. */
  transaction<T>(work: () => T): T {
    this.exec('BEGIN')
    try {
      const result = work()
      this.exec('COMMIT')
      return result
    } catch (error) {
      // A full disk has taken everything back already.
      if (this.#connection.inTransaction) this.exec('ROLLBACK')
      throw error
    }
  }

  close(): void {
    this.#statements.clear()
    this.#connection.close()
  }

  #explained<T>(work: () => T): T {
    try {
      return work()
    } catch (error) {
      const { code } = error as { code?: string }
      if (code !== 'SQLITE_NOTADB' && code !== 'SQLITE_CORRUPT') throw error
      throw new StartFailure(
        `The database ${this.path} is damaged. Put a copy in its place; or move it away, with the -wal and -shm files beside it, to begin with an empty one.`,
        { cause: error },
      )
    }
  }

  #statement(sql: string): Libsql.Statement<[SqlValue[]]> {
    let statement = this.#statements.get(sql)
    if (!statement) {
      statement = this.#connection.prepare<[SqlValue[]]>(sql)
      this.#statements.set(sql, statement)
    }
    return statement
  }
}
