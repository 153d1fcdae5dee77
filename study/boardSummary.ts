/*
 * Describes a board by its suits, ranks and possible straights. textureBandOf gives the wetness
 * unless the caller passes one, and both it and the summary rely on isStraightPossible.
 */
import { type Card, countByRank, countBySuit, rankLabel, type Suit, suitOf, uniqueRanks } from '../poker/cards';
import { STRAIGHT_WINDOWS } from '../poker/straightWindows';

export type BoardSummary = {
  /** "two-tone", "unpaired", "connected", "K-high" ... */
  textureTags: string[];
  flushPossible: boolean;
  /**
   * On a tie, the suit that comes first on the board: spades for Ks 7h 4s 2h.
   */
  flushSuit: Suit | null;
  straightPossible: boolean;
  isPaired: boolean;
  wetness: TextureBand | null;
};
export type TextureBand = 'wet' | 'semi_wet' | 'dry';

/** How many draws a board allows. */
export function textureBandOf(board: readonly Card[]): TextureBand | null {
  if (board.length === 0) return null;
  const mostSuited = Math.max(...Object.values(countBySuit(board)));
  if (mostSuited >= 3 || isStraightPossible(board)) return 'wet';
  return mostSuited === 2 ? 'semi_wet' : 'dry';
}

/**
 * Needs at least one card, since the last tag names the highest rank.
 */
export function boardSummaryOf(board: readonly Card[], wetness = textureBandOf(board)): BoardSummary {
  const suits = countBySuit(board);
  const mostSuited = Math.max(...Object.values(suits));
  const ranks = uniqueRanks(board);
  const isPaired = Object.values(countByRank(board)).some(count => count >= 2);
  // Relies on ranks running from high to low. K-9-7 is connected through 9 and 7, K-9-6 is not.
  const isConnected = ranks.some((rank, i) => i > 0 && ranks[i - 1]! - rank <= 2);
  // A flush takes three cards of the board. Before the river, one or two of them may still come.
  const flushPossible = mostSuited >= (board.length === 5 ? 3 : 2);
  return {
    textureTags: [
      mostSuited >= 3 ? 'monotone' : mostSuited === 2 ? 'two-tone' : 'rainbow',
      isPaired ? 'paired' : 'unpaired',
      isConnected ? 'connected' : 'disconnected',
      ...(wetness === 'wet' || wetness === 'dry' ? [wetness] : []),
      `${rankLabel(ranks[0]!)}-high`,
    ],
    flushPossible,
    flushSuit: flushPossible ? board.map(suitOf).find(suit => suits[suit] === mostSuited)! : null,
    straightPossible: isStraightPossible(board),
    isPaired,
    wetness,
  };
}

/**
 * Three ranks within one straight leave two for the hole cards, as in 9-7-5. A paired rank counts
 * once, and cards still to come are not considered, unlike with flushPossible.
 */
export function isStraightPossible(board: readonly Card[]): boolean {
  const ranks = uniqueRanks(board);
  return STRAIGHT_WINDOWS.some(straight => straight.ranks.filter(rank => ranks.includes(rank)).length >= 3);
}
