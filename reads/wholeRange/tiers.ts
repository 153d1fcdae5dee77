import { RANGE_BUCKETS, type RangeBucket } from '../../poker/rangeBuckets';
import type { Tier } from '../../readWorker/ranges/regionTable';

/** The parts of a range by strength, in the order in which they are shown. */
export const RANGE_TIERS: readonly Tier[] = ['strong', 'pair', 'draw', 'air'];

export const TIER_LABELS: Record<Tier, string> = { strong: 'Strong made', pair: 'Pairs', draw: 'Draws', air: 'Air' };
/** What each part is to the other player. */
export const TIER_ROLES = {
  strong: 'beats',
  pair: 'pairs',
  draw: 'draws',
  air: 'air',
} satisfies Record<Tier, RangeBucket>;

/** Behind a claim about a range. */
export const RANGE_TIER_COLORS: Record<Tier, string> = {
  strong: '#C4604E',
  pair: '#A08F63',
  draw: '#5E95A8',
  air: 'rgba(255,255,255,0.55)',
};
/** Behind a tag, which has two shades of its own. */
export const TAG_TIER_COLORS: Record<Tier, string> = {
  ...RANGE_TIER_COLORS,
  draw: '#4C9A8F',
  air: 'rgba(236,238,239,0.5)',
};
/** In bars, as the buckets of a range are drawn everywhere. */
export const RANGE_TIER_FILLS = Object.fromEntries(
  RANGE_TIERS.map(tier => [tier, RANGE_BUCKETS.find(({ key }) => key === TIER_ROLES[tier])!.color]),
) as Record<Tier, string>;
