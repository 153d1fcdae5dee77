/*
 * Looks one or two decisions past a node to tell how the villain answers the hero, and how the
 * hero raises once his check is bet at. Each reader steps to a later node through villainAfter and
 * gives nothing where that step fails. Shares there are weighted by the reach a hand has at the
 * later node, not at the one asked about. The policy passed in has to be in menu order, because a
 * place in one is used as a place in the other.
 */
import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { CompositionGroup } from '../../study/nodePolicy';
import { classAt, isAggressive, mostPlayed, playedAs, type ReadNode, rangeAt } from '../nodes/readNode';
import { childId, type SolveForest } from '../nodes/solveForest';
import { heaviest, massOf, shareOf } from '../nodes/sums';
import type { NodeAction } from './nodeRead';
import { classesOf, mixOf, reachOf, shareThatPlays, TIER_ORDER } from './rangeParts';
import { ANSWERS, type RegionTable, type Response, regionTable, type Tier } from './regionTable';

export type ResponseRead = {
  label: string;
  kind: 'check' | 'bet';
  heroFreq: number;
  villainReachLive: number;
  regions: RegionTable['regions'];
  /**
   * Tiers without a hand in the range have no entry, so a reader can't count on four.
   */
  tierFold: { tier: Tier; arrive: number; foldFrac: number }[];
  categories: (CompositionGroup & { act: Partial<Record<Response, number>> })[];
  /** The combos that mostly answer so. */
  sets: Partial<Record<Response, string[]>>;
};

/** The villain's hands that fold to the main bet and bet themselves after a check. */
export type FoldStabRead = {
  betLabel: string;
  foldsToBet: number;
  stabsAfterCheck: number;
  overlap: number;
  topRefs: string[];
  overlapRefs: string[];
};

/** How the hero raises after his check. */
export type CheckRaiseRead = {
  villainBetLabel: string;
  /**
   * Measured on the hands the hero holds when facing the bet, not on his range before the check.
   */
  share: number;
  categories: { desc: string; tier: Tier; combos: string[]; raiseFreq: number }[];
  byCombo: Record<string, number>;
};

/** The decision after an action, if it is the villain's. */
function villainAfter(forest: SolveForest, { id, villain }: ReadNode, slot: number): ReadNode | null {
  // A slot of -1 stands for an action that the menu lacks and gives null, as does a child where
  // the villain isn't the one to act.
  const child = slot < 0 ? null : forest.nodeAt(childId(id, slot));
  return child?.actor === villain ? child : null;
}

/**
 * Gives -1 where no check is on the menu, which villainAfter turns into null.
 */
const checkOf = ({ menu }: ReadNode) => menu.findIndex(({ letter }) => letter === 'X');

/** What the villain answers to each check, bet and raise. */
export const responsesTo = (forest: SolveForest, node: ReadNode, policy: readonly NodeAction[]): ResponseRead[] =>
  node.menu.flatMap((action, slot) => {
    const { villain } = node;
    const isCheck = action.letter === 'X';
    const child = isCheck || isAggressive(action) ? villainAfter(forest, node, slot) : null;
    if (!child) return [];
    // A raise by the hero is read with the same letters as a bet, so the villain's raise over it
    // is filed under "raise", not "reraise".
    const answers = Object.entries(isCheck ? ANSWERS.toCheck : ANSWERS.toBet) as [Response, string][];
    const range = rangeAt(child, villain);
    const total = reachOf(range, villain);
    // No hero cards are passed, so nothing is removed and the live reach is that of the whole
    // range.
    const { villain_reach_live, regions } = regionTable(child, villain, [], Object.fromEntries(answers));
    return {
      label: action.label,
      kind: isCheck ? 'check' : 'bet',
      heroFreq: policy[slot]!.freq,
      villainReachLive: villain_reach_live,
      regions,
      tierFold: TIER_ORDER.flatMap(tier => {
        const members = range.filter(held => classAt(child, held).tier === tier);
        if (members.length === 0) return [];
        return {
          tier,
          arrive: shareOf(reachOf(members, villain), total),
          foldFrac: shareThatPlays(child, villain, members, 'F'),
        };
      }),
      categories: classesOf(child, range, villain).map(({ members, group }) => ({
        ...group,
        act: Object.fromEntries(
          answers.map(([answer, letters]) => [answer, shareThatPlays(child, villain, members, letters)]),
        ),
      })),
      sets: Object.fromEntries(
        answers.map(([answer, letters]) => [
          answer,
          range.filter(held => playedAs(child, held, letters) >= 0.5).map(({ combo }) => combo),
        ]),
      ),
    };
  });

