/*
 * Checks that the hero's decisions in memory keep up with the database through inserts, deletions,
 * a second classification and a reset. Two services open the same file: one writes and classifies,
 * the other answers, so a change has to be noticed across connections. After a change the
 * decisions are grouped and set beside an SQL count made on the writing side.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { processHands } from '../../handHistory/processHands';
import { generateSession } from '../../testing/hands/sessions';
import { createDatabaseService } from '../database/databaseService';
import { handRow } from '../database/handRow';
import { groupDecisions } from './decisions';
import { createHeroDecisions } from './heroDecisions';
import { createVovService } from './vovService';

vi.spyOn(console, 'info').mockReturnValue();

test('the hero’s decisions follow every change that another process makes', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'hero-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const writer = createDatabaseService(join(folder, 'library.db'));
  const reader = createDatabaseService(join(folder, 'library.db'));
  for (const database of [writer, reader]) database.initialize();
  const vov = createVovService(writer.connection);
  const { getHeroDecisions } = createHeroDecisions(reader.connection);

  /** Counted by the process that writes. */
  const stored = writer.connection.prepare<[], object>(`
    SELECT spot_type_id AS spotType, taken_action_id AS action, COUNT(*) AS opps, SUM(result_bb_x100) AS resultBbX100
    FROM spot_fact_v1 JOIN hand_fact_v1 USING (hand_id)
    WHERE actor_is_hero = 1 GROUP BY 1, 2 ORDER BY 1, 2
  `);
  // Returns the number of pairs of spot type and action, not of decisions, so the bounds in the
  // test speak of variety.
  async function expectAll() {
    const groups = groupDecisions(await getHeroDecisions(), { by: ['spotType', 'action'] });
    const kept = groups.map(({ spotType, action, opps, resultsBbX100 }) => ({
      spotType,
      action,
      opps,
      resultBbX100: resultsBbX100[action]!,
    }));
    const all = stored.all();
    // Both sides are ordered by spot type and then action, because toEqual minds the order of a
    // list.
    expect(kept.sort((a, b) => a.spotType - b.spotType || a.action - b.action)).toEqual(all);
    return all.length;
  }
  async function play(seed: number, hands: number) {
    const [id, text] = [seed, String(seed)];
    writer.getDb().prepare('INSERT INTO sessions (id, local_id, filename) VALUES (?, ?, ?)').run(id, text, text);
    const records = processHands(generateSession({ seed, hands }).text);
    writer.insertHandsBatch(records.map((hand, index) => handRow(hand, id, index)));
    await vov.classifyAllUnprocessed();
  }

  expect(await expectAll()).toBe(0);
  await play(1, 700);
  expect(await expectAll()).toBeGreaterThan(50);
  await play(2, 1);
  await expectAll();

  writer.deleteSessions([1]); // its decisions are still in their table
  expect(await expectAll()).toBeLessThan(10);
  await writer.finishDeletes(vov.forgetHands);
  await play(3, 40);
  // One hand goes and one comes, so the total alone gives nothing away. The reader notices because
  // it expects the old count plus the new hands.
  writer.deleteHands([710]);
  await play(4, 1); // as many hands as before
  await expectAll();

  // The facts of one hand are deleted here and stored again below. The number of hands stays the
  // same, yet the reader must drop the earlier decisions of this hand instead of counting both.
  const again = vov.getHandsForClassification([720]).map(({ id, raw_data, session_id }) => {
    const hand = { parsed: JSON.parse(raw_data), handDbId: id, sessionId: session_id };
    vov.deleteFactsOfHand(id);
    return hand;
  });
  vov.storeClassifiedBatch(vov.classifyHands(again));
  await expectAll();

  writer.resetDatabase();
  expect(await expectAll()).toBe(0);
  await play(5, 60);
  expect(await expectAll()).toBeGreaterThan(10);
});
