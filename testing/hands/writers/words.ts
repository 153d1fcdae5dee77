import type { Card } from '../../../handHistory/parsedHand';
import type { PlayedHand } from '../playedHand';
import { CARD_TEXTS, HAND_KINDS, RANKS, scoreCards } from '../ranking';

/** Cents as a price: "$0.50", "$10.00". */
export const inFull = (cents: number, currency: string) => `${currency}${(cents / 100).toFixed(2)}`;

/** Cents without needless zeros: "$0.50", but "$10". */
export const inBrief = (cents: number, currency: string) =>
  cents % 100 === 0 ? `${currency}${cents / 100}` : inFull(cents, currency);

const twoDigits = (value: number) => String(value).padStart(2, '0');

/** A time in pieces: "2026", "07", "09", "4", "05", "59", each with its leading zero but the hour. */
export function datePieces(timeMs: number) {
  const date = new Date(timeMs);
  return {
    year: String(date.getUTCFullYear()),
    month: twoDigits(date.getUTCMonth() + 1),
    day: twoDigits(date.getUTCDate()),
    hour: String(date.getUTCHours()),
    minute: twoDigits(date.getUTCMinutes()),
    second: twoDigits(date.getUTCSeconds()),
  };
}

export const ordinal = (place: number) => {
  const ending = place % 100 >= 11 && place % 100 <= 13 ? 'th' : (['th', 'st', 'nd', 'rd'][place % 10] ?? 'th');
  return `${place}${ending}`;
};

export const scoreOf = (cards: readonly Card[]) => scoreCards(cards.map(card => CARD_NUMBERS.get(card)!));

const CARD_NUMBERS = new Map(CARD_TEXTS.map((text, card) => [text, card]));

const RANK_NAMES = 'Deuce Three Four Five Six Seven Eight Nine Ten Jack Queen King Ace'.split(' ');
const many = (rank: number) => (RANKS[rank] === '6' ? 'Sixes' : `${RANK_NAMES[rank]}s`);

/** A score in the words that most rooms share: "two pair, Aces and Kings". */
export function describeScore(score: number): string {
  // The ranks that decide stand in the lower digits, as many as the kind of hand needs.
  const digit = (place: number) => (score >> (4 * place)) & 15;
  const straightFrom = (top: number) => RANK_NAMES[(top + 9) % 13]!;
  const name = (rank: number) => RANK_NAMES[rank]!;
  switch (HAND_KINDS[score >> 20]!) {
    case 'high card':
      return `high card ${name(digit(4))}`;
    case 'pair':
      return `a pair of ${many(digit(3))}`;
    case 'two pair':
      return `two pair, ${many(digit(2))} and ${many(digit(1))}`;
    case 'three of a kind':
      return `three of a kind, ${many(digit(2))}`;
    case 'straight':
      return `a straight, ${straightFrom(digit(0))} to ${name(digit(0))}`;
    case 'flush':
      return `a flush, ${name(digit(4))} high`;
    case 'full house':
      return `a full house, ${many(digit(1))} full of ${many(digit(0))}`;
    case 'four of a kind':
      return `four of a kind, ${many(digit(1))}`;
    case 'straight flush':
      return digit(0) === 12 ? 'a Royal Flush' : `a straight flush, ${straightFrom(digit(0))} to ${name(digit(0))}`;
  }
}

/** What the summary calls a seat: " (button)", " (small blind)", for two players both. */
export function roles(hand: PlayedHand, seat: number): string {
  const posted = (type: string) => hand.posts.find(post => post.type === type)?.seat === seat;
  return [seat === hand.button && 'button', posted('sb') && 'small blind', posted('bb') && 'big blind']
    .filter(Boolean)
    .map(role => ` (${role})`)
    .join('');
}
