import type { Card } from '../../poker/cards';

/**
 * Flops by the height of their cards: "A/HHM" has an ace on top, and its three cards are two broadways and a middling one. With
 * "@" and a kind of card behind it, it also names what came later.
 */
export type BoardArchetype = string;

const CLASS_RANKS: Record<string, string> = { H: 'AKQJT', M: '9876', L: '5432' };
const LOWEST_CLASS = 'L';

/** The highest card of a flop, from an ace down. A "broadway" is a jack or a ten here. */
const TOP_CLASSES = new Map([
  ['A', { words: 'A-high', rank: 'A' }],
  ['K', { words: 'K-high', rank: 'K' }],
  ['Q', { words: 'Q-high', rank: 'Q' }],
  ['B', { words: 'broadway', rank: 'J' }],
  ['M', { words: 'middle', rank: '9' }],
  ['L', { words: 'low', rank: '5' }],
]);

export const BOARD_SHAPE_LABELS = new Map([
  ['HHH', '3 broadway'],
  ['HHM', '2 broadway 1 mid'],
  ['HHL', '2 broadway 1 low'],
  ['HMM', '1 broadway 2 mid'],
  ['HML', 'broadway-mid-low'],
  ['HLL', '1 broadway 2 low'],
  ['MMM', '3 mid'],
  ['MML', '2 mid 1 low'],
  ['MLL', '1 mid 2 low'],
  ['LLL', '3 low'],
]);
const SHAPES = [...BOARD_SHAPE_LABELS.keys()].join('|');

export function parseBoardArchetype(archetype = '') {
  const [top = '', shape] = archetype.split('/');
  return { top, shape: shape || top };
}

export const hasTopClass = (archetype: BoardArchetype) => TOP_CLASSES.has(parseBoardArchetype(archetype).top);

/** "A/HHM" is "A-high, 2 broadway 1 mid". */
export function describeBoardArchetype(archetype: BoardArchetype): string {
  const { top, shape } = parseBoardArchetype(archetype);
  const words = TOP_CLASSES.get(top)?.words ?? top;
  return shape ? `${words}, ${BOARD_SHAPE_LABELS.get(shape) ?? shape}` : words;
}

/** "A-high HHM" in a text becomes "A-high, 2 broadway 1 mid". */
export const expandShapeCodes = (text: string) =>
  text.replace(new RegExp(`\\s(${SHAPES})\\b`, 'g'), (_, shape: string) => `, ${BOARD_SHAPE_LABELS.get(shape)}`);

/** A flop of this class in these suits. Where ranks run out, the last one comes twice, and never in a suit that is taken. */
export function boardFromArchetype(archetype: BoardArchetype, suits: readonly string[] = ['s', 'h', 'h']): Card[] {
  const { top, shape } = parseBoardArchetype(archetype);
  const code = shape || 'HML';
  const topRank = TOP_CLASSES.get(top)?.rank ?? CLASS_RANKS[code[0]!]?.[0] ?? 'A';
  const [first, second, third] = suits;
  // The flop that everybody knows with a flush draw.
  if (topRank === 'A' && third && first !== second && second === third) return [`A${first}`, `8${second}`, `3${third}`];

  const ranks = [topRank];
  for (const letter of code.slice(1)) ranks.push(nextRank(ranks, CLASS_RANKS[letter] ?? CLASS_RANKS[LOWEST_CLASS]!));
  const [highest, ...others] = ranks;
  const cards: Card[] = [];
  for (const [place, rank] of [highest!, ...others.toSorted((a, b) => heightOf(b) - heightOf(a))].entries()) {
    const free = [suits[place] ?? 's', ...'shdc'].find(suit => !cards.includes(rank + suit));
    cards.push(rank + free);
  }
  return cards;
}

const heightOf = (rank: string) => '23456789TJQKA'.indexOf(rank);

function nextRank(ranks: string[], ofClass: string): string {
  const last = ranks.at(-1)!;
  const free = [...ofClass].filter(rank => !ranks.includes(rank));
  const lower = free.find(rank => heightOf(rank) < heightOf(last));
  return lower ?? (ofClass.includes(last) ? last : (free[0] ?? ofClass[0]!));
}
