/*
 * Weighs the hero's most played bet against his check by looking at the villain's next decision in
 * both lines. A villain combo found after the bet and after the check becomes one row: its reach,
 * the part that folds, the part that bets or raises when checked to, and the product of the two.
 * The rows are summed over the range and again per tier, and the range shares divide by one total
 * reach. `equity` supplies the combos to start from and the hero's equity against a single one.
 */
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import {
  classAt,
  isAggressive,
  isPlayed,
  mostPlayed,
  type NodeCombo,
  playedAs,
  type ReadNode,
} from '../nodes/readNode';
import { childId, type SolveForest } from '../nodes/solveForest';
import { heaviest, massOf, shareOf, shareOrNull } from '../nodes/sums';
import type { Tier } from '../ranges/regionTable';
import type { HeroEquity } from './heroEquity';

/** The hero's bet against his check: who folds to the one and would have bet after the other. Shares of the villain's range. */
export type BranchContrast = {
  bet_label: string;
  bet_child: string;
  check_child: string;
  folds_to_bet: number;
  stabs_after_check: number;
  fold_and_stab_overlap: number;
  hero_currently_ahead_of_overlap: number | null;
  continues_vs_bet: number;
  hero_equity_vs_continuers: number | null;
  /** The tier with the largest overlap first. */
  by_tier: Partial<Record<Tier, TierContrast>>;
  top_overlap_refs: string[];
  note: string;
};

export type TierContrast = {
  share_of_range: number;
  folds_to_bet: number;
  stabs_after_check: number;
  fold_and_stab: number;
};

const NOTE =
  "per-combo P(fold|bet)*P(stab|check) over matched villain combos, reach-weighted, collision-filtered; shares are of villain's full live range";
/**
 * At or below this a combo counts as not continuing, so its equity isn't asked for and it adds
 * nothing to either side of the mean.
 */
const LEAST_CONTINUING = 1e-6;

/** Null where he has no bet, or the solve doesn't follow both ways. Ask it only where he faces none. */
export function buildBranchContrast(
  forest: SolveForest,
  node: ReadNode,
  hero: NodeCombo,
  equity: HeroEquity,
): BranchContrast | null {
  const { menu, villain } = node;
  const bet = mostPlayed(
    hero.freqs,
    place => place > 0 && isAggressive(menu[place]!) && isPlayed(node, place) && forest.has(childId(node.id, place)),
  );
  const afterBet = bet < 0 ? null : forest.nodeAt(childId(node.id, bet));
  const afterCheck = forest.nodeAt(childId(node.id, 0));
  // A `bet` of -1 leaves `afterBet` null and ends here too, so `menu[bet]!` further down has a
  // real place to read.
  if (afterBet?.actor !== villain || afterCheck?.actor !== villain) return null;

  const hands = equity.live.flatMap(({ combo, strength }) => {
    const [facing, checkedTo] = [afterBet.byCombo.get(combo), afterCheck.byCombo.get(combo)];
    const reach = checkedTo?.reach[villain] ?? 0;
    // A combo that is missing from one line, or has no reach, drops out of `total` as well, so the
    // shares are relative to the combos that both lines know.
    if (!facing || !checkedTo || reach === 0) return [];
    const [folds, stabs] = [playedAs(afterBet, facing, 'F'), playedAs(afterCheck, checkedTo, 'BRA')];
    const continuing = playedAs(afterBet, facing, 'CRA');
    // With reach 0.5, folds 0.4 and stabs 0.5, the row holds 0.2, 0.25 and a `weight` of 0.1;
    // alone in the range it gives shares of 0.4, 0.5 and 0.2. The overlap sits in `weight` because
    // `massOf` and `heaviest` go by that field.
    return {
      combo,
      tier: classAt(afterCheck, checkedTo).tier,
      reach,
      folds: reach * folds,
      stabs: reach * stabs,
      weight: reach * folds * stabs,
      continuing: continuing > LEAST_CONTINUING ? reach * continuing : 0,
      ahead: hero.strength > strength ? 1 : hero.strength === strength ? 0.5 : 0,
    };
  });
  const total = sumOf(hands, ({ reach }) => reach);
  if (total === 0) return null;
  const [overlap, continuing] = [massOf(hands), sumOf(hands, hand => hand.continuing)];
  // Divides by the whole range's reach even for a single tier, so the tiers add up to the range's
  // figures, apart from rounding.
  const sharesOf = (some: typeof hands) => ({
    folds_to_bet: shareOf(
      sumOf(some, ({ folds }) => folds),
      total,
    ),
    stabs_after_check: shareOf(
      sumOf(some, ({ stabs }) => stabs),
      total,
    ),
  });
  return {
    bet_label: menu[bet]!.label,
    bet_child: afterBet.id,
    check_child: afterCheck.id,
    ...sharesOf(hands),
    fold_and_stab_overlap: shareOf(overlap, total),
    hero_currently_ahead_of_overlap: shareOrNull(
      sumOf(hands, ({ weight, ahead }) => weight * ahead),
      overlap,
    ),
    continues_vs_bet: shareOf(continuing, total),
    hero_equity_vs_continuers: shareOrNull(
      sumOf(hands, hand => (hand.continuing > 0 ? hand.continuing * equity.against(hand.combo) : 0)),
      continuing,
    ),
    by_tier: Object.fromEntries(
      [...groupBy(hands, ({ tier }) => tier)]
        .map(([tier, some]) => ({ tier, some, mass: massOf(some) }))
        .sort((a, b) => b.mass - a.mass)
        .map(({ tier, some, mass }) => {
          const share = shareOf(
            sumOf(some, ({ reach }) => reach),
            total,
          );
          return [tier, { share_of_range: share, ...sharesOf(some), fold_and_stab: shareOf(mass, total) }];
        }),
    ),
    top_overlap_refs: heaviest(
      hands.filter(({ weight }) => weight > 0),
      4,
    ),
    note: NOTE,
  };
}
