import { type Card, type RankName, rankName } from '../../../poker/cards';
import { type HandCategory, solve, solvedFacts } from '../../../poker/solvedHand';
import { capitalized } from '../../../words/forms';

const plural = (rank: RankName) => (rank === 'six' ? 'sixes' : `${rank}s`);

const WORDS: Record<HandCategory, (rank: RankName, other: RankName) => string> = {
  high_card: rank => `${rank} high`,
  pair: rank => `pair of ${plural(rank)}`,
  two_pair: (rank, other) => `two pair, ${plural(rank)} and ${plural(other)}`,
  three_of_a_kind: rank => `three ${plural(rank)}`,
  straight: rank => `${rank} high straight`,
  flush: rank => `${rank} high flush`,
  full_house: (rank, other) => `full house, ${plural(rank)} over ${plural(other)}`,
  four_of_a_kind: rank => `four ${plural(rank)}`,
  straight_flush: rank => `${rank} high straight flush`,
};

/** "Two pair, aces and fives". Null for fewer than five cards, and for cards that can't be. */
export function madeHandWords(cards: readonly Card[]): string | null {
  const facts = factsOf(cards);
  if (!facts) return null;
  const [, rank = 0, other = 0] = facts.rankKey;
  return capitalized(WORDS[facts.category](rankName(rank)!, rankName(other)!));
}

/** What decides between two hands. */
export const rankKeyOf = (cards: readonly Card[]) => factsOf(cards)?.rankKey ?? null;

function factsOf(cards: readonly Card[]) {
  if (cards.length < 5) return null;
  try {
    return solvedFacts(solve(cards));
  } catch {
    return null; // a card of the hand also lies on the board
  }
}
