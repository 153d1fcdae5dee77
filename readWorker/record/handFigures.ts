import {
  classAt,
  holdsAny,
  isAggressive,
  isPlayed,
  type NodeCombo,
  playedAs,
  playedShare,
  type ReadNode,
} from '../nodes/readNode';
import { childId, type SolveForest } from '../nodes/solveForest';
import { aheadShare } from './decisionMath';
import type { HeroEquity } from './heroEquity';

/**
 * What the solve knows of one hand at one decision, summed over every hand that the villain can hold. Whatever is said about who
 * is ahead, who pays and who folds can be held against it.
 */
export type HandFigures = {
  /** With the bet that is faced. Solver chips. */
  pot: number;
  /**
   * How much of all that the hero could hold instead is weaker as the cards lie, also with one of his cards. Null where that is nothing.
   */
  place: number | null;
  /** Against everything that he can hold. Null where he can hold nothing. */
  range: RangePart | null;
  /** How much of that is a strong made hand. */
  strong: number;
  /** His answer to each bet or raise that the hero's range makes at times, in the order of the menu. */
  bets: BetFigures[];
  /** What he does after a check. Null where he doesn't act next. */
  check: CheckFigures | null;
};

/** A part of his range: how large it is, what the hand wins from it, and how the two stand as the cards lie now. */
export type RangePart = {
  share: number;
  equity: number;
  ahead: number;
  even: number;
  /** The same by hand class: "top_pair+gutshot". A class can have hands on both sides. */
  families: Record<string, FamilyStanding>;
};
/** How much of a part is of one class, and weaker, as good as the hand, or stronger. */
export type FamilyStanding = Record<(typeof SIDES)[number], number>;
export const SIDES = ['ahead', 'even', 'behind'] as const;
export type BetFigures = {
  code: string;
  /** How much of the hero's range bets so. */
  played: number;
  folds: RangePart;
  calls: RangePart;
  /** Calls and raises. */
  continues: RangePart;
  /** How much of what would call the hero's cards take away, and how much of what would fold. */
  blocked: number;
  blockedFolds: number;
};
export type CheckFigures = {
  bets: RangePart;
  checks: RangePart;
  /** How often the hand folds when he bets. Null where it never checks. */
  heroFolds: number | null;
};

export function handFigures(forest: SolveForest, node: ReadNode, hero: NodeCombo, equity: HeroEquity): HandFigures {
  const { villain, menu } = node;
  const total = equity.live.reduce((sum, { reach }) => sum + reach[villain], 0);
  const strong = equity.live.reduce(
    (sum, held) => sum + (classAt(node, held).tier === 'strong' ? held.reach[villain] : 0),
    0,
  );
  const hands = equity.live.map(held => ({
    combo: held.combo,
    reach: held.reach[villain],
    equity: equity.against(held.combo),
    family: classAt(node, held).desc,
    side: SIDES[1 - Math.sign(hero.strength - held.strength)]!,
  }));
  const partThat = (doing: (combo: string) => number): RangePart => {
    const sums = { share: 0, equity: 0, ahead: 0, even: 0, behind: 0 };
    const families: RangePart['families'] = {};
    for (const { combo, reach, equity: won, family, side } of hands) {
      const weight = reach * doing(combo);
      if (weight === 0) continue;
      sums.share += weight;
      sums.equity += weight * won;
      sums[side] += weight;
      families[family] ??= { ahead: 0, even: 0, behind: 0 };
      families[family][side] += weight;
    }
    const { share } = sums;
    const partOf = (weight: number) => (share === 0 ? 0 : weight / share);
    return {
      share: share / total,
      equity: partOf(sums.equity),
      ahead: partOf(sums.ahead),
      even: partOf(sums.even),
      families: Object.fromEntries(
        Object.entries(families).map(([family, { ahead, even, behind }]) => [
          family,
          { ahead: partOf(ahead), even: partOf(even), behind: partOf(behind) },
        ]),
      ),
    };
  };
  const answersAt = (next: ReadNode) => (letters: string) =>
    partThat(combo => {
      const held = next.byCombo.get(combo);
      return held ? playedAs(next, held, letters) : 0;
    });
  const nextAt = (place: number) => {
    const next = forest.nodeAt(childId(node.id, place));
    return next?.actor === villain ? next : null;
  };

  const checking = menu.findIndex(({ letter }) => letter === 'X');
  const afterCheck = checking < 0 ? null : nextAt(checking);
  return {
    pot: node.pot,
    place: aheadShare(node, hero, ({ combo }) => combo !== hero.combo),
    range: total > 0 ? partThat(() => 1) : null,
    strong: total > 0 ? strong / total : 0,
    bets: menu.flatMap((action, place) => {
      const next = isAggressive(action) && isPlayed(node, place) ? nextAt(place) : null;
      if (!next || total === 0) return [];
      const that = answersAt(next);
      return {
        code: action.label,
        played: playedShare(node, place),
        folds: that('F'),
        calls: that('C'),
        continues: that('CRA'),
        blocked: blockedShare(next, hero, 'C'),
        blockedFolds: blockedShare(next, hero, 'F'),
      };
    }),
    check:
      afterCheck && total > 0
        ? {
            bets: answersAt(afterCheck)('BRA'),
            checks: answersAt(afterCheck)('X'),
            heroFolds: hero.freqs[checking]! > 0 ? foldsToBet(forest, afterCheck, hero) : null,
          }
        : null,
  };
}

function blockedShare(answering: ReadNode, hero: NodeCombo, letter: 'C' | 'F'): number {
  let [blocked, total] = [0, 0];
  for (const held of answering.ranges[answering.actor]) {
    const answers = held.reach[answering.actor] * playedAs(answering, held, letter);
    total += answers;
    if (holdsAny(held.cards, hero.cards)) blocked += answers;
  }
  return total > 0 ? blocked / total : 0;
}

/** Against each of his bets as often as he makes it. */
function foldsToBet(forest: SolveForest, node: ReadNode, hero: NodeCombo): number | null {
  let [folds, bets] = [0, 0];
  for (const [place, action] of node.menu.entries()) {
    const facing = isAggressive(action) ? forest.nodeAt(childId(node.id, place)) : null;
    const held = facing?.byCombo.get(hero.combo);
    if (!facing || !held) continue;
    const share = playedShare(node, place);
    bets += share;
    folds += share * playedAs(facing, held, 'F');
  }
  return bets > 0 ? folds / bets : null;
}
