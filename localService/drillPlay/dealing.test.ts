import Database from 'better-sqlite3';
import { expect, test } from 'vitest';
import type { DrilledHand } from '../../drills/drilledHand';
import { HAND_FUNCTION_LABELS } from '../../drills/handFunction';
import { dealOfSignature } from '../../drills/planSignature';
import { openBoards } from '../drills/boards';
import type { SolveQueue } from '../solving/solveQueue';
import { openSolves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import { studyWork } from '../solving/studyWork';
import { updateTables } from '../tables/updateTables';
import { createHandDealer } from './dealing';

const state = new Database(':memory:');
updateTables(state);
const solves = openSolves(state);
const calls = {
  drawDeal: async (...asked: Parameters<typeof studyWork.drawDeal>) => studyWork.drawDeal(...asked),
} as unknown as StudyCalls;
const request = () => {
  throw new Error('The stock has too few such hands');
};
const boards = openBoards({ state, solves, queue: { request } as unknown as SolveQueue, calls });
const deal = createHandDealer({ boards, solves, calls });

const FLOPS = 4;
/** One mistake where there is a bet, and one where there is none: all others lie in the same places. On the flop no kind is rare. */
const BLOCKS = ['turn', 'river'].flatMap(street =>
  ['overfold', 'missed_aggression'].flatMap(axis =>
    Object.keys(HAND_FUNCTION_LABELS).flatMap(handFunction => {
      const wish = dealOfSignature({ axis, handFunction, context: { street } });
      return wish ? { name: `${axis} ${handFunction} ${street}`, wish } : [];
    }),
  ),
);

/** A plan can name any of them, on a computer that has solved nothing yet. */
test.each(BLOCKS)(`the stock has $name on ${FLOPS} flops`, { timeout: 60_000 }, async ({ wish }) => {
  const dealt: DrilledHand[] = [];
  for (let i = 0; i < FLOPS; i++) dealt.push((await deal(wish, dealt, 'awaited'))!);
  expect(new Set(dealt.map(({ boardSig }) => boardSig.slice(0, 6))).size).toBe(FLOPS);
});
