/*
 * Works out the figures for one decision: pot and stacks in chips and big blinds, the price of a
 * bet that is faced, and the hero's equity against the villain's range as a whole, by tier and by
 * hand class. `buildDecisionMath` marks which villain combos are possible beside the hero's cards,
 * and `bucketOf` sums both kinds, so that it can also tell how much of a class those cards remove.
 * `aheadShare` and `defenceOf` turn to the hero's own range. `future_pressure` is not filled in
 * here.
 */
import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { SolveSide } from '../../poker/solverNode';
import { facedBetAt } from '../nodes/facedBet';
import { strategicBucketKey } from '../nodes/handClassKeys';
import { classAt, holdsAny, type NodeCombo, playedAs, type ReadNode, rangeAt } from '../nodes/readNode';
import type { SolveForest } from '../nodes/solveForest';
import { byKey, heaviest, massOf, shareOf, shareOrNull, type Weighted } from '../nodes/sums';
import type { Tier } from '../ranges/regionTable';
import type { FuturePressure } from './futurePressure';
import type { HeroEquity } from './heroEquity';

/** The price of a decision, and what the hero's hand is worth there. Ratios are fractions. */
export type DecisionMath = {
  bb_size_chips: number;
  pot_chips: number;
  pot_bb: number;
  effective_stack_bb: number | null;
  spr: number | null;
  /** The code of the bet or raise that he faces. What follows is null where he faces none. */
  facing_bet: string | null;
  to_call_chips: number | null;
  to_call_bb: number | null;
  pot_includes_bet: boolean | null;
  required_equity: number | null;
  equity_vs_live_range: number | null;
  equity_by_tier: Partial<Record<Tier, number | null>>;
  /** By hand class, and by the broader keys that have words. The largest part of the range comes first. */
  matchup_by_bucket: Record<string, MatchupBucket>;
  matchup_by_strategic_bucket: Record<string, MatchupBucket>;
  /** The part of his own range that his hand beats now. */
  own_range_ahead_share: number | null;
  mdf: number | null;
  actual_defense_frequency: number | null;
  defense_by_bucket: Record<string, { share: number; continue_freq: number }> | null;
  /**
   * Counts combos whatever their reach, unlike the shares, which are weighted.
   */
  n_live_villain_combos: number;
  note: string;
  /** Only where the next cards have been solved. */
  future_pressure?: FuturePressure;
};

export type MatchupBucket = {
  share: number;
  hero_equity_vs: number;
  currently_ahead: number;
  /**
   * The part of this class, by weight, that can't be there because it shares a card with the hero.
   * A full mass of 2 with 1.5 live gives 0.25.
   */
  removed_share: number;
  /**
   * Equity times the class's share of the live range, so the classes add up to the equity against
   * all of it. Masses 3 and 1 with equities 0.6 and 0.2 give 0.45 + 0.05 = 0.5.
   */
  equity_contribution: number;
  refs: string[];
};

const NOTE =
  "equity = exact runout enumeration vs live reach-weighted range, ties 0.5; own_range_ahead_share = rank-now within own live range, not equity; mdf = bettor break-even defense freq (pot before bet / (pot+bet)); actual_defense_frequency = hero's own range continue rate, not the same quantity";
const LEAST_DEFENCE_SHARE = 0.02;

export function buildDecisionMath(
  forest: SolveForest,
  node: ReadNode,
  hero: NodeCombo,
  equity: HeroEquity,
): DecisionMath {
  const { pot, stacks, actor, villain, bbSizeChips } = node;
  const toBb = (chips: number) => roundTo(chips / bbSizeChips, 2);
  const bet = facedBetAt(forest, node);
  // A stack of 0 counts as unlimited, so the other one decides: 0 and 40 give 40. With both at 0
  // the result is infinite, and `effective_stack_bb` and `spr` become null.
  const stack = Math.min(stacks.oop || Number.POSITIVE_INFINITY, stacks.ip || Number.POSITIVE_INFINITY);
  // Combos that clash with the hero's cards are marked and not removed, since `removed_share`
  // needs their weight. `isBeaten` is strict, so a tie doesn't count as ahead.
  const hands = rangeAt(node, villain).map(held => {
    const comboClass = classAt(node, held);
    return {
      combo: held.combo,
      weight: held.reach[villain],
      isLive: !holdsAny(held.cards, hero.cards),
      isBeaten: hero.strength > held.strength,
      tier: comboClass.tier,
      desc: comboClass.desc,
      key: strategicBucketKey(comboClass),
    };
  });
  const live = hands.filter(({ isLive }) => isLive);
  const byTier = [...groupBy(live, ({ tier }) => tier)].sort(byKey);
  // Sorting by key first makes classes of equal mass come out in key order, because the second
  // sort is stable. `some` still has the blocked combos, while `mass` is that of the live ones.
  const bucketsBy = (keyOf: (hand: VillainHand) => string, refs: number) =>
    [...groupBy(hands, keyOf)]
      .sort(byKey)
      .map(([key, some]) => ({ key, mass: massOf(some.filter(({ isLive }) => isLive)), some }))
      .sort((a, b) => b.mass - a.mass)
      .map(({ key, mass, some }) => ({ key, mass, bucket: bucketOf(some, massOf(live), equity, refs) }));
  // Both tables come from `bucketsBy`, but the one by `desc` leaves out classes without live mass,
  // while the strategic one keeps them, with an equity of 0 where no live combo is left.
  return {
    bb_size_chips: bbSizeChips,
    pot_chips: pot,
    pot_bb: toBb(pot),
    effective_stack_bb: Number.isFinite(stack) ? toBb(stack) : null,
    spr: Number.isFinite(stack) && pot > 0 ? roundTo(stack / pot, 2) : null,
    facing_bet: bet?.label ?? null,
    to_call_chips: bet?.toCall ?? null,
    to_call_bb: bet && toBb(bet.toCall),
    pot_includes_bet: bet?.isInPot ?? null,
    required_equity: bet && roundTo(bet.requiredEquity, 4),
    equity_vs_live_range: equity.whole && roundTo(equity.whole.equity, 4),
    equity_by_tier: Object.fromEntries(byTier.map(([tier, some]) => [tier, roundTo(equityAgainst(some, equity), 4)])),
    matchup_by_bucket: Object.fromEntries(
      bucketsBy(({ desc }) => desc, 2).flatMap(({ key, mass, bucket }) => (mass > 0 ? [[key, bucket]] : [])),
    ),
    matchup_by_strategic_bucket: Object.fromEntries(
      bucketsBy(({ key }) => key, 3).map(({ key, bucket }) => [key, bucket]),
    ),
    own_range_ahead_share: aheadShare(node, hero, ({ cards }) => !holdsAny(cards, hero.cards)),
    mdf: bet && roundTo(bet.mdf, 4),
    ...(bet ? defenceOf(node, actor) : { actual_defense_frequency: null, defense_by_bucket: null }),
    n_live_villain_combos: live.length,
    note: NOTE,
  };
}

