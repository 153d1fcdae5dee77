import { sumOf } from '../../figures/sums';
import type { PositionSlice, SpotAction } from '../patternsContext';
import { weightedMean } from './byOpps';
import { endsApart } from './chance';
import type { IpOopSplit } from './finding';

/** How often somebody takes an action in a spot, and whether his seat changes that. */

export const actionPct = (actions: SpotAction[], label: string) => findAction(actions, label)?.pct ?? 0;
export const actionCount = (actions: SpotAction[], label: string) => findAction(actions, label)?.count ?? 0;

const findAction = (actions: SpotAction[], label: string) =>
  actions.find(({ actionLabel }) => actionLabel.toUpperCase() === label.toUpperCase());

export type PositionMeasure = 'fold' | 'call' | 'betRaise';
const RATES = { fold: 'foldPct', call: 'callPct', betRaise: 'betRaisePct' } as const;

const LEAST_DIFFERENCE = 15;

/** Nothing unless he acts differently in position. */
export function positionSplitOf(
  slices: PositionSlice[] | undefined,
  measure: PositionMeasure,
): { ipOopSplit?: IpOopSplit } {
  const sides = [true, false].map(isIP => {
    const side = (slices ?? []).filter(slice => slice.isIP === isIP);
    return { opps: sumOf(side, ({ opps }) => opps), rate: weightedMean(side, slice => slice[RATES[measure]]) };
  });
  const [ip, oop] = sides as [(typeof sides)[0], (typeof sides)[0]];
  if (Math.abs(ip.rate - oop.rate) < LEAST_DIFFERENCE || !endsApart(sides, ({ rate }) => rate)) return {};
  return { ipOopSplit: { ipOpps: ip.opps, oopOpps: oop.opps, ipRate: ip.rate, oopRate: oop.rate } };
}
