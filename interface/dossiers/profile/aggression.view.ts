import { type PoolHabits, sideOfStreet, usualOnStreet } from '../../../insights/opponents/commonHabits';
import type { StreetAggression } from '../../../insights/opponents/opponentRows';
import type { Population } from '../../../insights/opponents/population';

const LEAST_SCALE = 4;
const VERY_AGGRESSIVE = 3;

/** Where a street stands on the scale, whose ends the most aggressive one decides. Null without a factor or a pool. */
export function aggressionPlace(
  street: StreetAggression,
  all: StreetAggression[],
  ...others: [Population, PoolHabits | null]
) {
  const { aggressionFactor: factor } = street;
  const usual = usualOnStreet(street.street, ...others);
  if (factor === null || !usual) return null;
  const scale = Math.max(LEAST_SCALE, ...all.map(other => other.aggressionFactor ?? 0));
  const leftPct = 50 + ((factor - usual.avg) / (2 * scale)) * 100;
  const side = sideOfStreet(street, ...others);
  const words = { high: factor >= VERY_AGGRESSIVE ? 'Very Aggro' : 'Aggro', normal: 'Neutral', low: 'Passive' };
  return { leftPct: Math.min(100, Math.max(0, leftPct)), side, word: side && words[side] };
}
