/*
 * Checks on a small solve that a hand's place also counts the hands that share one of its cards,
 * while its share in the decision maths does not.
 */
import { expect, test } from 'vitest';
import { graphArtifactOf } from '../../interface/solves/solveGraph';
import { smallSolve } from '../../testing/smallSolve';
import { buildSolveForest } from '../nodes/solveForest';
import { buildDecisionMath } from './decisionMath';
import { handFigures } from './handFigures';
import { heroEquityAt } from './heroEquity';

test('a hand has its place among all that could be held instead, also with one of its cards', () => {
  const solve = smallSolve();
  const [root] = solve.viewer.nodes;
  // This hand holds the hero's ace of hearts, so the two can't be held at once.
  root!.range_oop!.push({ combo: 'AhTc', reach: 1 });
  root!.combos.ATo = [{ combo: 'AhTc', frequencies: [0.5, 0.5], input_weight: 1 }];
  const street = graphArtifactOf(solve, 'flop');
  const forest = buildSolveForest({ artifacts: { street } }, street)!;
  const node = forest.nodeAt('root')!;
  const hero = node.byCombo.get('Ah9h')!;
  const equity = heroEquityAt(node, hero);
  // King-high is worse, half a set and a pair of tens are better.
  expect(handFigures(forest, node, hero, equity).place).toBeCloseTo(0.4);
  // Without AhTc, 1 is worse and 0.5 better: 1 / 1.5. With it, the place above is 1 / 2.5.
  expect(buildDecisionMath(forest, node, hero, equity).own_range_ahead_share).toBeCloseTo(0.667, 3);
});
