import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';

export type Weighted = { combo: string; weight: number };

export const massOf = (combos: readonly { weight: number }[]) => sumOf(combos, ({ weight }) => weight);

/** The heaviest combos, equal ones by key. */
export const heaviest = (combos: readonly Weighted[], count: number): string[] =>
  combos
    .toSorted((a, b) => b.weight - a.weight || (a.combo < b.combo ? -1 : 1))
    .slice(0, count)
    .map(({ combo }) => combo);

/** A part of something, to four decimals. Nothing has no parts. */
export const shareOf = (part: number, whole: number) => (whole > 0 ? roundTo(part / whole, 4) : 0);
export const shareOrNull = (part: number, whole: number) => (whole > 0 ? roundTo(part / whole, 4) : null);

/** Orders keys such as "top_pair" and "top_pair+gutshot": an underscore comes before a plus sign, digits before letters. */
export function byKey([a]: readonly [string, ...unknown[]], [b]: readonly [string, ...unknown[]]): number {
  const [first, second] = [sortable(a), sortable(b)];
  return first < second ? -1 : first > second ? 1 : 0;
}
const sortable = (key: string) => key.replaceAll('_', ' ').replaceAll('+', '!');