/**
 * Folding and stabbing are multiplied hand by hand before they are summed. Take two hands of reach
 * 1, one that folds 0.8 and stabs 0.5, one that folds 0 and stabs 1: the range folds 0.4 and stabs
 * 0.75, but the overlap is 0.4 / 2 = 0.2, not 0.4 × 0.75 = 0.3.
 */
export function foldStabOf(forest: SolveForest, node: ReadNode, policy: readonly NodeAction[]): FoldStabRead | null {
  const { menu, villain } = node;
  const freqs = policy.map(({ freq }) => freq);
  const bet = mostPlayed(freqs, place => isAggressive(menu[place]!));
  const afterBet = villainAfter(forest, node, bet);
  const afterCheck = villainAfter(forest, node, checkOf(node));
  if (!afterBet || !afterCheck) return null;

  // Combos missing after the bet drop out of the total too, and the reach after the check weights
  // both figures, so all shares have one denominator.
  const hands = rangeAt(afterCheck, villain).flatMap(held => {
    const facing = afterBet.byCombo.get(held.combo);
    if (!facing) return [];
    const [folds, stabs] = [playedAs(afterBet, facing, 'F'), playedAs(afterCheck, held, 'BRA')];
    return { combo: held.combo, reach: held.reach[villain], folds, stabs, weight: held.reach[villain] * folds * stabs };
  });
  const total = sumOf(hands, ({ reach }) => reach);
  // Without a shared hand of some reach there is nothing to divide by.
  if (total === 0) return null;
  return {
    betLabel: menu[bet]!.label,
    foldsToBet: shareOf(
      sumOf(hands, ({ reach, folds }) => reach * folds),
      total,
    ),
    stabsAfterCheck: shareOf(
      sumOf(hands, ({ reach, stabs }) => reach * stabs),
      total,
    ),
    overlap: shareOf(massOf(hands), total),
    topRefs: heaviest(
      hands.filter(({ weight }) => weight > 0),
      4,
    ),
    overlapRefs: hands.filter(({ folds, stabs }) => folds >= 0.5 && stabs >= 0.5).map(({ combo }) => combo),
  };
}

/**
 * Follows one line only: the hero checks, the villain makes his most played bet, and the hero
 * decides again. Null where any of these steps is absent or a range on the way is empty.
 */
export function checkRaiseOf(forest: SolveForest, node: ReadNode): CheckRaiseRead | null {
  const { actor, villain } = node;
  const afterCheck = villainAfter(forest, node, checkOf(node));
  const betting = afterCheck ? rangeAt(afterCheck, villain) : [];
  if (!afterCheck || betting.length === 0) return null;

  // The bet is chosen by the reach that takes it, so a size used by a few rare hands doesn't win.
  const played = mixOf(afterCheck, betting).map(action => action.played);
  const bet = mostPlayed(played, place => isAggressive(afterCheck.menu[place]!));
  // Seen from afterCheck the villain is the hero, so this asks for a node where the hero acts
  // again.
  const facing = villainAfter(forest, afterCheck, bet);
  const range = facing ? rangeAt(facing, actor) : [];
  if (!facing || range.length === 0) return null;

  // Classes are sorted by how often they raise, not by size, so a tiny class can come first. The
  // figures by combo are plain frequencies, without reach.
  return {
    villainBetLabel: afterCheck.menu[bet]!.label,
    share: shareThatPlays(facing, actor, range, 'RA'),
    categories: [...groupBy(range, held => classAt(facing, held).desc)]
      .map(([desc, members]) => ({
        desc,
        tier: classAt(facing, members[0]!).tier,
        combos: members.map(({ combo }) => combo),
        raiseFreq: shareThatPlays(facing, actor, members, 'RA'),
      }))
      .sort((a, b) => b.raiseFreq - a.raiseFreq),
    byCombo: Object.fromEntries(range.map(held => [held.combo, roundTo(playedAs(facing, held, 'RA'), 4)])),
  };
}
