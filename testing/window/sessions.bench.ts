/*
 * Measures how long the archive takes to show its rows with 5000 sessions, with the empty archive
 * as the floor. Both measurements use the same temporary folder, so the empty one must come first
 * and its app must have stopped before `fillDatabase` writes to the database. The rows are made in
 * SQL rather than imported, which gives them the right number and size without a million real
 * hands. A text on the page tells when the archive is there.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createDatabaseService } from '../../desktop/database/databaseService';
import { build } from '../../tools/build';
import { skipFirstRun, startApplication } from '../application';
import { reportBench } from '../benchmark';
import { timeToText } from './timeToText';

/** From the load of the page to the first rows of the archive, beside the same page without a session. */
const SESSIONS = 5000;
/**
 * Times 5000 sessions this makes 1,000,000 hands. The text that the measurement waits for and the
 * name of the report state that number, so they must change along with either constant.
 */
const HANDS_PER_SESSION = 200;
const LOADS = 5;

/**
 * This and `MOMENTS` are put between single quotes in the SQL below, so neither may contain an
 * apostrophe.
 */
const REVIEW = JSON.stringify({
  sessionScore: 74,
  summary: 'The solver graded 31 decisions in 17 hands: 4 mistakes gave up 12.4bb.'.repeat(4),
  strengths: ['Facing flop bets: All 7 of your answers were as good as those of the solver.'],
  improvements: ['Calling too much: Three calls gave up 7.1bb, 5.2bb of it with AhKd on the river.'],
});
const MOMENTS = JSON.stringify(
  Array.from({ length: 11 }, (_, handIndex) => ({
    handId: `5f2b6c1e9d${handIndex}`,
    handIndex,
    type: 'event',
    severity: 'warning',
    time: '20:15',
    noSolver: false,
    title: 'The call on the river cost 5.2bb',
    value: '-12.5 BB',
    details: 'AhKd from BTN, single raised pot',
  })),
);

await build();
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
try {
  const emptyMs = await timeToArchive('Your sessions will appear here');
  fillDatabase();
  reportBench(`archive of ${SESSIONS.toLocaleString('en')} sessions with a million hands`, {
    value: await timeToArchive('1,000,000 hands total'),
    floor: emptyMs,
    unit: 'ms',
    floorName: 'the empty archive',
  });
} finally {
  rmSync(folder, { recursive: true });
}

async function timeToArchive(text: string) {
  // The first run is over from the second start on.
  const first = await startApplication({ userData: folder });
  await skipFirstRun(first);
  await first.stop();

  const app = await startApplication({ userData: folder });
  try {
    await app.page.evaluate(() => location.assign('#/sessions'));
    // The first arrival isn't counted; the times begin with the reloads, when the app has already
    // warmed up.
    await timeToText(app.page, text);
    const times: number[] = [];
    for (let load = 0; load < LOADS; load++) {
      await app.reload();
      times.push(await timeToText(app.page, text));
    }
    // The fastest load is the one least disturbed by other work on the machine.
    return Math.min(...times);
  } finally {
    await app.stop();
  }
}

/** Every second session shares its sitting with the one before it, and each is analysed: its review is a long text. */
function fillDatabase() {
  console.info = () => {};
  const database = createDatabaseService(join(folder, 'ostelvan.db'));
  database.initialize();
  // Whole-number division assigns the rows: hands 1 to 200 go to session 1, hand 201 to session 2.
  // Sessions 1 and 2 go to sitting 1, sessions 3 and 4 to sitting 2, up to 2500 sittings of 400
  // hands. Sittings are written before sessions, and sessions before hands, so that each row
  // refers to one that exists. The results run from -3 to 3, and the helper table vanishes with
  // the connection.
  database.getDb().exec(`
    CREATE TEMP TABLE numbers AS
      WITH RECURSIVE numbers (n) AS (SELECT 1 UNION ALL SELECT n + 1 FROM numbers WHERE n < ${SESSIONS * HANDS_PER_SESSION})
      SELECT n, (n - 1) / ${HANDS_PER_SESSION} + 1 AS session FROM numbers;
    INSERT INTO sittings (id, room, stakes, session_start, session_end, hand_count, table_count)
      SELECT n, 'pokerstars', '0.05/0.1', datetime('now', '-' || n || ' hours'), datetime('now', '-' || n || ' hours'), ${2 * HANDS_PER_SESSION}, 2
      FROM numbers WHERE n <= ${SESSIONS / 2};
    INSERT INTO sessions (id, local_id, filename, room, game_type, stakes, hand_count, session_start, sitting_id)
      SELECT n, n, n, 'pokerstars', 'cashgame', '0.05/0.1', ${HANDS_PER_SESSION}, datetime('now', '-' || ((n + 1) / 2) || ' hours'), (n + 1) / 2
      FROM numbers WHERE n <= ${SESSIONS};
    INSERT INTO hands (local_id, session_id, sitting_id, timestamp, hero_winning_bb, raw_data)
      SELECT n, session, (session + 1) / 2, datetime('now', '-' || ((session + 1) / 2) || ' hours'), n % 7 - 3, '{}' FROM numbers;
  `);
  database.getDb().exec(`
    UPDATE sessions SET analysis_complete = 1, analysis_summary = '${REVIEW}', milestones = '${MOMENTS}';
    UPDATE sittings SET analysis_complete = 1, analysis_summary = '${REVIEW}', milestones = '${MOMENTS}';
  `);
  // The app that is measured next opens the same file.
  database.close();
}
