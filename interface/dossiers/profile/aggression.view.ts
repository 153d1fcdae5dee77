import type { StreetRead } from '../../../insights/opponents/dossierInsights';
import type { StreetAggression } from '../../../insights/opponents/opponentRows';

const LEAST_SCALE = 4;
const VERY_AGGRESSIVE = 3;

/** Where a street stands on the scale, whose ends the most aggressive one decides. Null without a factor or others to compare with. */
export function aggressionPlace(street: StreetAggression, all: StreetAggression[], reads: StreetRead[]) {
  const { aggressionFactor: factor } = street;
  const read = reads.find(read => read.street === street.street);
  if (factor === null || !read) return null;
  const scale = Math.max(LEAST_SCALE, ...all.map(other => other.aggressionFactor ?? 0));
  const leftPct = 50 + ((factor - read.usualFactor) / (2 * scale)) * 100;
  const { side } = read;
  const words = { high: factor >= VERY_AGGRESSIVE ? 'Very Aggro' : 'Aggro', normal: 'Neutral', low: 'Passive' };
  return { leftPct: Math.min(100, Math.max(0, leftPct)), side, word: side && words[side] };
}