type VillainHand = Weighted & { isLive: boolean; isBeaten: boolean; tier: Tier; desc: string; key: string };

/**
 * The mean of the hero's equity against each combo, weighted by reach. The list must have some
 * weight, as nothing here guards the division; `bucketOf` checks for an empty one first.
 */
const equityAgainst = (hands: readonly Weighted[], { against }: HeroEquity) =>
  sumOf(hands, ({ combo, weight }) => weight * against(combo)) / massOf(hands);

function bucketOf(hands: readonly VillainHand[], liveTotal: number, equity: HeroEquity, refs: number): MatchupBucket {
  const live = hands.filter(({ isLive }) => isLive);
  const [mass, fullMass] = [massOf(live), massOf(hands)];
  const equityVs = live.length > 0 ? equityAgainst(live, equity) : 0;
  return {
    share: shareOf(mass, liveTotal),
    hero_equity_vs: roundTo(equityVs, 4),
    currently_ahead: shareOf(massOf(live.filter(({ isBeaten }) => isBeaten)), mass),
    removed_share: shareOf(fullMass - mass, fullMass),
    equity_contribution: shareOf(equityVs * mass, liveTotal),
    refs: heaviest(live, refs),
  };
}

/** How much of the hero's own range is weaker than his hand, of what counts there. */
export function aheadShare(node: ReadNode, hero: NodeCombo, counts: (other: NodeCombo) => boolean): number | null {
  // The caller's `counts` decides which combos belong to the comparison. Ties stay in the lower
  // sum but not in the upper: of five equally weighted combos with two weaker and one tied, the
  // share is 0.4.
  const others = rangeAt(node, node.actor).filter(counts);
  const reachOf = ({ reach }: NodeCombo) => reach[node.actor];
  return shareOrNull(
    sumOf(
      others.filter(({ strength }) => hero.strength > strength),
      reachOf,
    ),
    sumOf(others, reachOf),
  );
}

/** How much of the hero's range goes on against the bet. */
function defenceOf(node: ReadNode, actor: SolveSide) {
  const range = rangeAt(node, actor).map(held => ({
    weight: held.reach[actor],
    continuing: held.reach[actor] * playedAs(node, held, 'CRA'),
    desc: classAt(node, held).desc as string,
  }));
  const total = massOf(range);
  // Classes under 2% of the range are left out of the table but still count in
  // `actual_defense_frequency`, which is summed from `range` itself. In a range of mass 50 a class
  // needs at least 1.
  const buckets = [...groupBy(range, ({ desc }) => desc)]
    .sort(byKey)
    .map(([desc, hands]) => ({ desc, mass: massOf(hands), continuing: sumOf(hands, ({ continuing }) => continuing) }))
    .filter(({ mass }) => mass >= LEAST_DEFENCE_SHARE * total)
    .sort((a, b) => b.mass - a.mass)
    .map(({ desc, mass, continuing }) => {
      // `share` is relative to the whole range, `continue_freq` to the class alone. A class of
      // mass 4 in a range of 20, of which 3 goes on, gives 0.2 and 0.75.
      return [desc, { share: shareOf(mass, total), continue_freq: shareOf(continuing, mass) }] as const;
    });
  return {
    actual_defense_frequency: shareOrNull(
      sumOf(range, ({ continuing }) => continuing),
      total,
    ),
    defense_by_bucket: Object.fromEntries(buckets),
  };
}
