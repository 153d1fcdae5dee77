import {
  type Card,
  cardCode,
  FULL_DECK,
  type RankName,
  rankLabel,
  rankName,
  rankOf,
  SUITS,
  suitOf,
  uniqueRanks,
} from './cards';
import { categoryOfStrength, flushSuitOf, rankCodes } from './ranking';

export const CATEGORY_RANK = {
  high_card: 0,
  pair: 1,
  two_pair: 2,
  three_of_a_kind: 3,
  straight: 4,
  flush: 5,
  full_house: 6,
  four_of_a_kind: 7,
  straight_flush: 8,
};
export type HandCategory = keyof typeof CATEGORY_RANK;

/** The rank of the category, then the rank values that decide between its hands: [1, 14, 13, 9, 4] is a pair of aces. */
export type RankKey = number[];

/** The best five of some cards. */
export type SolvedHand = {
  name: string;
  description: string;
  /** Pairs and the like first, then from high to low. A wheel ends with its ace. */
  cards: Card[];
  /** See `rankCodes`. */
  strength: number;
};

export type SolvedFacts = {
  category: HandCategory;
  categoryRank: number;
  /** As `category`, in words; only here a royal flush has a name of its own. */
  name: string;
  description: string;
  bestFive: Card[];
  rankKey: RankKey;
  rankKeyString: string;
  /** The rank that leads the hand. */
  highRank: number;
  highRankName: RankName;
};

type Category = { category: HandCategory; name: string; copies: number[]; detail: (...ranks: string[]) => string };

const highest = (high: string) => `${high} High`;
const group = (rank: string) => `${rank}'s`;

/** In the order of `CATEGORY_RANK`. `copies` says how many cards each rank of a key stands for; a straight has only its high. */
const CATEGORIES: Category[] = [
  { category: 'high_card', name: 'High Card', copies: [1, 1, 1, 1, 1], detail: highest },
  { category: 'pair', name: 'Pair', copies: [2, 1, 1, 1], detail: group },
  { category: 'two_pair', name: 'Two Pair', copies: [2, 2, 1], detail: (high, low) => `${high}'s & ${low}'s` },
  { category: 'three_of_a_kind', name: 'Three of a Kind', copies: [3, 1, 1], detail: group },
  { category: 'straight', name: 'Straight', copies: [1], detail: highest },
  { category: 'flush', name: 'Flush', copies: [1, 1, 1, 1, 1], detail: highest },
  { category: 'full_house', name: 'Full House', copies: [3, 2], detail: (trips, pair) => `${trips}'s over ${pair}'s` },
  { category: 'four_of_a_kind', name: 'Four of a Kind', copies: [4, 1], detail: group },
  { category: 'straight_flush', name: 'Straight Flush', copies: [1], detail: highest },
];

/**
 * The best hand of five to seven cards. Where two cards serve equally well it takes the later one: with the hole cards
 * first, these are used only where they improve on the board.
 */
export function solve(cards: readonly Card[]): SolvedHand {
  const codes = cards.map(cardCode);
  if (codes.length < 5 || codes.length > 7 || new Set(codes).size < codes.length) {
    throw new Error(`Unable to solve hand: ${cards.join(' ')}`);
  }
  const strength = rankCodes(codes);
  return { ...namesOf(strength), cards: bestFive(codes, strength), strength };
}

export const handCategoryOf = (strength: number): HandCategory => CATEGORIES[categoryOfStrength(strength)]!.category;

export const handKey = ({ strength }: SolvedHand): RankKey => [
  categoryOfStrength(strength),
  ...ranksOfStrength(strength),
];

/** The key of five to seven cards, without the rest. Unlike `handKey` it lists every card of a flush's suit. */
export function fastHandKey(cards: readonly Card[]): RankKey {
  const codes = cards.map(cardCode);
  const strength = rankCodes(codes);
  const category = categoryOfStrength(strength);
  const isFlush = category === CATEGORY_RANK.flush;
  return [category, ...(isFlush ? uniqueRanks(cardsOfFlush(codes)) : ranksOfStrength(strength))];
}

/** 1 when `a` is the stronger hand, -1 when `b` is. A missing rank counts 0. */
export function compareKeys(a: RankKey, b: RankKey): -1 | 0 | 1 {
  for (let i = 0; i < Math.max(a.length, b.length); i++) {
    const difference = (a[i] ?? 0) - (b[i] ?? 0);
    if (difference !== 0) return difference > 0 ? 1 : -1;
  }
  return 0;
}

export const keyString = (key: RankKey) => key.join(':');

export function solvedFacts(hand: SolvedHand): SolvedFacts {
  const rankKey = handKey(hand);
  const [categoryRank, highRank] = rankKey as [number, number];
  return {
    category: CATEGORIES[categoryRank]!.category,
    categoryRank,
    name: hand.name,
    description: hand.description,
    bestFive: hand.cards,
    rankKey,
    rankKeyString: keyString(rankKey),
    highRank,
    highRankName: rankName(highRank)!,
  };
}

const ACE = 14;

/** "Pair" and "Pair, A's". */
function namesOf(strength: number): { name: string; description: string } {
  const { category, name, detail } = CATEGORIES[categoryOfStrength(strength)]!;
  const ranks = ranksOfStrength(strength);
  if (category === 'straight_flush' && ranks[0] === ACE) return { name: 'Royal Flush', description: 'Royal Flush' };
  const details = detail(...ranks.map(rank => rankLabel(rank)!));
  return { name, description: category === 'high_card' ? details : `${name}, ${details}` };
}

/** The ranks that a strength holds in groups of four bits, most important first. */
function ranksOfStrength(strength: number): number[] {
  const { copies } = CATEGORIES[categoryOfStrength(strength)]!;
  return copies.map((_, i) => ((strength >> (4 * (copies.length - 1 - i))) & 15) + 2);
}

function bestFive(codes: number[], strength: number): Card[] {
  const { category, copies } = CATEGORIES[categoryOfStrength(strength)]!;
  const isSuited = category === 'flush' || category === 'straight_flush';
  const usable = isSuited ? cardsOfFlush(codes) : codes.map(code => FULL_DECK[code]!);
  const best = (rank: number, count: number) => usable.filter(card => rankOf(card) === rank).slice(-count);

  const ranks = ranksOfStrength(strength);
  if (copies.length > 1) return ranks.flatMap((rank, i) => best(rank, copies[i]!));
  const high = ranks[0]!;
  return [high, high - 1, high - 2, high - 3, high === 5 ? ACE : high - 4].flatMap(rank => best(rank, 1));
}

function cardsOfFlush(codes: number[]): Card[] {
  const suit = SUITS[flushSuitOf(codes)];
  return codes.map(code => FULL_DECK[code]!).filter(card => suitOf(card) === suit);
}
