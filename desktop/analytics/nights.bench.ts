/*
 * Measures three things, each beside a floor of plain work to compare it with: simulated all-ins,
 * the report about a whole library and the report about its longest session. The database is the
 * one named on the command line or one made in a temporary folder. It has to be opened or filled
 * before the reports are timed, and it is closed at the end even if a step fails.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { processHands } from '../../handHistory/processHands';
import { simulateAllInEquity } from '../../insights/sessions/night/allInEquity';
import { rankSeven } from '../../poker/ranking';
import { fastestMs, reportBench } from '../../testing/benchmark';
import { generateSession } from '../../testing/hands/sessions';
import { createDatabaseService } from '../database/databaseService';
import { handRow } from '../database/handRow';
import { createVovService } from './vovService';

// The reports about sessions. Name the database of a large library to measure with that; without one a library is made that has
// a single long session.
const HANDS = 20_000;
const ALL_INS = 1000;
const RUNS = 10_000;

console.info = () => {};
const folder = mkdtempSync(join(tmpdir(), 'nights-'));
const database = createDatabaseService(process.argv[2] ?? join(folder, 'bench.db'));

try {
  reportBench('the luck in 1,000 all-ins', {
    value: fastestMs(simulateAllIns, 2),
    floor: fastestMs(rankAsManyHands, 2),
    unit: 'ms',
    floorName: 'ranking as many hands in a bare loop',
  });

  // A named library is opened as it is; the inserts and the classification belong to the generated
  // one.
  if (process.argv[2]) database.connection.open();
  else await playLongSession();
  const vov = createVovService(database.connection);
  const db = database.getDb();
  const count = (sql: string) => db.prepare(sql).pluck().get() as number;

  const hands = count('SELECT COUNT(*) FROM hands');
  reportBench(`the report about ${hands.toLocaleString('en')} hands`, {
    value: fastestMs(() => vov.getGlobalIntel(), 3),
    floor: fastestMs(() => count('SELECT TOTAL(hero_winning_bb) FROM hands INDEXED BY idx_hands_dashboard'), 3),
    unit: 'ms',
    floorName: 'a walk through an index of them',
  });

  const longest = count('SELECT session_id FROM hands GROUP BY session_id ORDER BY COUNT(*) DESC LIMIT 1');
  const inSession = `FROM hands WHERE session_id = ${longest}`;
  // The report is awaited, so each run is timed around the await, and the fastest of three counts.
  const times: number[] = [];
  for (let run = 0; run < 3; run++) {
    const startedMs = performance.now();
    await vov.getLocalIntel(longest);
    times.push(performance.now() - startedMs);
  }
  reportBench(`the report about a session of ${count(`SELECT COUNT(*) ${inSession}`).toLocaleString('en')} hands`, {
    value: Math.min(...times),
    floor: fastestMs(() => count(`SELECT TOTAL(effective_stack) ${inSession}`), 3),
    unit: 'ms',
    floorName: 'one pass through their rows',
  });
} finally {
  // Closed first, since some systems refuse to delete a file that is still open.
  database.close();
  rmSync(folder, { recursive: true });
}

/** Before the flop, on the flop and on the turn. */
function simulateAllIns() {
  const board = ['7c', '8d', 'Ks', '2h'];
  for (let hand = 0; hand < ALL_INS; hand++) {
    // The remainder picks the board: 0 and 1 give no cards, 2 the flop, 3 the turn as well. So
    // half of the all-ins are before the flop.
    simulateAllInEquity(['Ah', 'Ad'], [['Qs', 'Js']], board.slice(0, [0, 0, 3, 4][hand % 4]), hand, RUNS);
  }
}

function rankAsManyHands() {
  let sum = 0;
  // Two hands for each run: 1000 * 10,000 * 2 = 20 million rankings.
  for (let hand = 0; hand < ALL_INS * RUNS * 2; hand++) {
    // Below 45, so that the highest of the seven, card + 6, is at most 50.
    const card = hand % 45;
    sum += rankSeven(card, card + 1, card + 2, card + 3, card + 4, card + 5, card + 6);
  }
  // Returned so that the rankings have a use and are less likely to be optimised away.
  return sum;
}

async function playLongSession() {
  database.initialize();
  const newSession = database.getDb().prepare(`
    INSERT INTO sessions (local_id, filename, game_type, hand_count) VALUES ('a', 'a.txt', 'cashgame', ${HANDS})
  `);
  // The hands carry the id of their session, so its row is made first. Classification comes last,
  // once the hands are stored.
  const sessionId = Number(newSession.run().lastInsertRowid);
  const records = processHands(generateSession({ seed: 1, hands: HANDS }).text);
  database.insertHandsBatch(records.map((record, index) => handRow(record, sessionId, index)));
  await createVovService(database.connection).classifyAllUnprocessed();
}
