import { CHART_SETTING } from '../../poker/preflopCharts';
import { CHART_FAMILIES } from './chartReading';

/** What the charts' knowledge of a decision depends on. What isn't given is as they have it. */
export type ChartedDecision = {
  /** How many raised before. */
  raises: number;
  /** Dealt in. */
  players?: number;
  /** What can be lost at most, before the hand. */
  stackBb?: number;
  /** What was raised to so far. */
  raisesBb?: readonly number[];
  /** No-limit hold'em without a straddle. */
  isUsualGame?: boolean;
  /** Somebody has called since the blinds were posted. */
  isCalled?: boolean;
  /** A third player has raised, or one out of turn. */
  hasOtherRaisers?: boolean;
};

const { players: CHART_PLAYERS, stackBb: CHART_BB } = CHART_SETTING;
/**
 * With less, who isn't raised yet goes all-in or folds, and who is has too little left to hope for a lucky flop. Each further raise is
 * a larger part of the stack.
 */
const MORE_THAN_BB = [20, 20, 50, 60];
/** The largest usual open, 3-bet and 4-bet. Smaller ones only make a call cheaper. The charts end there. */
export const USUAL_RAISES_BB = [4, 14, 30] as const;

const OTHER_GAME =
  "The charts don't know this decision. They are for no-limit hold'em without a straddle, for three players or more, for stacks of about 100bb, and for raises of the usual size.";

/** The one judgement whether the charts know a decision: why they don't, for the player. Null where they do. */
export function whyUncharted(decision: ChartedDecision): string | null {
  const { raises, players = CHART_PLAYERS, stackBb = CHART_BB, raisesBb = [], isUsualGame = true } = decision;
  // Between two players the button posts the small blind, and both play most of their hands. Only his open is known.
  const isTableKnown = players > 2 || raises === 0;
  const isDeep = raises < CHART_FAMILIES.length && stackBb > MORE_THAN_BB[raises]!;
  if (!isUsualGame || !isTableKnown || !isDeep || !areUsualRaises(raisesBb)) return OTHER_GAME;
  if (decision.isCalled) return 'There is no chart for this line: somebody had called before you.';
  return decision.hasOtherRaisers ? 'There is no chart for this line: several players had raised.' : null;
}

export const areUsualRaises = (raisesBb: readonly number[]) =>
  raisesBb.every((bb, place) => bb <= (USUAL_RAISES_BB[place] ?? 0));

/** A solve has to begin with some ranges. Up to here the charts' are near enough, and the player is told. */
export const areNearRaises = (raisesBb: readonly number[]) =>
  raisesBb.every((bb, place) => bb <= 2 * (USUAL_RAISES_BB[place] ?? 0));

/** So many times the stacks of the charts, or so many times less. */
export const depthFactor = (stackBb: number) => Math.max(stackBb / CHART_BB, CHART_BB / stackBb);
/** From here on what they say is a rough guide. */
export const ROUGH_FROM_FACTOR = 1.7;
