import type { SolveSide } from '../poker/solverNode';
import { handClassOfCombo } from '../poker/startingHands';
import type { StreetNode, StreetProblem, StreetReach } from '../solver/street';
import { type Assumption, assumption } from './preflop/chartRanges';

/** What somebody really holds, in the suits of the solve. */
export type HeroHand = {
  side: SolveSide;
  combo: string;
  /** Nobody gets there with it, so it was put into the range. */
  isAdded?: boolean;
};

/** A hand that comes this much more seldom than others is left out of everybody's plans. */
const SELDOM = 0.05;
/** Enough for the solver to answer for a hand where its player would have none at all. */
const TINY_WEIGHT = 0.001;

/**
 * Who has left the solver's line meets opponents who play as if nobody could hold his hand, and each further decision looks worse
 * than it was. So his class of hands begins the street as often as the others of his range. Null when it is there anyway.
 */
export function withHeroHand(
  problem: StreetProblem,
  { side, combo }: HeroHand,
): { problem: StreetProblem; assumption: Assumption } | null {
  const range = problem.ranges[side];
  const usual = usualOf(range.map(([, weight]) => ({ value: weight, weight })));
  const [, own = 0] = range.find(([held]) => held === combo) ?? [];
  if (own > 0 && own >= SELDOM * usual) return null;

  const handClass = handClassOfCombo(combo);
  const weightOf = (one: string, weight: number) =>
    handClassOfCombo(one) === handClass ? Math.max(weight, usual || TINY_WEIGHT) : weight;
  const ranges = { ...problem.ranges, [side]: range.map(([one, weight]) => [one, weightOf(one, weight)]) };
  return {
    problem: { ...problem, ranges },
    assumption: assumption(
      'HERO_CLASS_KEPT',
      `On the solver's line you would hardly ever have ${handClass} here, so it was put back into your range.`,
    ),
  };
}

/** Whether the others still reckon with a hand, after what its player has done on this street. A line can be rare for all hands. */
export function isExpected(node: StreetNode, { side, combo }: HeroHand): boolean {
  const range: StreetReach[] = node[`range_${side}`];
  const held = range.find(entry => entry.combo === combo);
  const shareOf = ({ reach, root_weight }: StreetReach) => (root_weight > 0 ? reach / root_weight : 0);
  const usual = usualOf(range.map(entry => ({ value: shareOf(entry), weight: entry.reach })));
  return held !== undefined && shareOf(held) >= SELDOM * usual;
}

/** The value of the hand in the middle of a range: a few odd hands don't move it. */
function usualOf(hands: { value: number; weight: number }[]): number {
  let left = hands.reduce((sum, { weight }) => sum + weight, 0) / 2;
  for (const { value, weight } of hands.toSorted((a, b) => b.value - a.value)) {
    left -= weight;
    if (left <= 0) return value;
  }
  return 0;
}
