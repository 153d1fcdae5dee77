import { groupBy } from '../../figures/groupBy';
import { classAt, type NodeCombo, playedAs, type ReadNode } from '../nodes/readNode';
import type { Tier } from '../ranges/regionTable';

const LEAST_REACH = 0.01;
const LEAST_DIFFERENCE = 0.25;
const TIERS: readonly Tier[] = ['strong', 'pair', 'draw', 'air'];

/**
 * Combos to compare the hero's with: the heaviest of each tier, and for each of them the one of the same ranks that plays
 * most differently.
 */
export function pickPartnerCombos(node: ReadNode): NodeCombo[] {
  const { combos, actor } = node;
  const kept = combos.filter(({ reach }) => reach[actor] >= LEAST_REACH);
  const byTier = groupBy(kept, held => classAt(node, held).tier);
  const main = TIERS.flatMap(tier => firstMost(byTier.get(tier) ?? [], ({ reach }) => reach[actor]) ?? []);
  const others = main.flatMap(one => {
    const differenceTo = (other: NodeCombo) =>
      Math.max(
        ...['X', 'B', 'F', 'C', 'RA'].map(letters =>
          Math.abs(playedAs(node, one, letters) - playedAs(node, other, letters)),
        ),
      );
    const twins = kept.filter(other => ranksOf(other) === ranksOf(one) && !main.includes(other));
    const most = firstMost(twins, differenceTo);
    return most && differenceTo(most) >= LEAST_DIFFERENCE ? most : [];
  });
  return [...new Set([...main, ...others])];
}

/** "AK" for both "AhKd" and "KdAh". */
export const ranksOf = ({ cards }: Pick<NodeCombo, 'cards'>) =>
  cards
    .map(card => card[0])
    .sort()
    .join('');

/** The item with the largest figure; if two are equally large, the first one. */
const firstMost = <Item>(items: readonly Item[], figureOf: (item: Item) => number) =>
  items.reduce<Item | null>((most, item) => (most === null || figureOf(item) > figureOf(most) ? item : most), null);
