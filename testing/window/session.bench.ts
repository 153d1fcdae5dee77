/*
 * Measures how long the app needs to open a session of many hands, with a session of one hand as
 * the floor. The database is filled and closed in a temporary folder first, and the app then
 * starts with that folder as its user data. Each session is opened several times from the start
 * page, timed inside the page itself, and the fastest opening is reported. The folder is removed
 * at the end, also when a step throws.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createDatabaseService } from '../../desktop/database/databaseService';
import { handRow } from '../../desktop/database/handRow';
import { processHands } from '../../handHistory/processHands';
import { build } from '../../tools/build';
import { skipFirstRun, startApplication } from '../application';
import { reportBench } from '../benchmark';
import { generateSession } from '../hands/sessions';

/**
 * From the press on a session to its first hands, and to the chart of all of them, beside a session of one hand. Every tenth hand
 * is analysed.
 */
const HANDS = 20_000;
/** Characters of what the solver says of one hand. */
const ANALYSIS_LENGTH = 50_000;
const OPENINGS = 5;

await build();
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
try {
  // The ids come back in the order of the counts, so the session of one hand is first.
  const [short, long] = fillDatabase([1, HANDS]);
  const app = await startApplication({ userData: folder });
  await skipFirstRun(app);
  const { page, stop } = app;

  const timeTo = async (selector: string, session: number) => {
    const times: number[] = [];
    for (let opening = 0; opening < OPENINGS; opening++) {
      await page.evaluate(() => location.assign('#/'));
      // The list of the last opening must be gone, or `openSession` would find its elements at
      // once and measure next to nothing.
      await page.waitForFunction(() => !document.querySelector('[aria-label=Hands]'));
      times.push(await page.evaluate(openSession, selector, session));
    }
    // Other work on the machine can only add time, so the fastest opening is the least disturbed
    // one.
    return Math.min(...times);
  };
  const measured = { 'first rows': 'aside[aria-label=Hands] li', chart: '[aria-label^="Session Progression"] svg' };
  for (const [name, selector] of Object.entries(measured)) {
    reportBench(`${name} of a session of ${HANDS.toLocaleString('en')} hands`, {
      value: await timeTo(selector, long!),
      floor: await timeTo(selector, short!),
      unit: 'ms',
      floorName: 'a session of one hand',
    });
  }
  await stop();
} finally {
  rmSync(folder, { recursive: true });
}

/** Runs in the page. */
async function openSession(selector: string, session: number) {
  const startedMs = performance.now();
  location.assign(`#/session/${session}`);
  // Looks once per frame, so a time is exact to about one frame, some 16 ms at 60 Hz.
  while (!document.querySelector(selector)) await new Promise(requestAnimationFrame);
  return performance.now() - startedMs;
}

/** The records are real ones: their length is what makes a long session slow. */
function fillDatabase(sessions: number[]): number[] {
  console.info = () => {};
  const database = createDatabaseService(join(folder, 'ostelvan.db'));
  database.initialize();
  const records = processHands(generateSession({ seed: 1, hands: 1000 }).text);
  const ids = sessions.map(count => {
    const { lastInsertRowid } = database
      .getDb()
      .prepare('INSERT INTO sessions (local_id, filename, hand_count) VALUES (?, ?, ?)')
      .run(`${count}`, `${count}.txt`, count);
    const id = Number(lastInsertRowid);
    // The records are used in turn: with 1000 of them, hand 1000 takes record 0 again, and 20,000
    // hands go through them twenty times.
    const rows = Array.from({ length: count }, (_, i) => handRow(records[i % records.length]!, id, i));
    database.insertHandsBatch(rows);
    database.connection.transact(() => {
      for (const hand of database.getHandsLightweight(id)) {
        // Indexes 0, 10, 20 and so on pass. Counted from 0, the long session gets 2,000 analyses
        // of 50,000 characters, about 100 million in all, and the session of one hand gets one.
        if (hand.index_in_session! % 10 === 0) analyze(hand.id);
      }
    });
    return id;
  });
  // Closed before the app starts on the same file.
  database.close();
  return ids;

  function analyze(hand_id: number) {
    database.insertAnalysis({
      hand_id,
      headline: 'The fold on the river cost 3bb',
      tldr: null,
      hand_score: 40,
      snapshots: JSON.stringify([{ solver: 'x'.repeat(ANALYSIS_LENGTH) }]),
      mistakes: JSON.stringify([{ street: 'RIVER', playedActionId: 'F', bestActionId: 'C', evLoss: 3, severity: 40 }]),
      decision_point_indices: null,
      player_range_refs: null,
      generated_at: null,
      study: JSON.stringify({ pipeline: 'study-v3', studySummary: { score: 40 }, inaccuracies: [] }),
    });
    database.updateHand(hand_id, { analysis_status: 'complete' });
  }
}
