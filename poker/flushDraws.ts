import { type Card, rankLabel, rankName, rankOf, ranksAbove, remainingDeck, SUITS, type Suit, suitOf } from './cards';
import { CATEGORY_RANK, type HandCategory } from './solvedHand';

type FlushPlace = 'nut' | 'second_nut' | 'third_nut' | 'lower';

export type FlushDraw = {
  type: 'flush_draw' | 'backdoor_flush_draw';
  label: `${FlushPlace}_${FlushDraw['type']}`;
  suit: Suit;
  privateCards: Card[];
  privateHighRank: number;
  privateHighRankLabel: string;
  privateHighRankName: string;
  /** 1 draws to the best flush that anybody can have. */
  nutRank: number;
  higherUnseenRanks: number[];
  higherUnseenRankLabels: string[];
  /** Empty for a backdoor draw, which no single card completes. */
  outCards: Card[];
  outCount: number;
  runnerRunnerCombinationCount: number;
};

/** The suits in which a player's own cards are one card short of a flush, or two on the flop. The best draw comes first. */
export function findFlushDraws(holeCards: readonly Card[], board: readonly Card[], made: HandCategory): FlushDraw[] {
  if (CATEGORY_RANK[made] >= CATEGORY_RANK.flush) return [];
  return SUITS.map(suit => flushDrawIn(suit, holeCards, board))
    .filter(draw => draw !== null)
    .sort((a, b) => a.nutRank - b.nutRank || b.outCount - a.outCount);
}

/** The ranks above one card of a suit that another player may hold, highest first. */
export const higherUnseenRanks = (suit: Suit, rank: number, known: Card[]) =>
  ranksAbove(rank).filter(higher => !known.includes(rankLabel(higher) + suit));

function flushDrawIn(suit: Suit, holeCards: readonly Card[], board: readonly Card[]): FlushDraw | null {
  const privateCards = holeCards.filter(card => suitOf(card) === suit);
  const suitedCount = privateCards.length + board.filter(card => suitOf(card) === suit).length;
  const isDraw = board.length < 5 && suitedCount === 4;
  const isBackdoorDraw = board.length === 3 && suitedCount === 3;
  if (privateCards.length === 0 || !(isDraw || isBackdoorDraw)) return null;

  const known = [...holeCards, ...board];
  const unseen = remainingDeck(known).filter(card => suitOf(card) === suit);
  const outCards = isDraw ? unseen : [];
  const highRank = Math.max(...privateCards.map(rankOf));
  const higherRanks = higherUnseenRanks(suit, highRank, known);
  const type = isDraw ? 'flush_draw' : 'backdoor_flush_draw';
  return {
    type,
    label: `${(['nut', 'second_nut', 'third_nut'] as const)[higherRanks.length] ?? 'lower'}_${type}`,
    suit,
    privateCards,
    privateHighRank: highRank,
    privateHighRankLabel: rankLabel(highRank)!,
    privateHighRankName: rankName(highRank)!,
    nutRank: higherRanks.length + 1,
    higherUnseenRanks: higherRanks,
    higherUnseenRankLabels: higherRanks.map(rank => rankLabel(rank)!),
    outCards,
    outCount: outCards.length,
    runnerRunnerCombinationCount: isDraw ? 0 : (unseen.length * (unseen.length - 1)) / 2,
  };
}
