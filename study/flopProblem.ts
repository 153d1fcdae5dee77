import type { SolveSide } from '../poker/solverNode';
import { handClassOfCombo, liveCombosOfClass } from '../poker/startingHands';
import { orderedCombo } from '../solver/hands';
import { type BetSizes, BIG_BLIND_CHIPS, type StreetBetSizes, type StreetProblem } from '../solver/street';
import { canonicalProblem, type SuitMap } from '../solver/suits';
import type { FlopSpot } from './flopSpot';
import { type Assumption, assumption } from './seatCharts';

/** What is to be solved for a flop, in suits that all flops of its kind share. */
export type FlopProblem = { problem: StreetProblem; suitMap: SuitMap; assumptions: Assumption[] };

const bothSides = (sizes: StreetBetSizes) => ({ oop: sizes, ip: sizes });
/** Without the overbet, whoever wants to bet much on a late street has only his whole stack for it. */
export const BET_SIZES: BetSizes = {
  flop: bothSides({ bets: [33, 50, 75], raises: [3] }),
  turn: bothSides({ bets: [33, 50, 75, 150], raises: [2.5] }),
  river: bothSides({ bets: [33, 50, 75, 150], raises: [2.5] }),
};
/** The solve of a flop plays one middling bet later, so it is asked for without overbets: flops solved before there were any stay good. */
const WITHOUT_OVERBETS = bothSides({ bets: [33, 50, 75], raises: [2.5] });
const FLOP_BET_SIZES: BetSizes = { flop: BET_SIZES.flop, turn: WITHOUT_OVERBETS, river: WITHOUT_OVERBETS };

/** Enough for the solver to answer for a hand, and too little to change anything for the others. */
const TINY_WEIGHT = 0.001;

export function flopProblemOf(spot: FlopSpot): FlopProblem {
  const { board, players, heroSide, heroCards, potBb, stackBb, profile } = spot;
  const heroClass = handClassOfCombo(heroCards.join(''));
  const isOffChart = !players[heroSide].range[heroClass];
  const rangeOf = (side: SolveSide) => {
    const { range } = players[side];
    const weights = side === heroSide && isOffChart ? { ...range, [heroClass]: TINY_WEIGHT } : range;
    return Object.entries(weights).flatMap(([handClass, weight]) =>
      liveCombosOfClass(handClass, board).map((combo): [string, number] => [orderedCombo(combo), weight]),
    );
  };
  const problem: StreetProblem = {
    board,
    positions: { oop: players.oop.seat, ip: players.ip.seat },
    profile,
    potChips: Math.round(potBb * BIG_BLIND_CHIPS),
    stackChips: Math.round(stackBb * BIG_BLIND_CHIPS),
    ranges: { oop: rangeOf('oop'), ip: rangeOf('ip') },
    betSizes: FLOP_BET_SIZES,
  };
  const missing = `The chart doesn't play ${heroClass}, so it was added to your range with a tiny weight.`;
  return {
    ...canonicalProblem(problem),
    assumptions: isOffChart ? [assumption('HERO_COMBO_INJECTED', missing)] : [],
  };
}
