import { fastHandKey } from '../../../poker/solvedHand';
import type { PlayedAction } from '../playedHand';

/** Cents as a price: "0.50", "10.00". */
export const inFull = (cents: number) => (cents / 100).toFixed(2);

/** Cents without needless decimals: "0.50", but "10". */
export const inBrief = (cents: number) => (cents % 100 === 0 ? String(cents / 100) : inFull(cents));

/** "1,234,567.5" */
export function withCommas(amount: number): string {
  const [whole, decimals] = String(amount).split('.') as [string, string?];
  const grouped = whole.replace(/\B(?=(\d{3})+$)/g, ',');
  return decimals ? `${grouped}.${decimals}` : grouped;
}

/** "2026/07/09 04:05:59", or with another sign between the parts of the date. */
export const timeText = (timeMs: number, separator = '/') =>
  new Date(timeMs).toISOString().slice(0, 19).replace('T', ' ').replaceAll('-', separator);

export function ordinal(place: number): string {
  const isTeen = place % 100 >= 11 && place % 100 <= 13;
  return place + (isTeen ? 'th' : (['th', 'st', 'nd', 'rd'][place % 10] ?? 'th'));
}

// By value: a deuce is 2. An ace is 14, and 1 at the bottom of a straight.
const RANK_NAMES = ' Ace Deuce Three Four Five Six Seven Eight Nine Ten Jack Queen King Ace'.split(' ');
const one = (rank: number | undefined) => RANK_NAMES[rank!]!;
const many = (rank: number | undefined) => (rank === 6 ? 'Sixes' : `${one(rank)}s`);

const DESCRIPTIONS: ((first: number, second?: number) => string)[] = [
  high => `high card ${one(high)}`,
  pair => `a pair of ${many(pair)}`,
  (high, low) => `two pair, ${many(high)} and ${many(low)}`,
  three => `three of a kind, ${many(three)}`,
  high => `a straight, ${one(high - 4)} to ${one(high)}`,
  high => `a flush, ${one(high)} high`,
  (three, pair) => `a full house, ${many(three)} full of ${many(pair)}`,
  four => `four of a kind, ${many(four)}`,
  high => (high === 14 ? 'a Royal Flush' : `a straight flush, ${one(high - 4)} to ${one(high)}`),
];

/** The best five of the cards in the words that most rooms share: "two pair, Aces and Kings". */
export function describeHand(cards: string[]): string {
  const [category, first, second] = fastHandKey(cards) as [number, number, number?];
  return DESCRIPTIONS[category]!(first, second);
}

/** An amount of the hand as the room writes it. */
export type Money = (chips: number) => string;

/** What a player does, as several rooms say it: "raises $0.10 to $0.30 and is all-in". */
export function actionWords({ type, amount, raiseBy, raiseTo, isAllIn }: PlayedAction, money: Money): string {
  const ending = isAllIn ? ' and is all-in' : '';
  if (type === 'raise') return `raises ${money(raiseBy!)} to ${money(raiseTo!)}${ending}`;
  return amount ? `${type}s ${money(amount)}${ending}` : `${type}s`;
}

const HAND_KINDS = [
  'High Card',
  'One Pair',
  'Two Pair',
  'Three Of A Kind',
  'Straight',
  'Flush',
  'Full House',
  'Four Of A Kind',
  'Straight Flush',
];

/** The best five of the cards without their ranks: "Two Pair". */
export const handKind = (cards: string[]) => HAND_KINDS[fastHandKey(cards)[0]!]!;
