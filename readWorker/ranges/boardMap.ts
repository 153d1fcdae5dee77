/*
 * Measures how strong each side's range is at a decision and sets the two side by side. A hand
 * counts by its reach, so one that seldom gets here weighs little. `strengthOf` sums these weights
 * by tier and by percentile and divides them by that side's own total, which makes a wide and a
 * narrow range comparable. `buildBoardMap` does this for both sides and subtracts ip from oop,
 * whoever is to act.
 */
import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import type { SolveSide } from '../../poker/solverNode';
import { classAt, type ReadNode, rangeAt } from '../nodes/readNode';
import { byKey, heaviest, massOf, shareOf, shareOrNull } from '../nodes/sums';
import type { Tier } from './regionTable';

/** How strong both ranges are on a board. */
export type BoardMap = Record<SolveSide, RangeStrength> & {
  /** What the player out of position has more of. */
  strong_advantage: number;
  /**
   * Null as soon as either range has no nut share; a missing strong tier counts as 0 instead.
   */
  nut_advantage: number | null;
};

export type RangeStrength = {
  total_reach: number;
  tiers: Partial<Record<Tier, { share: number; refs: string[] }>>;
  pct_profile: PercentileProfile;
};

/** Percentiles are places among all hands of the board, from 0 to 1. Null for an empty range. */
export type PercentileProfile = {
  median_pct: number | null;
  /** The parts of the range from 0.9 and from 0.97 up. */
  top10_share: number | null;
  nut_share: number | null;
};

const [TOP_PCT, NUT_PCT] = [0.9, 0.97];

export function buildBoardMap(node: ReadNode): BoardMap {
  const [oop, ip] = [strengthOf(node, 'oop'), strengthOf(node, 'ip')];
  const [oopNuts, ipNuts] = [oop.pct_profile.nut_share, ip.pct_profile.nut_share];
  return {
    oop,
    ip,
    strong_advantage: roundTo((oop.tiers.strong?.share ?? 0) - (ip.tiers.strong?.share ?? 0), 4),
    nut_advantage: oopNuts === null || ipNuts === null ? null : roundTo(oopNuts - ipNuts, 4),
  };
}

function strengthOf(node: ReadNode, side: SolveSide): RangeStrength {
  const range = rangeAt(node, side).map(held => {
    const { tier, pct } = classAt(node, held);
    return { combo: held.combo, weight: held.reach[side], tier, pct: roundTo(pct, 3) };
  });
  const total = massOf(range);
  const tiers = [...groupBy(range, ({ tier }) => tier)].sort(byKey).map(([tier, combos]) => {
    return [tier, { share: shareOf(massOf(combos), total), refs: heaviest(combos, 3) }];
  });
  // The percentiles were rounded to three places before, so a hand at 0.8996 stands at 0.9 and
  // counts as top.
  const shareFrom = (least: number) => shareOrNull(massOf(range.filter(({ pct }) => pct >= least)), total);
  return {
    total_reach: roundTo(total, 3),
    tiers: Object.fromEntries(tiers),
    pct_profile: {
      median_pct: medianPct(range, total),
      top10_share: shareFrom(TOP_PCT),
      nut_share: shareFrom(NUT_PCT),
    },
  };
}

/**
 * The median by weight, not by number of hands. Weights 1, 1 and 2 at 0.2, 0.5 and 0.9 make a
 * total of 4; half of it is reached at the second hand, so the answer is 0.5.
 */
function medianPct(range: readonly { weight: number; pct: number }[], total: number): number | null {
  let passed = 0;
  const median = range
    .toSorted((a, b) => a.pct - b.pct)
    .find(({ weight }) => {
      passed += weight;
      return passed >= total / 2;
    });
  return median?.pct ?? null;
}
