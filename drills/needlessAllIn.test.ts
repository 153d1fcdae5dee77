/*
 * Checks when a large river all-in is replaced by a bet. One made-up node holds a strong hand and
 * a bluff, and each case changes the one thing that decides whether their all-ins stay.
 */
import { expect, test } from 'vitest';
import type { StreetNode } from '../solver/street';
import { playWithoutNeedlessAllIn } from './needlessAllIn';

const BOARD = 'Ts Th 4d 7c 5h'.split(' ');

/** A pot of 100. Aces and missed hearts both move in three times out of four, and check otherwise. */
const nodeWith = ({ aces = [150, 150, 151], aggregate = [0.3, 0.1, 0.1, 0.5], allIn = 400, board = BOARD }) =>
  ({
    menu: ['X', 'B 50', 'B 150', `A ${allIn}`],
    board,
    pot: 100,
    aggregate,
    combos: {
      AA: [{ combo: 'AcAd', frequencies: [0.25, 0, 0, 0.75], input_weight: 1, action_ev: [100, ...aces] }],
      KQs: [{ combo: 'KhQh', frequencies: [0.25, 0, 0, 0.75], input_weight: 1, action_ev: [0, 0.2, 0, 0] }],
    },
  }) as unknown as StreetNode;

const ALL_IN = [0.25, 0, 0, 0.75];
// At 151 the aces gain 0.75 × 1 and the bluffs lose 0.75 × 0.2, together 0.6. That is below the
// limit of 1% of the pot times the 1.5 moved in, so both bet instead. At 155 the sum is 3.6, and
// both stay all-in.
test.each<[string, Parameters<typeof nodeWith>[0], aces: number[], bluff: number[]]>([
  ['wins hardly more: each hand makes its best bet', { aces: [140, 150, 151] }, [0.25, 0, 0.75, 0], [0.25, 0.75, 0, 0]],
  ['wins the aces more: the bluffs stay with them', { aces: [140, 150, 155] }, ALL_IN, ALL_IN],
  ['is no more than twice the pot', { allIn: 200 }, ALL_IN, ALL_IN],
  ['is made before the river', { board: BOARD.slice(0, 4) }, ALL_IN, ALL_IN],
  ['has no bet beside it that this range makes', { aggregate: [0.3, 0.001, 0.001, 0.698] }, ALL_IN, ALL_IN],
])('an all-in that %s', (_name, changes, aces, bluff) => {
  const node = nodeWith(changes);
  const played = ['AA', 'KQs'].map(handClass => playWithoutNeedlessAllIn(node, node.combos[handClass]![0]!));
  expect(played).toEqual([aces, bluff]);
});
