/*
 * Checks how a stored answer is judged anew, with a real database in memory and a study that
 * returns a fixed solve. Each case stores a spot and an answer with an old verdict, runs the
 * judge, and reads back what is stored then.
 */
import Database from 'better-sqlite3';
import { expect, test } from 'vitest';
import type { DrillAttempt, DrillSpot } from '../../bridge/service';
import { updateTables } from '../tables/updateTables';
import { openDrillStorage } from './drillStorage';
import { createAnswerJudge } from './judgeAnswer';

/** Its solve says what the answers cost. */
const SOLVED: Partial<DrillSpot> = {
  potBB: 5.5,
  stackBB: 98,
  comboStrategy: {
    topActions: [
      { action: 'check', freq: 77, lossBb: 0 },
      { action: 'bet 18', freq: 23, lossBb: 0 },
      { action: 'all-in', freq: 0, lossBb: 5 },
    ],
  },
};

// The last column holds the solve keys. With ['1'] the study is asked: 98bb is the whole stack, so
// the bet counts as the all-in that loses 5. With [] the judge takes the bare facts, finds no
// solver's choice in them and changes nothing.
test.each<[string, Partial<DrillAttempt>, unknown[], string[]]>([
  ['a dear all-in is wrong', { selectedAction: 'Bet 980', selectedSizeBB: 98 }, ['Not Optimal', 'incorrect', 5], ['1']],
  [
    'a usual bet is in the mix',
    { selectedAction: 'Bet 18', selectedSizeBB: 1.8 },
    ['In the Mix', 'acceptable', 0],
    ['1'],
  ],
  [
    'the old judgement stays where the solve has no answer',
    { selectedAction: 'Check' },
    ['Correct!', 'correct', 1],
    [],
  ],
])('of an answered spot, %s', async (_name, answer, told, solveKeys) => {
  const state = new Database(':memory:');
  updateTables(state);
  state.exec("INSERT INTO users VALUES ('anna', 'Anna', '')");
  const storage = openDrillStorage(state);
  storage.addSpot('anna', { facts: { _id: 'spot', street: 'FLOP' }, solveKeys });
  // The old loss of 1 occurs nowhere in SOLVED, so a renewed answer can't be mistaken for the old
  // one.
  const read = { result: 'correct', resultBanner: 'Correct!', lossBb: 1, concept: '', sessionId: '', createdAt: 1 };
  const { _id } = storage.addAttempt('anna', {
    spotId: 'spot',
    selectedSizeBB: null,
    ...read,
    ...answer,
  } as DrillAttempt);
  const judge = createAnswerJudge({
    storage,
    study: async facts => ({ spot: { ...facts, ...SOLVED }, analysis: null! }),
  });
  // The judge itself writes nothing. It returns the function that stores the verdict, or null in
  // the last case.
  (await judge(_id))?.();
  const { resultBanner, result, lossBb } = storage.attemptAt('spot')!;
  expect([resultBanner, result, lossBb]).toEqual(told);
});
