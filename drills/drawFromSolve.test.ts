/*
 * Checks that drawDecision passes over a rare bet size, whatever chance says.
 */
import { expect, test } from 'vitest';
import type { StreetArtifact } from '../solver/street';
import { smallSolve } from '../testing/smallSolve';
import { drawDecision } from './drawFromSolve';

test('no spot is dealt behind a size that the solver seldom bets', () => {
  const solve = smallSolve();
  const [root, answer] = solve.viewer.nodes;
  // Bets total 0.4, and 15% of that is 0.06: the 0.04 of "B 80" falls short, the 0.36 of "B 18"
  // doesn't.
  Object.assign(root!, { menu: ['X', 'B 18', 'B 80'], aggregate: [0.6, 0.36, 0.04] });
  root!.edges.push({ action: 'B 80', kind: 'decision', child_node_index: answer!.node_index });
  const sizes = [0, 0.5, 0.9, 0.99].map(
    chance => drawDecision(solve as unknown as StreetArtifact, { played: 'B' }, () => chance)!.codes[0],
  );
  expect(new Set(sizes)).toEqual(new Set(['B 18']));
});
