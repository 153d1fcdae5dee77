/*
 * Measures how fast a new library of 30,000 hands is classified and stored, against the speed of
 * inserting the same rows with nothing else to do. It fills a database in a temporary folder,
 * times the classification, takes the written facts out of their tables, and times putting them
 * back. The steps have to run in this order, as each needs what the one before it left behind.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { processHands } from '../../handHistory/processHands';
import { reportBench } from '../../testing/benchmark';
import { generateSession } from '../../testing/hands/sessions';
import { createDatabaseService } from '../database/databaseService';
import { handRow } from '../database/handRow';
import { createVovService } from './vovService';

const SESSIONS = 15;
const HANDS_IN_SESSION = 2000;
const HANDS = SESSIONS * HANDS_IN_SESSION;
const ROWS_IN_TRANSACTION = 10_000;

const folder = mkdtempSync(join(tmpdir(), 'vov-'));
const database = createDatabaseService(join(folder, 'bench.db'));
// Log lines would otherwise be written, and timed, during the run.
console.info = () => {};

try {
  database.initialize();
  fillLibrary();
  const classifyMs = await msOf(() => createVovService(database.connection).classifyAllUnprocessed());
  const facts = takeFacts();
  const insertMs = await msOf(() => facts.forEach(insertRows));
  reportBench('classify and store a new library', {
    value: HANDS / (classifyMs / 1000),
    floor: HANDS / (insertMs / 1000),
    unit: 'hands/s',
    floorName: 'inserting the same facts in a bare loop',
  });
} finally {
  // Closed first, since some systems refuse to delete a file that is open.
  database.close();
  rmSync(folder, { recursive: true });
}

/** The same hands in every session: making others would take longer than all that is measured. */
function fillLibrary() {
  const records = processHands(generateSession({ seed: 1, hands: HANDS_IN_SESSION }).text);
  const newSession = database.getDb().prepare("INSERT INTO sessions (local_id, filename) VALUES (random(), 'a.txt')");
  for (let session = 0; session < SESSIONS; session++) {
    const sessionId = Number(newSession.run().lastInsertRowid);
    database.insertHandsBatch(records.map((record, index) => handRow(record, sessionId, index)));
  }
}

type Rows = { table: string; rows: unknown[][] };

/** The rows that the classification wrote, out of their tables. */
function takeFacts(): Rows[] {
  const tables = ['hand_fact_v1', 'spot_fact_v1', 'no_action_fact_v1'];
  const db = database.getDb();
  const taken = tables.map(table => ({ table, rows: db.prepare(`SELECT * FROM ${table}`).raw().all() as unknown[][] }));
  // Emptied, so that the second measurement starts without facts as the first did.
  for (const table of tables.toReversed()) db.exec(`DELETE FROM ${table}`);
  return taken;
}

function insertRows({ table, rows }: Rows) {
  const db = database.getDb();
  // One placeholder for each column of the first row, in the order of SELECT *, so a table must
  // have given at least one row.
  const insert = db.prepare(`INSERT INTO ${table} VALUES (${rows[0]!.map(() => '?')})`);
  // 25,000 rows would go in as three transactions, of 10,000, 10,000 and 5,000.
  for (let start = 0; start < rows.length; start += ROWS_IN_TRANSACTION) {
    db.transaction(() => {
      for (const row of rows.slice(start, start + ROWS_IN_TRANSACTION)) insert.run(...row);
    })();
  }
}

async function msOf(work: () => unknown): Promise<number> {
  const startedMs = performance.now();
  // Await takes plain values too, so synchronous work such as the insert loop is timed the same
  // way.
  await work();
  return performance.now() - startedMs;
}
