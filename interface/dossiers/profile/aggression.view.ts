import type { Population } from '../../../insights/opponents/population';
import { type StreetAggression, sideOfStreet } from '../streetAggression';

const LEAST_SCALE = 4;
const VERY_AGGRESSIVE = 3;

/** Where a street stands on the scale, whose ends the most aggressive one decides. Null without a factor. */
export function aggressionPlace(street: StreetAggression, all: StreetAggression[], population: Population) {
  const { aggressionFactor: factor } = street;
  if (factor === null) return null;
  const scale = Math.max(LEAST_SCALE, ...all.map(other => other.aggressionFactor ?? 0));
  const leftPct = 50 + ((factor - population.stats.aggression_factor.avg) / (2 * scale)) * 100;
  const side = sideOfStreet(street, population);
  const word = { high: factor >= VERY_AGGRESSIVE ? 'Very Aggro' : 'Aggro', normal: 'Neutral', low: 'Passive' }[side];
  return { leftPct: Math.min(100, Math.max(0, leftPct)), side, word };
}
