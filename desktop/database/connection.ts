import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import BetterSqlite3, { type Database, type Statement } from 'better-sqlite3';
import { heed, NewerFileError } from './fileFailures';
import { hasUnknownMigration } from './migrate';

/**
 * A process's connection to the database, as the files of statements see it. They are gathered before the file is open,
 * and a statement is compiled at its first use: what needs a missing table fails alone, and nothing else with it.
 */
export type Connection = ReturnType<typeof createConnection>;

// Another process may hold the write lock for seconds, as while it makes an index. A late write is better than a lost one.
const BUSY_TIMEOUT_MS = 30_000;

export function createConnection(path: string) {
  let database: Database | null = null;

  function getDb(): Database {
    if (!database) throw new Error('Database not initialized');
    return database;
  }

  function heeding<Result>(work: () => Result): Result {
    try {
      return work();
    } catch (error) {
      throw heed(error, path);
    }
  }

  return {
    getDb,
    isReady: () => database !== null,

    open() {
      if (database) return;
      mkdirSync(dirname(path), { recursive: true });
      const opened = new BetterSqlite3(path, { timeout: BUSY_TIMEOUT_MS });
      try {
        // Here nobody has written yet, in whatever process.
        if (hasUnknownMigration(opened)) throw new NewerFileError('A newer version of Ostelvan has changed this file');
        opened.pragma('journal_mode = WAL');
        opened.pragma('synchronous = NORMAL');
        opened.pragma('foreign_keys = ON');
        opened.pragma('journal_size_limit = 8000000'); // a large import leaves a log of 100 MB behind
      } catch (error) {
        opened.close(); // somebody may want to give the file another name
        throw error;
      }
      database = opened;
    },

    close() {
      database?.close();
      database = null;
    },

    prepare<Values extends unknown[], Row = unknown>(sql: string) {
      let compiled: Statement<Values, Row> | undefined;
      const statement = () => {
        const db = getDb();
        if (compiled?.database !== db) compiled = db.prepare<unknown[], Row>(sql) as Statement<Values, Row>;
        return compiled;
      };
      return {
        get: (...values: Values) => heeding(() => statement().get(...values)),
        all: (...values: Values) => heeding(() => statement().all(...values)),
        iterate: (...values: Values) => statement().iterate(...values),
        run: (...values: Values) => heeding(() => statement().run(...values)),
      };
    },

    /** Runs statements that answer nothing. */
    execute: (sql: string) => void heeding(() => getDb().exec(sql)),

    /**
     * Runs the work as one transaction, or as a part of the caller's. The write lock is taken at once: a transaction that
     * reads first and writes later fails beside an import, whatever the time-out.
     */
    transact: <Result>(work: () => Result): Result => heeding(() => getDb().transaction(work).immediate()),

    /** Runs several reads that must see the same moment. It waits for nobody, and nobody for it. */
    readTogether: <Result>(work: () => Result): Result => heeding(() => getDb().transaction(work).deferred()),
  };
}
