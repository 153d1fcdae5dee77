/** A card is a rank and a suit, "Th". Everything in this folder answers cards in exactly this form. */
export type Card = string;
export type Suit = 'c' | 'd' | 'h' | 's';
/** Cards as callers may give them: a list, or a text such as "AhKd" or "Ah, Kd". */
export type CardsInput = readonly Card[] | string;

/** A rank's value is its place here plus 2: a deuce is 2, an ace 14. */
export const RANKS = '23456789TJQKA';
export const SUITS: readonly Suit[] = ['c', 'd', 'h', 's'];

const RANK_NAMES = [
  'two',
  'three',
  'four',
  'five',
  'six',
  'seven',
  'eight',
  'nine',
  'ten',
  'jack',
  'queen',
  'king',
  'ace',
] as const;
export type RankName = (typeof RANK_NAMES)[number];

/** Every card by rank, and by suit within a rank: "2c", "2d" ... "As". */
export const FULL_DECK: readonly Card[] = [...RANKS].flatMap(rank => SUITS.map(suit => rank + suit));
const CODES = new Map(FULL_DECK.map((card, code) => [card, code]));

/** Reads one card, also " 10H". Throws for anything else. */
export function normalizeCard(value: string): Card {
  if (typeof value !== 'string') throw new TypeError(`Card must be a string, received ${typeof value}`);
  if (CODES.has(value)) return value;
  const [, rank, suit] = /^(10|[2-9TJQKA])([cdhs])$/i.exec(value.trim()) ?? [];
  if (!rank || !suit) throw new RangeError(`Invalid card: ${value}`);
  return (rank === '10' ? 'T' : rank.toUpperCase()) + suit.toLowerCase();
}

/** A card's number for fast ranking: its place in the full deck, so rank index times 4 plus suit index. */
export const cardCode = (card: Card) => CODES.get(normalizeCard(card))!;

export type CardLimits = { count?: number | null; min?: number | null; max?: number | null };

/** A wrong or doubled card is an error, and so is another number of cards than the limits allow. */
export function normalizeCards(input: CardsInput, { count, min, max }: CardLimits = {}): Card[] {
  const listed = Array.isArray(input) ? input : splitCompactCards(input);
  if (!listed) throw new TypeError('Cards must be an array or a compact card string');

  const cards = listed.map(normalizeCard);
  if (new Set(cards).size < cards.length) throw new RangeError(`Duplicate card in ${cards.join(' ')}`);
  if (count != null && cards.length !== count) {
    throw new RangeError(`Expected ${count} cards, received ${cards.length}`);
  }
  if (min != null && cards.length < min) {
    throw new RangeError(`Expected at least ${min} cards, received ${cards.length}`);
  }
  if (max != null && cards.length > max) {
    throw new RangeError(`Expected at most ${max} cards, received ${cards.length}`);
  }
  return cards;
}

export const normalizeHoleCards = (input: CardsInput) => normalizeCards(input, { count: 2 });
export const normalizeBoard = (input: CardsInput) => normalizeCards(input, { min: 3, max: 5 });

/** Throws when a card stands in two lists, or twice in one. Cards are compared as they are: normalise them first. */
export function assertDisjoint(...lists: (readonly Card[])[]): void {
  const seen = new Set<Card>();
  for (const card of lists.flat()) {
    if (seen.has(card)) throw new RangeError(`Duplicate card across inputs: ${card}`);
    seen.add(card);
  }
}

export const rankOf = (card: Card) => (cardCode(card) >> 2) + 2;
export const suitOf = (card: Card) => normalizeCard(card)[1] as Suit;

export const rankLabel = (rank: number): string | null => RANKS[rank - 2] ?? null;
export const rankName = (rank: number): RankName | null => RANK_NAMES[rank - 2] ?? null;

/** Highest first. */
export const ranksAbove = (rank: number) => Array.from({ length: 14 - rank }, (_, i) => 14 - i);

/** The cards nobody has seen, in the order of the full deck. */
export function remainingDeck(cards: readonly Card[]): Card[] {
  const known = new Set(cards.map(normalizeCard));
  return FULL_DECK.filter(card => !known.has(card));
}

/** How often each rank occurs. Its entries run from the lowest rank to the highest. */
export function countByRank(cards: readonly Card[]): Record<number, number> {
  const counts: Record<number, number> = {};
  for (const rank of cards.map(rankOf)) counts[rank] = (counts[rank] ?? 0) + 1;
  return counts;
}

export function countBySuit(cards: readonly Card[]): Record<Suit, number> {
  const counts = { c: 0, d: 0, h: 0, s: 0 };
  for (const suit of cards.map(suitOf)) counts[suit]++;
  return counts;
}

/** Highest first. */
export const uniqueRanks = (cards: readonly Card[]) => [...new Set(cards.map(rankOf))].sort((a, b) => b - a);

/** One text for a board, whatever the order of its cards. */
export const canonicalBoardKey = (board: readonly Card[]) =>
  [...board].sort((a, b) => rankOf(b) - rankOf(a) || cardCode(a) - cardCode(b)).join('');

/** The cards of "AhKd", "Ah Kd" or "Ah-Kd", still as written. Null when anything else is in the text. */
function splitCompactCards(text: unknown): string[] | null {
  if (typeof text !== 'string') return null;
  const compact = text.replace(/[\s,/-]+/g, '');
  const cards = compact.match(/(?:10|[2-9TJQKA])[cdhs]/gi);
  return cards?.join('') === compact ? cards : null;
}
