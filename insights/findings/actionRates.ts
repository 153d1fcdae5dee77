/*
 * Looks up one action in a spot, or compares a rate in position with the same rate out of
 * position. The comparison weights each slice by its opportunities and gives an empty object,
 * ready to be spread, when either side is thin or the rates are close.
 */
import { sumOf } from '../../figures/sums';
import type { PositionSlice, SpotAction } from '../patternsContext';
import { weightedMean } from './byOpps';
import type { IpOopSplit } from './finding';

/** How often somebody takes an action in a spot, and whether his seat changes that. */

export const actionPct = (actions: SpotAction[], label: string) => findAction(actions, label)?.pct ?? 0;
export const actionCount = (actions: SpotAction[], label: string) => findAction(actions, label)?.count ?? 0;

/**
 * Case is ignored, and the first match wins.
 */
const findAction = (actions: SpotAction[], label: string) =>
  actions.find(({ actionLabel }) => actionLabel.toUpperCase() === label.toUpperCase());

export type PositionMeasure = 'fold' | 'call' | 'betRaise';
const RATES = { fold: 'foldPct', call: 'callPct', betRaise: 'betRaisePct' } as const;

const LEAST_ON_A_SIDE = 5;
/**
 * In percentage points: 50 against 64 is no split, 50 against 65 is.
 */
const LEAST_DIFFERENCE = 15;

/** Nothing unless he acts differently in position. */
export function positionSplitOf(
  slices: PositionSlice[] | undefined,
  measure: PositionMeasure,
): { ipOopSplit?: IpOopSplit } {
  const [inside, outside] = [true, false].map(isIP => (slices ?? []).filter(slice => slice.isIP === isIP));
  const [ipOpps, oopOpps] = [sumOf(inside!, ({ opps }) => opps), sumOf(outside!, ({ opps }) => opps)];
  // Also stops an empty side, whose weightedMean of 0 would pass for a real rate.
  if (ipOpps < LEAST_ON_A_SIDE || oopOpps < LEAST_ON_A_SIDE) return {};
  const rate = (slice: PositionSlice) => slice[RATES[measure]];
  const [ipRate, oopRate] = [weightedMean(inside!, rate), weightedMean(outside!, rate)];
  if (Math.abs(ipRate - oopRate) < LEAST_DIFFERENCE) return {};
  return { ipOopSplit: { ipOpps, oopOpps, ipRate, oopRate } };
}
