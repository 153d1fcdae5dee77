import type { Connection } from '../../database/connection';

export type FactTables = ReturnType<typeof prepareFactTables>;

/** Each stands after the tables that it refers to. */
const FACT_TABLES = [
  'hand_fact_v1',
  'spot_fact_v1',
  'no_action_fact_v1',
  'player_stats_v1',
  'hero_vs_villain_stats_v1',
];

/** The same statement for the second set of these tables and their indexes. */
const onSecondSet = (sql: string) => sql.replace(/\b(\w+_v1|idx_\w+)\b/g, 'new_$1');

/**
 * The tables of facts and statistics, and a second set of them for the first classification of a large library. Twenty
 * indexes make storing decisions eight times slower, so the second set gets them only when it is full, and then takes the
 * place of the first. Until then everybody else reads the first set, which is whole at any moment: a program that is killed
 * leaves nothing behind but a second set, and the next run drops it.
 */
export function prepareFactTables(db: Connection) {
  let isSecondSetInUse = false;
  const readDefinitions = db.prepare<[type: string, table: string], { sql: string }>(
    'SELECT sql FROM sqlite_schema WHERE type = ? AND tbl_name = ? AND sql IS NOT NULL',
  );

  return {
    /**
     * A connection whose statements about these tables always mean the set that is being written. Where a table is missing,
     * there is nothing to read, and nothing is written.
     */
    connection: {
      ...db,
      prepare<Values extends unknown[], Row = unknown>(sql: string) {
        const onFirst = db.prepare<Values, Row>(sql);
        const onSecond = db.prepare<Values, Row>(onSecondSet(sql));
        const current = () => (isSecondSetInUse ? onSecond : onFirst);
        return {
          get: (...values: Values) => ifThere(() => current().get(...values), undefined),
          all: (...values: Values) => ifThere(() => current().all(...values), []),
          iterate: (...values: Values) => current().iterate(...values),
          run: (...values: Values) => ifThere(() => current().run(...values), { changes: 0, lastInsertRowid: 0 }),
        };
      },
    } satisfies Connection,

    isSecondSetInUse: () => isSecondSetInUse,

    /** From now on everything is written to the second set, which begins as a copy of the first. */
    beginSecondSet: () =>
      db.transact(() => {
        for (const table of FACT_TABLES) {
          db.execute(onSecondSet(readDefinitions.get('table', table)!.sql));
          db.execute(`INSERT INTO new_${table} SELECT * FROM ${table}`);
        }
        // Sorting for the indexes is most of the work.
        db.execute('PRAGMA threads = 4');
        isSecondSetInUse = true;
      }),

    dropSecondSet() {
      isSecondSetInUse = false;
      db.transact(() => {
        for (const table of FACT_TABLES.toReversed()) db.execute(`DROP TABLE IF EXISTS new_${table}`);
      });
    },

    /** The statements that give the second set its indexes. Each holds up all other writers while it runs. */
    indexesOfSecondSet: () =>
      FACT_TABLES.flatMap(table => readDefinitions.all('index', table)).map(({ sql }) => onSecondSet(sql)),

    replaceFirstSet() {
      const database = db.getDb();
      // SQLite has no statement that renames an index. Its own list of them must be changed.
      database.unsafeMode(true);
      database.pragma('writable_schema = ON');
      try {
        db.transact(() => {
          for (const table of FACT_TABLES.toReversed()) db.execute(`DROP TABLE ${table}`);
          for (const table of FACT_TABLES) db.execute(`ALTER TABLE new_${table} RENAME TO ${table}`);
          db.execute(`
            UPDATE sqlite_schema SET name = SUBSTR(name, 5), sql = REPLACE(sql, name, SUBSTR(name, 5))
            WHERE type = 'index' AND name LIKE 'new\\_idx\\_%' ESCAPE '\\'
          `);
          // Tells every connection to read the list again.
          database.pragma(`schema_version = ${Number(database.pragma('schema_version', { simple: true })) + 1}`);
        });
        isSecondSetInUse = false;
      } finally {
        database.pragma('writable_schema = RESET');
        database.unsafeMode(false);
      }
    },
  };
}

/** A file keeps working without the tables of a schema step that failed. */
function ifThere<Value>(work: () => Value, otherwise: Value): Value {
  try {
    return work();
  } catch (error) {
    if (error instanceof Error && error.message.startsWith('no such table')) return otherwise;
    throw error;
  }
}
