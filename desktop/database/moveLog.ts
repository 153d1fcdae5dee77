import BetterSqlite3 from 'better-sqlite3';

/** Moves what lies in the write-ahead log into the database file. Whoever reads or writes meanwhile is not disturbed. */
export async function moveLog(path: string) {
  const connection = new BetterSqlite3(path);
  try {
    connection.pragma('wal_checkpoint(PASSIVE)');
  } finally {
    connection.close();
  }
}
