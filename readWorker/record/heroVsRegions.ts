/*
 * Splits the villain's range at a node by tier and measures the hero's hand against each tier and
 * against the whole. Hands that hold one of the hero's cards stay in at first, so that each tier
 * can show how much those cards remove. Who is ahead is then counted over the live hands alone.
 */
import { groupBy } from '../../figures/groupBy';
import { classAt, holdsAny, type NodeCombo, type ReadNode, rangeAt } from '../nodes/readNode';
import { byKey, heaviest, massOf, shareOf, shareOrNull } from '../nodes/sums';
import type { Tier } from '../ranges/regionTable';

/** The hero's hand against each part of the range that he faces, as the cards lie now. */
export type HeroVsRegions = Partial<Record<Tier, TierStanding>> & { vs_actual_range: RangeStanding };

export type TierStanding = {
  /**
   * Of the whole live range, while `removed_share` is of the tier's own mass before removal.
   */
  share: number;
  removed_share: number;
  currently_ahead: number | null;
  currently_behind: number | null;
  currently_tied: number | null;
  removed_refs?: string[];
};
export type RangeStanding = { ahead: number | null; behind: number | null; tie: number | null };

/**
 * Measured before removal, so a tier stays listed even if the hero's cards take all of it.
 */
const LEAST_MASS = 0.001;

export function heroVsRegions(node: ReadNode, hero: NodeCombo): HeroVsRegions {
  const hands = rangeAt(node, node.villain).map(held => ({
    combo: held.combo,
    weight: held.reach[node.villain],
    tier: classAt(node, held).tier,
    isLive: !holdsAny(held.cards, hero.cards),
    lead: Math.sign(hero.strength - held.strength),
  }));
  const live = hands.filter(({ isLive }) => isLive);
  // Live weights of 1 that the hero beats and 0.5 that beat him give 1 / 1.5 for lead 1.
  const shareWith = (some: typeof hands, lead: number) =>
    shareOrNull(massOf(some.filter(hand => hand.lead === lead)), massOf(some));
  const tiers = [...groupBy(hands, ({ tier }) => tier)].sort(byKey).filter(([, some]) => massOf(some) > LEAST_MASS);
  return {
    ...Object.fromEntries(
      tiers.map(([tier, some]): [Tier, TierStanding] => {
        const own = some.filter(({ isLive }) => isLive);
        const removed = some.filter(({ isLive }) => !isLive);
        return [
          tier,
          {
            share: shareOf(massOf(own), massOf(live)),
            removed_share: shareOf(massOf(removed), massOf(some)),
            currently_ahead: shareWith(own, 1),
            currently_behind: shareWith(own, -1),
            currently_tied: shareWith(own, 0),
            ...(removed.length > 0 && { removed_refs: heaviest(removed, 3) }),
          },
        ];
      }),
    ),
    vs_actual_range: { ahead: shareWith(live, 1), behind: shareWith(live, -1), tie: shareWith(live, 0) },
  };
}
