import type { Suit } from '../poker/cards';
import { RANK_WORDS } from './cardWords';
import type { Sign } from './signs';

/** Null is what a text leaves open. */
export type ToldCard = { rank: string | null; suit: Suit | null };
export type ToldTexture = 'rainbow' | 'two-tone' | 'monotone';

/** The cards that a sign may stand for: "Kd5c3h", "AKo", "tens" (two of them), "queen", "972". */
export type SignCards = { cards: ToldCard[]; isSuited: boolean | null; texture: ToldTexture | null };

const NICKNAMES = {
  duck: '2',
  lady: 'Q',
  cowboy: 'K',
  rocket: 'A',
  bullet: 'A',
  hook: 'J',
  fishhook: 'J',
  snowman: '8',
  quen: 'Q',
  eigth: '8',
  sevan: '7',
  tenn: 'T',
  slick: 'K',
};
const RANKS_BY_WORD: Record<string, string> = { ...RANK_WORDS, ...NICKNAMES };
const PLURALS: Record<string, string> = { sixes: '6', ladies: 'Q', snowmen: '8', aces: 'A', deuces: '2', kk: 'K' };
const SUIT_WORDS: [RegExp, Suit][] = [
  [/^(?:spades?|spade|sp)$/, 's'],
  [/^(?:hearts?|hrts?)$/, 'h'],
  [/^(?:diamonds?|dia|diam)$/, 'd'],
  [/^(?:clubs?|clb)$/, 'c'],
];

/** "Two red queens": a pair in just these suits. */
export const COLOURS: Record<string, [Suit, Suit]> = { red: ['h', 'd'], black: ['s', 'c'] };

/** The suit that a word or letter names: "spades", "s", "ss". */
export function suitOf({ text }: Sign): Suit | null {
  if (/^([cdhs])\1{0,2}$/.test(text)) return text[0] as Suit;
  return SUIT_WORDS.find(([word]) => word.test(text))?.[1] ?? null;
}

export function cardsOf({ text }: Sign): SignCards | null {
  const word = text.replace(/['’]s?$/, '');
  const single = RANKS_BY_WORD[word];
  if (single) return one([{ rank: single, suit: null }]);
  const plural = PLURALS[word] ?? (word.endsWith('s') ? RANKS_BY_WORD[word.slice(0, -1)] : undefined);
  if (plural)
    return one([
      { rank: plural, suit: null },
      { rank: plural, suit: null },
    ]);
  return readRun(word);
}

const one = (cards: ToldCard[]): SignCards => ({ cards, isSuited: null, texture: null });

/** "KdTc", or ranks alone with letters behind them that say how the suits lie: "AKo", "98hh", "K72r". */
function readRun(text: string): SignCards | null {
  const [, ranks, tail = ''] = RANKS.exec(text) ?? [];
  if (ranks && (!/^(?:[cdhs]|of?f?)$/.test(tail) || ranks.replace('10', 'T').length === 2)) {
    const cards = [...ranks.matchAll(/10|./g)].map(([rank]) => cardOf(rank!));
    // "98h" are both hearts, but "98s" may be any suit.
    const suit = /^(?:([cdhs])\1|[cdh])$/.test(tail) ? (tail[0] as Suit) : null;
    if (cards.length === 2 && suit) for (const card of cards) card.suit = suit;
    const isSuited = cards.length !== 2 || !tail ? null : tail === 's' ? true : tail[0] === 'o' ? false : null;
    const texture = cards.length < 3 ? null : tail === 'r' ? 'rainbow' : suit || tail === 'tt' ? 'two-tone' : null;
    return { cards, isSuited, texture };
  }
  if (!/^(?:(?:10|[2-9tjqka])[cdhs]?)+$/i.test(text)) return null;
  return one([...text.matchAll(/(10|[2-9tjqka])([cdhs])?/gi)].map(([, rank, suit]) => cardOf(rank!, suit)));
}

const RANKS = /^((?:10|[2-9tjqka])+)([cdhs]|of?f?|r|tt|x{1,2}|cc|dd|hh|ss)?$/i;

const cardOf = (rank: string, suit?: string): ToldCard => ({
  rank: rank === '10' ? 'T' : rank.toUpperCase(),
  suit: (suit?.toLowerCase() as Suit | undefined) ?? null,
});
