import type { SolveSide } from '../poker/solverNode';
import { handClassOfCombo, liveCombosOfClass } from '../poker/startingHands';
import { orderedCombo } from '../solver/hands';
import { type BetSizes, BIG_BLIND_CHIPS, type StreetBetSizes, type StreetProblem } from '../solver/street';
import { canonicalProblem, type SuitMap } from '../solver/suits';
import type { FlopSpot } from './flopSpot';
import { type Assumption, assumption } from './preflop/chartRanges';

/** What is to be solved for a flop, in suits that all flops of its kind share. */
export type FlopProblem = { problem: StreetProblem; suitMap: SuitMap; assumptions: Assumption[] };

const bothSides = (sizes: StreetBetSizes) => ({ oop: sizes, ip: sizes });
/** Without the overbet, nobody could bet much on a late street. Against smaller raises it would cost nothing to bet into a strong range. */
const LATE_SIZES = bothSides({ bets: [33, 50, 75, 150], raisePcts: [75] });
export const BET_SIZES: BetSizes = {
  flop: bothSides({ bets: [33, 50, 75], raisePcts: [66] }),
  turn: LATE_SIZES,
  river: LATE_SIZES,
};

/** Who only called before the flop hardly ever leads there, and stabs in fewer sizes: that leaves time for second raises. */
const BETS_OF_CALLER: Record<SolveSide, number[]> = { oop: [33], ip: [33, 75] };
/** With less behind, players raise less of the pot. */
const RERAISED = { raisePcts: [50] };

function flopSizesOf({ profile, raiser }: FlopSpot): BetSizes {
  const { raisePcts } = profile === 'srp' ? BET_SIZES.flop[raiser] : RERAISED;
  const sizesOf = (side: SolveSide): StreetBetSizes => ({
    bets: side === raiser ? BET_SIZES.flop[side].bets : BETS_OF_CALLER[side],
    raisePcts,
  });
  return { ...BET_SIZES, flop: { oop: sizesOf('oop'), ip: sizesOf('ip') } };
}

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
    betSizes: flopSizesOf(spot),
  };
  const missing = `The chart doesn't play ${heroClass}, so it was added to your range with a tiny weight.`;
  return {
    ...canonicalProblem(problem),
    assumptions: isOffChart ? [assumption('HERO_COMBO_INJECTED', missing)] : [],
  };
}
