/*
 * Checks the search in two steps: typed text becomes a query, then the query is held against hole
 * cards and a board. The first table fixes the parsed fields. The second runs parser and matcher
 * together, so a change in either can break it.
 */
import { expect, test } from 'vitest';
import { type HandSearchQuery, matchesHandSearch, parseHandSearch } from './handSearch';

const combo = (ranks: string, suited: boolean | null = null): Partial<HandSearchQuery> => ({
  combo: { rank1: ranks[0]!, rank2: ranks[1]! },
  pocketPair: ranks[0] === ranks[1],
  suited,
});

// In "pocket x" the x is no rank, so the loose rule collects rank letters from the words
// themselves: "pocket" leaves K and T.
test.each<[string, Partial<HandSearchQuery>]>([
  ['', {}],
  ['  ', {}],
  ['KA', combo('KA')],
  ['AKs', combo('AK', true)],
  ['ak s', combo('AK', true)],
  ['T9o', combo('T9', false)],
  ['qq', combo('QQ')],
  ['fishhooks', combo('JJ')],
  ['cowboys offsuit', combo('KK', false)],
  ['pocket SEVENS', combo('77')],
  ['pocket 7', combo('77')],
  ['pocket pairs', { pocketPair: true }],
  ['pocket x', { ...combo('KT'), loose: true }],
  ['suited connectors', { suited: true }],
  ['aces', { textSearch: 'A' }],
  ['Ah on board', { boardCards: ['Ah'] }],
  ['ahboard', { boardCards: ['Ah'] }],
  ['ace king', { ...combo('AK'), loose: true }],
  ['ace king suited', { ...combo('AK', true), loose: true }],
  ['ace jack', { ...combo('AJ'), loose: true }],
  ['suited', { suited: true, loose: true }],
  ['offsuit connector', { suited: false, loose: true }],
  ['ace or king or ten', { textSearch: 'AKT', loose: true }],
])('"%s" is understood', (text, query) => {
  // The defaults come first, so a row lists only the fields that differ.
  expect(parseHandSearch(text)).toEqual({ boardCards: [], pocketPair: false, suited: null, ...query });
});

const board = { card1: 'Ah', card2: '7d', card3: '2c', card4: undefined };

// The ace on the board doesn't satisfy "aces". A lone hole card passes a board query, which never
// looks at the hand, but fails "suited", which needs both.
test.each<[string, string, boolean]>([
  ['', 'As Ks', false],
  ['AK', 'Ks Ad', true],
  ['AKs', 'Ks Ad', false],
  ['pocket pairs', '7s 7d', true],
  ['pocket pairs', '7s 8s', false],
  ['suited connectors', '9h 2h', true],
  ['offsuit', '9h 2h', false],
  ['aces', '7d As', true],
  ['aces', '7d Ks', false],
  ['ah board', '7d Ks', true],
  ['kh board', '7d Ks', false],
  ['ah board', 'Ah', true],
  ['suited', 'Ah', false],
])('"%s" and the hand %s: %s', (text, cards, isFound) => {
  // "Ah" alone leaves card2 undefined.
  const [card1, card2] = cards.split(' ');
  expect(matchesHandSearch(parseHandSearch(text), { card1, card2 }, board)).toBe(isFound);
});
