import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { RANGE_BUCKETS, type RangeBucket, rangeBucketOf } from '../../poker/rangeBuckets';
import type { StepFacts } from '../../readWorker/steps/evidenceStep';

/** Hands of one class in his range, and what the player's hand wins against them. */
export type RangeFamily = { family: string; share: number; eq: number; refs: string[] };

/** What a part of his range is to the player's hand. */
export type RangeRole = {
  role: RangeBucket;
  share: number;
  /** What the player's hand wins against it. Null for the rest, which nobody has looked at. */
  eq: number | null;
  /** The largest first. */
  families: RangeFamily[];
  /** Some of its hands. */
  combos: string[];
};

/** Against whom the hand wins less, he has it beat. */
export const BEATS_EQUITY_CUTOFF = 0.45;
const LEAST_REST = 0.02;
const MOST_COMBOS = 4;

/** In the order of the buckets. The figures decide who is ahead, not the name of a class. */
export function rangeRoles(range: StepFacts['RANGE'] | undefined): RangeRole[] {
  if (!range) return [];
  const families = Object.entries(range.shown).map(([family, found]) => ({ family, ...found }));
  const byRole = groupBy(families, roleOf);
  return RANGE_BUCKETS.flatMap(({ key: role }): RangeRole[] => {
    if (role === 'rest') {
      const share = range.other_share;
      return share > LEAST_REST ? [{ role, share, eq: null, families: [], combos: [] }] : [];
    }
    const own = (byRole.get(role) ?? []).toSorted((a, b) => b.share - a.share);
    const share = sumOf(own, family => family.share);
    if (share === 0) return [];
    const eq = sumOf(own, family => family.share * family.eq) / share;
    const combos = [...new Set(own.flatMap(({ refs }) => refs))].slice(0, MOST_COMBOS);
    return [{ role, share, eq, families: own, combos }];
  });
}

function roleOf({ family, eq }: RangeFamily): RangeBucket {
  if (eq < BEATS_EQUITY_CUTOFF) return 'beats';
  const named = rangeBucketOf(family);
  return named === 'beats' ? 'pairs' : named; // a strong hand that the player's is ahead of pays him like a pair
}
