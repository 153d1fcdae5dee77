/*
 * Checks how the size of the next slice is chosen, and that the queue works through all hands it
 * gets. The queue runs on a database in memory with the real analytics service, and only `emit` is
 * a mock. One hand is broken on purpose and half of the hands arrive during the run.
 */
import { expect, test, vi } from 'vitest';
import { processHands } from '../../handHistory/processHands';
import { generateSession } from '../../testing/hands/sessions';
import { createVovService } from '../analytics/vovService';
import { createDatabaseService } from '../database/databaseService';
import { handRow } from '../database/handRow';
import { createClassificationQueue } from './classificationQueue';
import { nextStepSize } from './pacing';

vi.spyOn(console, 'info').mockReturnValue();

// The expected sizes lie halfway between the last slice and the one that would have filled the
// budget. 40 hands in 100 ms would be 20 in 50 ms, and halfway is 30. The last two cases end at
// the limits, 1000 and 10.
test.each([
  ['too long for a busy player', 40, 100, 50, 30],
  ['far below the budget', 40, 10, 200, 420],
  ['no larger than the largest', 1000, 1, 200, 1000],
  ['no smaller than the smallest', 10, 500, 50, 10],
])('the next slice is %s', (_name, hands, elapsedMs, budgetMs, expected) => {
  expect(nextStepSize(hands, { hands, elapsedMs, budgetMs })).toBe(expected);
});

test('new hands are classified, those too that come meanwhile', async () => {
  const database = createDatabaseService(':memory:');
  database.initialize();
  database.getDb().exec(`
    INSERT INTO sessions (local_id, filename, room, stakes, currency)
    VALUES ('a', 'a', 'pokerstars', '0.05/0.1', '$'), ('b', 'b', 'pokerstars', '0.05/0.1', '$')
  `);
  const records = processHands(generateSession({ seed: 1, hands: 60 }).text);
  // The same 60 hands go into both sessions, so the hand id alone doesn't tell the 120 rows apart.
  for (const id of [1, 2]) {
    database.insertHandsBatch(records.map((record, index) => handRow(record, id, index)));
  }
  // Cut-off JSON makes one stored hand unreadable. It must not stop the others.
  database.updateHand(7, { raw_data: '{' });

  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  const emit = vi.fn();
  const vov = createVovService(database.connection);
  const queue = createClassificationQueue(database, vov, { emit, isInteractive: () => false });
  const handsOf = (sessionId: number) => records.map(({ header }) => ({ handId: header.handid, sessionId }));
  queue.enqueueVovClassification(handsOf(1));
  // Taken before the spy replaces it, or the mock below would call itself.
  const { classifyStoredHands } = vov;
  vi.spyOn(vov, 'classifyStoredHands').mockImplementationOnce(hands => {
    // Runs inside the first slice, so the second session arrives while the queue is at work.
    queue.enqueueVovClassification(handsOf(2));
    classifyStoredHands(hands);
  });
  await vi.waitFor(
    () => expect(emit).toHaveBeenLastCalledWith('classification-progress', expect.objectContaining({ active: false })),
    5000,
  );

  expect(emit).toHaveBeenCalledWith('classification-progress', { processed: 0, total: 60, active: true });
  // The late hands are added to the running total, 60 and 60. The broken hand counts as processed
  // too.
  expect(emit).toHaveBeenLastCalledWith('classification-progress', { processed: 120, total: 120, active: false });
  // Once the run is over the counts start from zero again.
  expect(queue.getClassificationProgress()).toEqual({ processed: 0, total: 0, active: false });
  // 120 rows less the broken one.
  expect(vov.countClassifiedHands()).toBe(119);
  expect(vov.countClassificationFailures()).toBe(1);
  expect(warn).toHaveBeenCalledOnce();
});
