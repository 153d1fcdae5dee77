/*
 * Measures the database service against simpler work on the same SQLite file: storing hands,
 * reading pages of the library and adding up the dashboard. The steps share one database and
 * depend on their order. The inserts fill it with generated sessions, `addCopies` multiplies
 * those, and the two read measurements then run over the full size. Each report sets the service's
 * figure beside a floor that shows what the bare work costs.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { HandLibraryFilter } from '../../bridge/requests';
import { processHands } from '../../handHistory/processHands';
import { fastestMs, reportBench } from '../../testing/benchmark';
import { generateSession } from '../../testing/hands/sessions';
import { createDatabaseService } from './databaseService';
import { handRow } from './handRow';
import type { NewHand } from './queries/hands';
import { prepareInsert } from './queries/rowWrites';

// A database of 1,000,000 hands, about 8 GB in the temporary folder: 100,000 come through the service, and copies of them
// make up the rest.
const SESSIONS = 100;
const HANDS_PER_SESSION = 1000;
/**
 * 100 sessions of 1000 hands, once as stored and 9 times as copies, make 1,000,000. The reports
 * name these sizes in plain text, so a change here must be made there too.
 */
const COPIES = 9;

console.info = () => {};
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-bench-'));
const database = createDatabaseService(join(folder, 'ostelvan.db'));
// The folder is removed even when a measurement throws, or gigabytes would stay behind. The
// database closes first, since Windows won't delete an open file.
try {
  database.initialize();
  measureInserts();
  addCopies();
  measureLibraryPage();
  measureDashboard();
} finally {
  database.close();
  rmSync(folder, { recursive: true });
}

function measureInserts() {
  const db = database.getDb();
  const rowsOf = (session: number) =>
    processHands(generateSession({ seed: session, hands: HANDS_PER_SESSION }).text).map((record, index) =>
      handRow(record, session, index),
    );
  // A table made this way takes over columns but no indexes, keys or constraints. It starts empty,
  // because no hands are stored yet.
  db.exec('CREATE TABLE bare AS SELECT * FROM hands');
  const columns = Object.keys(rowsOf(1)[0]!) as (keyof NewHand)[];
  const insertBare = prepareInsert<NewHand>(database.connection, 'bare', columns);

  let [withIndexesMs, bareMs] = [0, 0];
  for (let session = 1; session <= SESSIONS; session++) {
    db.prepare(`
      INSERT INTO sessions (id, local_id, filename, room, game_type, stakes, hand_count)
      VALUES (@session, @session, @session, 'pokerstars', 'cashgame', '0.05/0.10', ${HANDS_PER_SESSION})
    `).run({ session });
    // Dealt and parsed outside the timed calls, so that only the writing is measured.
    const hands = rowsOf(session);
    withIndexesMs += fastestMs(() => database.insertHandsBatch(hands), 1);
    // One transaction for the session's 1000 rows. Without it each row would be committed alone,
    // and the floor would show the cost of commits.
    bareMs += fastestMs(() => database.connection.transact(() => hands.forEach(insertBare)), 1);
  }
  db.exec('DROP TABLE bare');
  // Hands per second from milliseconds: 100,000 hands in 20,000 ms are 5000.
  const perSecond = (ms: number) => (SESSIONS * HANDS_PER_SESSION * 1000) / ms;
  reportBench('store 100,000 hands', {
    value: perSecond(withIndexesMs),
    floor: perSecond(bareMs),
    unit: 'hands/s',
    floorName: 'a table without indexes',
  });
}

