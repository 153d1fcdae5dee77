import { COLOURS, cardsOf, suitOf } from './cardsOf';
import { amountAt, type FigureUnit } from './figures';
import { LINE_WORDS, type LineWord } from './lineWords';
import type { Sign } from './signs';

const UNITS = ['money', 'cents', 'thousands', 'bb', 'pot', 'times', 'more'] as const satisfies readonly FigureUnit[];
const COINS = ['money', 'cents', 'thousands'] as const;
const SEATS = ['UTG', 'UTG+1', 'UTG+2', 'LJ', 'HJ', 'CO', 'BU', 'SB', 'BB', 'EP', 'MP'] as const;
const PLAYERS = ['hero', 'somebody', ...SEATS] as const;
const DEEDS = ['fold', 'check', 'call', 'bet', 'raise', 'all-in'] as const;
const STREETS = ['preflop', 'flop', 'turn', 'river'] as const;
const COUNTS = LINE_WORDS.filter(word => word.startsWith('players'));
const BLINDS = ['blinds', 'stake', 'bigBlind'] as const;

/**
 * Where a line stands, which decides what may come next: the words, and whether the text may be pointed at for cards, or for a
 * figure in a unit.
 */
export type Place = { words: ReadonlySet<LineWord>; points: 'cards' | FigureUnit | null; context: string; street: number };

const place = (context: string, street: number, words: readonly LineWord[], points: Place['points'] = null): Place => ({
  context,
  street,
  words: new Set(words),
  points,
});

export const START = place('start', 0, ['cash', 'tournament']);

const isOneOf = <T extends string>(list: readonly T[], word: string): word is T => (list as readonly string[]).includes(word);

/** What may come after the preflop cards, a deed, or a board: the next deed, the next street or the end. */
const playOn = (context: string, street: number, more: readonly LineWord[] = [], points: Place['points'] = null) =>
  place(context, street, [...more, ...PLAYERS, ...STREETS.slice(street + 1, street + 2), 'asks', 'over'], points);

/** The place behind a word that was said, or behind a sign that was pointed at (null). */
export function placeAfter({ context, street, points }: Place, word: LineWord | null): Place {
  if (word === null) {
    if (context === 'smallBlind') return place('bigBlind', street, [], points);
    if (context === 'bigBlind') return place('table', street, ['seat', 'cards']);
    if (context === 'cards') return place('cards', street, ['suited', 'offsuit', 'stack', 'preflop'], 'cards');
    if (context === 'stack') return place('stacks', street, ['stack', 'preflop']);
    if (context === 'board') return playOn('board', street, [], 'cards');
    return playOn('play', street);
  }
  if (word === 'cash' || word === 'tournament') return place('table', street, [...COUNTS, ...BLINDS, 'seat', 'cards']);
  if (isOneOf(COUNTS, word)) return place('table', street, [...BLINDS, 'seat', 'cards']);
  if (word === 'stake') return place('bigBlind', street, [], 'money');
  if (word === 'blinds') return place('smallBlind', street, COINS);
  if (word === 'bigBlind') return place('bigBlind', street, COINS);
  if (word === 'seat') return place('seat', street, SEATS);
  if (context === 'seat') return place('table', street, ['cards']);
  if (word === 'cards') return place('cards', street, ['suited', 'offsuit', 'stack', 'preflop'], 'cards');
  if (word === 'suited' || word === 'offsuit') return place('stacks', street, ['stack', 'preflop']);
  if (word === 'stack') return place('stack', street, ['all', ...PLAYERS]);
  if (isOneOf(UNITS, word)) return place(context, street, [], word);
  if (context === 'stack') return place('stack', street, ['money', 'thousands', 'bb']);
  if (word === 'preflop') return playOn('play', 0);
  if (isOneOf(STREETS, word)) return playOn('board', STREETS.indexOf(word), [], 'cards');
  if (isOneOf(PLAYERS, word)) return place('deed', street, DEEDS);
  if (isOneOf(DEEDS, word)) return playOn('play', street, ['bet', 'raise', 'all-in'].includes(word) ? UNITS : []);
  return place('end', street, ['end']);
}

/** Whether the sign can be what is pointed at. */
export function canPoint({ points }: Place, signs: readonly Sign[], at: number): boolean {
  if (points === null) return false;
  if (points === 'cards') return cardsOf(signs[at]!) !== null || suitOf(signs[at]!) !== null || signs[at]!.text in COLOURS;
  return amountAt(signs, at, points) !== null;
}
