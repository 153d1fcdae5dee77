import { meanOf } from '../../figures/sums';
import { weightedMean } from './byOpps';

/** What chance alone may bring: on how much a judgement rests, and how far figures lie apart without any reason. */

/** Fewer decisions are judged nowhere, be they all that is known of somebody or a part of it. */
export const LEAST_DECISIONS = 10;

/** Of so many figures even the farthest stays within so many standard errors, with a probability of 95%. */
export function errorsOf(figures = 1): number {
  // Abramowitz and Stegun 26.2.23, exact to three digits.
  const t = Math.sqrt(-2 * Math.log(0.025 / figures));
  const above = 2.515517 + 0.802853 * t + 0.010328 * t ** 2;
  return t - above / (1 + 1.432788 * t + 0.189269 * t ** 2 + 0.001308 * t ** 3);
}

/** How far single decisions differ where a share of them, in percent, does something. */
export const varianceOfShare = (pct: number) => pct * (100 - pct);

/** Whether so many decisions would hardly have brought this percentage if the usual one were true. */
export const isNoChance = (pct: number, usualPct: number, decisions: number) =>
  Math.abs(pct - usualPct) > errorsOf() * Math.sqrt(varianceOfShare(usualPct) / decisions);

/**
 * The parts of a whole with the highest and the lowest percentage, if these lie farther apart than the ends of so many do by chance.
 * Whoever looks at several wholes, and tells of the clearest, says at how many.
 */
export function endsApart<Part extends { opps: number }>(
  parts: readonly Part[],
  pctOf: (part: Part) => number,
  { wholes = 1 } = {},
): [highest: Part, lowest: Part] | null {
  const known = parts.filter(({ opps }) => opps >= LEAST_DECISIONS).sort((a, b) => pctOf(b) - pctOf(a));
  if (known.length < 2) return null;
  const ends: [Part, Part] = [known[0]!, known.at(-1)!];
  const pairs = (known.length * (known.length - 1)) / 2;
  const variance = varianceOfShare(weightedMean(ends, pctOf)) * 2 * meanOf(ends, ({ opps }) => 1 / opps);
  return pctOf(ends[0]) - pctOf(ends[1]) > errorsOf(pairs * wholes) * Math.sqrt(variance) ? ends : null;
}