function addCopies() {
  const db = database.getDb();
  for (let copy = 1; copy <= COPIES; copy++) {
    // Only the first 100 sessions are copied each time, so copies are never copied again. In copy
    // 3, session 7 becomes 307, its hands' ids end in '-3' and their times move back 300 days.
    // Sessions pass through a temporary table, where their ids can be changed without naming every
    // column. Hands get new row ids, as `id` isn't in the list.
    db.exec(`
      BEGIN;
      CREATE TEMP TABLE copied AS SELECT * FROM sessions WHERE id <= ${SESSIONS};
      UPDATE copied SET id = id + ${copy * SESSIONS}, local_id = local_id + ${copy * SESSIONS};
      INSERT INTO sessions SELECT * FROM copied;
      DROP TABLE copied;
      INSERT INTO hands (
        local_id, session_id, index_in_session, raw_data, hand_id, room, timestamp, hero_position, hero_cards,
        hero_winning_bb, total_pot_bb, is_vpip, is_pfr, pot_type, effective_stack, is_showdown, highest_card
      )
      SELECT
        local_id || '-${copy}', session_id + ${copy * SESSIONS}, index_in_session, raw_data, hand_id || '-${copy}', room,
        STRFTIME('%Y-%m-%dT%H:%M:%fZ', timestamp, '-${copy * SESSIONS} days'), hero_position, hero_cards,
        hero_winning_bb, total_pot_bb, is_vpip, is_pfr, pot_type, effective_stack, is_showdown, highest_card
      FROM hands
      WHERE session_id <= ${SESSIONS};
      COMMIT;
    `);
  }
}

/** Each order, a common and a rare choice, nothing at all, cards that only the record knows, and a page far down. */
function libraryPages(): [string, HandLibraryFilter][] {
  const aceKing = { rank1: 'A', rank2: 'K' };
  const rare = { hero_positions: ['BB'], pot_types: ['4bp'], stack_depths: ['0-20'], pot_sizes: ['100+bb'] };
  // Holds a value for every column that the orders sort by, so one place serves all six.
  const farDown = { id: 1, timestamp: '2025-01-01', hero_winning_bb: 0, effective_stack: 100 };
  // Six orders with seven filters each make 42 pages.
  return ['recent', 'oldest', 'profit', 'loss', 'stack_high', 'stack_low'].flatMap(sortBy => [
    [sortBy, { sortBy }],
    [`${sortBy}, lost with AK`, { sortBy, hero_combo: aceKing, result: 'losers' }],
    [`${sortBy}, pairs`, { sortBy, is_pocket_pair: true }],
    [`${sortBy}, an ace on board`, { sortBy, board_cards: ['Ah'] }],
    [`${sortBy}, a rare match`, { sortBy, ...rare }],
    [`${sortBy}, none`, { sortBy, tags: ['tilt'], has_notes: true }],
    [`${sortBy}, far down`, { sortBy, after: farDown }],
  ]);
}

function measureLibraryPage() {
  // The floor reads the 50 rows of a first page again by their ids, passed as one JSON text, and
  // so leaves out the search and the sorting.
  const ids = JSON.stringify(database.getLibraryHands({ limit: 50 }).map(hand => hand.id));
  const readById = database.getDb().prepare('SELECT * FROM hands WHERE id IN (SELECT value FROM json_each(?))');
  const floor = fastestMs(() => readById.all(ids));
  const pages = libraryPages()
    .map(([name, page]) => ({ name, ms: fastestMs(() => database.getLibraryHands({ ...page, limit: 50 })) }))
    .sort((a, b) => a.ms - b.ms);
  // Sorted from fast to slow, so of the 42 the middle is index 21 and the last is the slowest. The
  // names tell which filter it was.
  for (const [which, { name, ms }] of [
    ['middle', pages[Math.floor(pages.length / 2)]!],
    ['slowest', pages.at(-1)!],
  ] as const) {
    reportBench(`the ${which} page of 1,000,000 hands (${name})`, {
      value: ms,
      floor,
      unit: 'ms',
      floorName: 'the same rows by their ids',
    });
  }
}

function measureDashboard() {
  // `INDEXED BY` makes SQLite use this index or refuse the statement, so the benchmark stops here
  // if the index is dropped or renamed.
  const countIndex = database
    .getDb()
    .prepare("SELECT COUNT(*) FROM hands INDEXED BY idx_hands_dashboard WHERE room > ''");
  reportBench('dashboard totals of 1,000,000 hands', {
    value: fastestMs(() => database.getDashboardStats()),
    floor: fastestMs(() => countIndex.get()),
    unit: 'ms',
    floorName: 'one walk through an index',
  });
}
