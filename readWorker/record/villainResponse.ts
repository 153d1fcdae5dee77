/*
 * Groups one side's range at a node by hand class and reports what each group does. The hands that
 * share a card with the hero are set apart early: live hands carry the shares, frequencies and
 * equities, while blocked ones count towards the removed figures. Classes too small to name are
 * pooled, and the groups come out with the largest live weight first, an order that the steps
 * built on them rely on.
 */
import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { SolveSide } from '../../poker/solverNode';
import { classAt, holdsAny, type NodeCombo, playedAs, type ReadNode, rangeAt, strengthOn } from '../nodes/readNode';
import { byKey, heaviest, massOf, shareOf } from '../nodes/sums';
/** What the villain does at a node, by hand class. */
export type VillainResponse = {
  /** The largest first. Small classes are together in "_other". */
  by_bucket: Record<string, ResponseBucket>;
  /** By the letter of the action. */
  aggregate: Record<string, number>;
};

export type ResponseBucket = {
  /**
   * Part of the live range, after the hero's cards are taken out.
   */
  share: number;
  actions: Record<string, number>;
  /**
   * Ties count as half.
   */
  currently_ahead: number;
  /**
   * Blocked weight over live plus blocked weight: 6 live and 2 blocked give 0.25.
   */
  removed_share: number;
  refs: string[];
  removed_refs?: string[];
  hero_equity_vs?: number;
};

/** Smaller classes are told together. */
const LEAST_SHARE = 0.02;
/**
 * branchSteps.ts filters this key out by its literal text, so the two have to change together.
 */
const OTHERS = '_other';

/** `side` acts at the node, and the hero's cards are out of its hands. With `equityOf` each class tells what he wins from it. */
export function villainResponseAt(
  node: ReadNode,
  side: SolveSide,
  hero: Pick<NodeCombo, 'cards'>,
  equityOf: ((villain: NodeCombo) => number) | null,
): VillainResponse | null {
  const { menu, board } = node;
  const heroStrength = strengthOn(board, hero.cards);
  const hands = rangeAt(node, side).map(held => ({
    held,
    combo: held.combo,
    weight: held.reach[side],
    isLive: !holdsAny(held.cards, hero.cards),
    desc: classAt(node, held).desc as string,
  }));
  const live = hands.filter(({ isLive }) => isLive);
  const total = massOf(live);
  // Guards the divisions by total and by a group's mass further down.
  if (total === 0) return null;

  // Needs a group with live weight, because meanOf divides by it. Both kinds of group built below
  // meet this.
  const bucketOf = (some: typeof hands, isNamed: boolean): ResponseBucket => {
    const own = some.filter(({ isLive }) => isLive);
    const removed = some.filter(({ isLive }) => !isLive);
    const [mass, removedMass] = [massOf(own), massOf(removed)];
    const meanOf = (figureOf: (held: NodeCombo) => number) =>
      sumOf(own, ({ held, weight }) => weight * figureOf(held)) / mass;
    // The position in the menu is also the position in a hand's freqs, so neither may be reordered
    // alone.
    const actions = menu.map(
      ({ label }, i) =>
        [
          label,
          roundTo(
            meanOf(({ freqs }) => freqs[i]!),
            3,
          ),
        ] as const,
    );
    // Stays 0 without equityOf, and hero_equity_vs is written just for values above 0. Readers
    // must expect the field to be absent.
    const equity = equityOf ? meanOf(equityOf) : 0;
    return {
      share: shareOf(mass, total),
      actions: Object.fromEntries(actions.filter(([, freq]) => freq >= 0.005).sort(byKey)),
      currently_ahead: roundTo(
        meanOf(({ strength }) => (heroStrength > strength ? 1 : heroStrength === strength ? 0.5 : 0)),
        4,
      ),
      removed_share: shareOf(removedMass, mass + removedMass),
      refs: isNamed ? heaviest(own, 2) : [],
      ...(isNamed && removed.length > 0 && { removed_refs: heaviest(removed, 2) }),
      ...(equity > 0 && { hero_equity_vs: roundTo(equity, 4) }),
    };
  };

  const classes = [...groupBy(hands, ({ desc }) => desc)].sort(byKey);
  const liveMass = (some: typeof hands) => massOf(some.filter(({ isLive }) => isLive));
  // Measured on live weight, so a class that the hero blocks completely goes to the small ones.
  const isNamed = ([, some]: [string, typeof hands]) => liveMass(some) >= LEAST_SHARE * total;
  const small = classes.filter(one => !isNamed(one)).flatMap(([, some]) => some);
  // The pooled group still brings its blocked hands along for removed_share, but it is dropped
  // when none of its hands is live. Equal weights fall back to the order of the keys, which keeps
  // the output stable.
  const buckets = [
    ...classes.filter(isNamed).map(([desc, some]) => [desc, some] as const),
    ...(liveMass(small) > 0 ? [[OTHERS, small] as const] : []),
  ].sort((a, b) => liveMass(b[1]) - liveMass(a[1]) || byKey(a, b));
  const letters = [...'XBFCRA'].map(letter => {
    const played = sumOf(live, ({ held, weight }) => weight * playedAs(node, held, letter));
    return [letter, shareOf(played, total)] as const;
  });
  return {
    by_bucket: Object.fromEntries(buckets.map(([key, some]) => [key, bucketOf(some, key !== OTHERS)])),
    aggregate: Object.fromEntries(letters.filter(([, share]) => share >= 0.001)),
  };
}
