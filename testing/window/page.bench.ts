import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createDatabaseService } from '../../desktop/services/database';
import { handRow } from '../../desktop/services/handRow';
import { processHands } from '../../handHistory/processHands';
import { build } from '../../tools/build';
import { startApplication } from '../application';
import { reportBench } from '../benchmark';
import { generateSession } from '../hands/sessions';

/** From the load of the page to its first screen with all figures, beside the same page without a hand. */
const SESSIONS = 5000;
const HANDS_PER_SESSION = 20;
const LOADS = 5;

await build();
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
try {
  const emptyMs = await timeToScreen('No hands yet');
  fillDatabase();
  reportBench(`page load to its figures with ${SESSIONS.toLocaleString('en')} sessions`, {
    value: await timeToScreen('Per 100 hands'),
    floor: emptyMs,
    unit: 'ms',
    floorName: 'the page without hands',
  });
} finally {
  rmSync(folder, { recursive: true });
}

async function timeToScreen(text: string) {
  const { page, stop } = await startApplication({ userData: folder });
  await page.evaluate(() => window.ostelvan.db.setPreference('onboarding_complete', 'true'));
  const times: number[] = [];
  for (let load = 0; load < LOADS; load++) {
    await Promise.all([page.waitForNavigation(), page.evaluate(() => location.reload())]);
    const shown = await page.waitForFunction(
      wanted => document.querySelector('main')?.textContent?.includes(wanted) && performance.now(),
      {},
      text,
    );
    times.push((await shown.jsonValue()) as number);
  }
  await stop();
  return Math.min(...times);
}

function fillDatabase() {
  console.info = () => {};
  const database = createDatabaseService(join(folder, 'ostelvan.db'));
  database.initialize();
  const insertSession = database.getDb().prepare(`
    INSERT INTO sessions (id, local_id, filename, room, game_type, stakes, hand_count, session_start, session_end)
    VALUES (@session, @session, @session, 'pokerstars', 'cashgame', '0.05/0.10', ${HANDS_PER_SESSION}, @playedAt, @playedAt)
  `);
  const hands = processHands(generateSession({ seed: 1, hands: HANDS_PER_SESSION }).text);
  for (let session = 1; session <= SESSIONS; session++) {
    insertSession.run({ session, playedAt: new Date(Date.now() - session * 3_600_000).toISOString() });
    const rows = hands.map((hand, index) => handRow(hand, session, index));
    database.insertHandsBatch(
      rows.map((row, index) => ({ ...row, local_id: `${session}-${index}`, hand_id: `${session}-${index}` })),
    );
  }
  database.close();
}
