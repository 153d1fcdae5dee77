/*
 * Measures how long the page takes until its figures and its chart are there, once without hands
 * and once with a million of them, and reports each time with that of the empty page as its floor.
 * Both rounds use the same data folder, so the empty page has to be measured before the database
 * is filled. Between them the application is stopped, and the folder is removed even when a step
 * fails.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Frame } from 'puppeteer-core';
import { createDatabaseService } from '../../desktop/database/databaseService';
import { handRow } from '../../desktop/database/handRow';
import { processHands } from '../../handHistory/processHands';
import { build } from '../../tools/build';
import { skipFirstRun, startApplication } from '../application';
import { reportBench } from '../benchmark';
import { generateSession } from '../hands/sessions';
import { timeToText } from './timeToText';

/** From the load of the page to the dashboard with all its figures and its chart, beside the same page without a hand. */
const SESSIONS = 5000;
const HANDS_PER_SESSION = 200;
const LOADS = 5;

// Done before the first clock starts, so that building is not part of any time.
await build();
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
try {
  const empty = await timesToScreen('Your results will appear here');
  fillDatabase();
  const full = await timesToScreen('hands across');
  const library = `${SESSIONS.toLocaleString('en')} sessions and ${(SESSIONS * HANDS_PER_SESSION).toLocaleString('en')} hands`;
  const rest = { unit: 'ms', floorName: 'the page without hands' };
  reportBench(`start to the figures of ${library}`, { value: full.firstMs, floor: empty.firstMs, ...rest });
  reportBench(`reload to the figures of ${library}`, { value: full.reloadMs, floor: empty.reloadMs, ...rest });
  reportBench(`reload to the chart of ${library}`, { value: full.chartMs, floor: empty.chartMs, ...rest });
} finally {
  rmSync(folder, { recursive: true });
}

/** Of the first page after the start of the application, and of the best of its reloads. */
async function timesToScreen(text: string) {
  // The first run is over from the second start on.
  const first = await startApplication({ userData: folder });
  await skipFirstRun(first);
  await first.stop();

  const startedAtMs = Date.now();
  const { page, reload, stop } = await startApplication({ userData: folder });
  const shownMs = await timeToText(page, text);
  // Joins two clocks: `timeOrigin` is the wall time at which the page began, and `shownMs` counts
  // from there. With a start at 1,000, an origin of 1,900 and a text after 350, the result is
  // 1,250 ms, which includes the start of the application itself.
  const firstMs = (await page.evaluate(() => performance.timeOrigin)) + shownMs - startedAtMs;
  const times: number[] = [];
  const chartTimes: number[] = [];
  for (let load = 0; load < LOADS; load++) {
    await reload();
    times.push(await timeToText(page, text));
    // Looked for after the text, so a curve that was drawn sooner gets the time of this look.
    chartTimes.push(await timeToCurve(page));
  }
  await stop();
  // The fastest reload counts, since other work on the machine can make a load slower but not
  // faster.
  return { firstMs, reloadMs: Math.min(...times), chartMs: Math.min(...chartTimes) };
}

/** The chart, or the curve that stands in its place while there are no hands. */
async function timeToCurve(page: Frame) {
  // A `C` in the path data is a curve command, which tells the curve from straight lines. The time
  // is read in the page in the same step and, being above zero, also ends the wait.
  const drawn = await page.waitForFunction(
    () => document.querySelector('[aria-label=Performance] path[d*=C]') && performance.now(),
  );
  return (await drawn.jsonValue()) as number;
}

/** One real session, and copies of it whose records hold only what the totals read of them. */
function fillDatabase() {
  console.info = () => {};
  const database = createDatabaseService(join(folder, 'ostelvan.db'));
  database.initialize();
  const db = database.getDb();
  // One id fills three columns and the sitting as well, so each session is the sole one of a
  // sitting with the same number.
  const insertSession = db.prepare(`
    INSERT INTO sessions (
      id, local_id, filename, title, room, game_type, stakes, hand_count, hero_win_loss_bb, session_start, session_end,
      sitting_id
    )
    VALUES (
      @id, @id, @id, 'Evening', 'pokerstars', 'cashgame', '0.05/0.10', ${HANDS_PER_SESSION}, @wonBb, @playedAt, @playedAt, @id
    )
  `);
  const insertSitting = db.prepare(`
    INSERT INTO sittings (id, room, stakes, session_start, session_end, hand_count)
    VALUES (@id, 'pokerstars', '0.05/0.10', @playedAt, @playedAt, ${HANDS_PER_SESSION})
  `);
  // One transaction for all 10,000 rows, instead of a commit after each.
  database.connection.transact(() => {
    for (let id = 1; id <= SESSIONS; id++) {
      // Two hours apart, going back from now: session 5,000 lies about 417 days ago.
      const playedAt = new Date(Date.now() - id * 7_200_000).toISOString();
      // Swings between -80 and 80 and is the same in every run, so the chart has gains and losses
      // to draw.
      insertSession.run({ id, playedAt, wonBb: Math.sin(id) * 80 });
      insertSitting.run({ id, playedAt });
    }
  });
  const hands = processHands(generateSession({ seed: 1, hands: HANDS_PER_SESSION }).text);
  // The full hands go to session 1, where the statement below finds them to copy.
  database.insertHandsBatch(hands.map((hand, index) => ({ ...handRow(hand, 1, index), sitting_id: 1 })));
  // Copies the 200 hands into each of the other 4,999 sessions, which makes 999,800 rows and a
  // million with the originals. Hand 3 in session 7 gets the id `7-3`, so no two collide. `CROSS
  // JOIN` makes SQLite go through the sessions first, and since new rows belong to sessions above
  // 1, they are not copied in turn.
  db.exec(`
    INSERT INTO hands (
      local_id, hand_id, session_id, sitting_id, timestamp, raw_data, room, hero_position, hero_winning_bb, is_vpip, is_pfr
    )
    SELECT
      sessions.id || '-' || hands.id, sessions.id || '-' || hand_id, sessions.id, sessions.id, sessions.session_start,
      JSON_OBJECT('header', raw_data -> '$.header'), hands.room, hero_position, hero_winning_bb, is_vpip, is_pfr
    FROM sessions CROSS JOIN hands ON session_id = 1
    WHERE sessions.id > 1
  `);
  database.close();
}
