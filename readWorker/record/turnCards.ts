/*
 * Sums up what the turn does to both ranges. One path walks the turn nodes that follow the end of
 * the flop, puts the card of each into a single family and averages the hero's betting there,
 * weighted by how often his hand arrives. The other classifies the villain's hands on the flop and
 * again on the node's whole board, and adds up the weight of each change of tier. Both return null
 * when no turn or hand is left to count.
 */
import { groupBy } from '../../figures/groupBy';
import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import { type Card, rankOf, suitOf } from '../../poker/cards';
import { classifyCombo } from '../../poker/comboClass';
import { STRAIGHT_WINDOWS } from '../../poker/straightWindows';
import { holdsAny, type NodeCombo, playedAs, type ReadNode, rangeAt } from '../nodes/readNode';
import type { SolveForest } from '../nodes/solveForest';
import { byKey, massOf, shareOf } from '../nodes/sums';

/** How often the hero bets the turn after a line, by what the turn card does. */
export type TurnBets = { line: string; hero_bet_by_family: Partial<Record<TurnFamily, TurnBet>> };
export type TurnBet = { n_turns: number; hero_bet: number };
export type TurnFamily = 'flush' | 'straight' | 'pairing' | 'overcard' | 'blank';

/**
 * Turns reached this rarely or less are skipped, so the reach that the bets are divided by is
 * above zero.
 */
const LEAST_REACH = 1e-9;

/**
 * The first match wins: a heart ace on a flop with two hearts is 'flush', even though it may also
 * be an overcard.
 */
function turnCardFamily(flop: readonly Card[], card: Card): TurnFamily {
  const ranks = flop.map(rankOf);
  if (flop.filter(other => suitOf(other) === suitOf(card)).length >= 2) return 'flush';
  // The card must raise the best count in some window. On 9-8-2 a 7 lifts it from two to three.
  if (mostInStraight([...ranks, rankOf(card)]) > mostInStraight(ranks)) return 'straight';
  if (ranks.includes(rankOf(card))) return 'pairing';
  return rankOf(card) > Math.max(...ranks) ? 'overcard' : 'blank';
}

/**
 * Counts the ranks of a window that are present, so a paired rank counts once and can't pass as
 * straight progress.
 */
const mostInStraight = (ranks: readonly number[]) =>
  Math.max(...STRAIGHT_WINDOWS.map(straight => straight.ranks.filter(rank => ranks.includes(rank)).length));

/** `closing` is the id of the action that ends the flop. Null where no turn has been solved on which the hand acts. */
export function heroBetByTurnFamily(
  forest: SolveForest,
  closing: string,
  { node, hero }: { node: ReadNode; hero: NodeCombo },
): TurnBets['hero_bet_by_family'] | null {
  const turns = forest.cardNodesAfter(closing).flatMap(id => {
    const turn = forest.nodeAt(id);
    const held = turn?.byCombo.get(hero.combo);
    const reach = held?.reach[node.actor] ?? 0;
    // Turns where the other side acts first tell nothing about the hero's betting.
    if (!turn || !held || turn.actor !== node.actor || reach <= LEAST_REACH) return [];
    return { family: turnCardFamily(node.board, turn.board.at(-1)!), reach, bets: reach * playedAs(turn, held, 'BRA') };
  });
  if (turns.length === 0) return null;
  return Object.fromEntries(
    [...groupBy(turns, ({ family }) => family)].sort(byKey).map(([family, some]) => {
      // Reaches of 0.6 and 0.2 with betting at 0.5 and 1 give 0.5 bet out of 0.8 reached, a
      // weighted mean and not the plain average.
      const share = shareOf(
        sumOf(some, ({ bets }) => bets),
        sumOf(some, ({ reach }) => reach),
      );
      return [family, { n_turns: some.length, hero_bet: share }];
    }),
  );
}

/** What the turn has done to the villain's range: "draw->strong". Rare changes are left out. */
export function tierTransitions(node: ReadNode, hero: NodeCombo): Record<string, number> | null {
  const flop = node.board.slice(0, 3);
  const range = rangeAt(node, node.villain)
    .filter(({ cards }) => !holdsAny(cards, hero.cards))
    .map(({ cards, reach }) => {
      const [before, now] = [flop, node.board].map(board => classifyCombo(cards, board).tier);
      return { change: `${before}->${now}`, weight: reach[node.villain] };
    });
  if (range.length === 0) return null;
  const total = massOf(range);
  // The total keeps the weight of the dropped changes, so the shares can add up to less than 1.
  // With a total of zero nothing passes the filter, and no division takes place.
  const changes = [...groupBy(range, ({ change }) => change)]
    .sort(byKey)
    .filter(([, some]) => massOf(some) > 0.01 * total);
  return Object.fromEntries(changes.map(([change, some]) => [change, roundTo(massOf(some) / total, 4)]));
}
