/*
 * Sorts the cards that are not on the board into families by what they would change. The rules are
 * tried in order and the first match wins, so their order is part of the result. On Ks 8s 3d, 8h
 * pairs the board, As is suit pressure although it is also an overcard, and 9h connects with the
 * eight.
 */
import { type Card, countBySuit, rankOf, suitOf } from '../../../poker/cards';
import { GRID_DECK } from '../../../poker/startingHands';

type Family = {
  id: string;
  label: string;
  detail: string;
  color: string;
  takes: (card: Card, board: readonly Card[]) => boolean;
};

/** A card belongs to the first that takes it. */
const FAMILIES: Family[] = [
  {
    id: 'pair',
    label: 'Pairs board',
    detail: 'Matches a public rank.',
    color: '#E0B341',
    takes: (card, board) => board.some(dealt => rankOf(dealt) === rankOf(card)),
  },
  {
    id: 'flush',
    label: 'Suit pressure',
    detail: 'Adds to a two-card board suit.',
    color: '#3FB6A0',
    // Three or more of the suit count as well.
    takes: (card, board) => countBySuit(board)[suitOf(card)] >= 2,
  },
  {
    id: 'over',
    label: 'Overcards',
    detail: 'Ranks above the current board.',
    color: '#C4604E',
    takes: (card, board) => rankOf(card) > Math.max(...board.map(rankOf)),
  },
  {
    id: 'connect',
    label: 'Connectors',
    detail: 'Tightens the board rank spacing.',
    color: '#8C8CE6',
    takes: (card, board) => board.some(dealt => Math.abs(rankOf(dealt) - rankOf(card)) <= 2),
  },
  {
    id: 'blank',
    label: 'Low-change cards',
    detail: 'Does not match the stronger texture changes.',
    color: '#8A9096',
    // Has to stay last: it takes whatever is left, so no card ends up without a family.
    takes: () => true,
  },
];

export type CardFamily = Omit<Family, 'takes'> & { cards: Card[] };

/** The cards that can come, by what they change. Families without a card are left out. */
export function nextCardFamilies(board: readonly Card[]): CardFamily[] {
  const cards = GRID_DECK.filter(card => !board.includes(card));
  const familyOf = new Map(cards.map(card => [card, FAMILIES.find(({ takes }) => takes(card, board))]));
  return FAMILIES.map(family => {
    const { takes: _, ...shown } = family;
    // Compares the rule object itself, as shown is a fresh copy without takes.
    return { ...shown, cards: cards.filter(card => familyOf.get(card) === family) };
  }).filter(family => family.cards.length > 0);
}
