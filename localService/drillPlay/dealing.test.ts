/*
 * Deals hands by kind from a fresh in-memory database, with the real dealer, boards and solves.
 * The study work runs in this process through a thin wrapper, which notes in `foldShare` how often
 * the solver folds each drawn hand. The hands dealt so far go back into every next call, since the
 * dealer picks flops and the wanted play by them.
 */
import Database from 'better-sqlite3';
import { expect, test } from 'vitest';
import type { DrawnDeal } from '../../drills/drawFromSolve';
import type { DrilledHand } from '../../drills/drilledHand';
import { HAND_FUNCTION_LABELS } from '../../drills/handFunction';
import { dealOfSignature } from '../../drills/planSignature';
import type { StreetNode } from '../../solver/street';
import { findCombo } from '../../study/nodePolicy';
import { openBoards } from '../drills/boards';
import { openArtifact } from '../solving/packedSolve';
import type { SolveQueue } from '../solving/solveQueue';
import { openSolves } from '../solving/solves';
import type { StudyCalls } from '../solving/studyCalls';
import { studyWork } from '../solving/studyWork';
import { updateTables } from '../tables/updateTables';
import { createHandDealer } from './dealing';

const state = new Database(':memory:');
updateTables(state);
const solves = openSolves(state);
/** How often the solver folds the hand that was dealt last. */
let foldShare = 0;
const calls = {
  // A draw that gives null leaves `foldShare` as it was. The dealer stops at the first draw that
  // succeeds, so the share belongs to the hand it returns.
  drawDeal: async (...asked: Parameters<typeof studyWork.drawDeal>) => {
    const drawn = studyWork.drawDeal(...asked);
    if (drawn) foldShare = foldShareOf(openArtifact(asked[0]).viewer.nodes, drawn);
    return drawn;
  },
} as unknown as StudyCalls;
function foldShareOf(nodes: readonly StreetNode[], { codes, hands }: DrawnDeal): number {
  const next = ({ edges, menu }: StreetNode, code: string) => nodes[edges[menu.indexOf(code)]!.child_node_index!]!;
  // Follows the drawn codes from the root to the node where the hand is to be played.
  const node = codes.reduce(next, nodes[0]!);
  // Without an 'F' in the menu the index is -1, which finds no frequency and counts as 0.
  return findCombo(node, hands[node.actor])!.frequencies[node.menu.indexOf('F')] ?? 0;
}
const request = () => {
  // Throws if a board would have to be solved, so the test can pass only on boards that are ready.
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

test('who always folds has every second hand of a plan against it wrong', async () => {
  const wish = dealOfSignature({ axis: 'overfold', handFunction: 'weak_bluff_catcher', context: { street: 'river' } })!;
  const dealt: DrilledHand[] = [];
  for (let i = 0; i < FLOPS; i++) {
    dealt.push((await deal(wish, dealt, 'awaited'))!);
    // At `i` 1 and 3 an odd number of hands came before, and the dealer then tries the play in
    // `does` first on each flop.
    if (i % 2 === 1) expect(foldShare).toBeLessThanOrEqual(0.5);
  }
});
