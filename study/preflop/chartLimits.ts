import { CHART_SETTING } from '../../poker/preflopCharts';
import type { ChartFamily } from './chartReading';

/** What a decision must be like for the charts to know it. What isn't given is as they have it. */
type ChartedDecision = {
  family: ChartFamily;
  /** Dealt in. */
  players?: number;
  /** What can be lost at most, before the hand. */
  stackBb?: number;
  /** What was raised to so far. */
  raisesBb?: readonly number[];
};

const { players: CHART_PLAYERS, stackBb: CHART_BB } = CHART_SETTING;
/** With less, who isn't raised yet goes all-in or folds. Each further raise is a larger part of the stack. */
const MORE_THAN_BB: Record<ChartFamily, number> = { rfi: 20, open: 20, '3bet': 35, '4bet': 60 };
/** The open, the 3-bet and the 4-bet, from the smallest usual ones to the largest. */
const USUAL_RAISES_BB: [from: number, to: number][] = [
  [2, 4],
  [5, 14],
  [14, 30],
];
/** The charts end there. */
const NONE = [0, 0] as const;

/** The one judgement whether the charts know a decision: who reads them asks here. */
export const chartsKnow = (decision: ChartedDecision): boolean => {
  const { family, players = CHART_PLAYERS, stackBb = CHART_BB, raisesBb = [] } = decision;
  // Between two players the button posts the small blind, and both play most of their hands.
  return players > 2 && stackBb > MORE_THAN_BB[family] && areUsualRaises(raisesBb);
};

export const areUsualRaises = (raisesBb: readonly number[]) =>
  raisesBb.every((bb, place) => {
    const [from, to] = USUAL_RAISES_BB[place] ?? NONE;
    return bb >= from && bb <= to;
  });

/** A solve has to begin with some ranges. Up to here the charts' are near enough, and the player is told. */
export const areNearRaises = (raisesBb: readonly number[]) =>
  raisesBb.every((bb, place) => bb <= 2 * (USUAL_RAISES_BB[place] ?? NONE)[1]);

/** So many times the stacks of the charts, or so many times less. */
export const depthFactor = (stackBb: number) => Math.max(stackBb / CHART_BB, CHART_BB / stackBb);
/** From here on what they say is a rough guide. */
export const ROUGH_FROM_FACTOR = 1.7;

/** For the player, where they don't. */
export const OTHER_GAME =
  "The charts don't know this decision. They are for three players or more, for stacks of about 100bb, and for raises of the usual size.";
