import type { Suit } from '../../../poker/cards';
import type { ToldCard, ToldTexture } from '../toldHand';
import type { Sign } from './signs';

/** The cards that a sign may stand for: "Kd5c3h", "AKo", "tens" (two of them), "queen", "972". */
export type SignCards = { cards: ToldCard[]; isSuited: boolean | null; texture: ToldTexture | null };

const RANK_WORDS: Record<string, string> = {
  ace: 'A', king: 'K', queen: 'Q', jack: 'J', ten: 'T', nine: '9', eight: '8', seven: '7', six: '6', five: '5', four: '4',
  three: '3', two: '2', trey: '3', deuce: '2', duck: '2', lady: 'Q', cowboy: 'K', rocket: 'A', bullet: 'A', hook: 'J',
  fishhook: 'J', snowman: '8', jacks: 'J', quen: 'Q', eigth: '8', sevan: '7', tenn: 'T', aces: 'A', slick: 'K',
};
const PLURALS: Record<string, string> = { sixes: '6', ladies: 'Q', snowmen: '8', aces: 'A', deuces: '2', kk: 'K' };
const SUIT_WORDS: [RegExp, Suit][] = [
  [/^(?:spades?|spade|sp)$/, 's'],
  [/^(?:hearts?|hrts?)$/, 'h'],
  [/^(?:diamonds?|dia|diam)$/, 'd'],
  [/^(?:clubs?|clb)$/, 'c'],
];

/** The suit that a word or letter names: "spades", "s", "ss". */
export function suitOf({ text }: Sign): Suit | null {
  if (/^([cdhs])\1{0,2}$/.test(text)) return text[0] as Suit;
  return SUIT_WORDS.find(([word]) => word.test(text))?.[1] ?? null;
}

const RUN = /(10|[2-9tjqka])([cdhs](?!$|[cdhs]$))?/gi;

export function cardsOf({ text }: Sign): SignCards | null {
  const word = text.replace(/['’]s?$/, '');
  const single = RANK_WORDS[word];
  if (single) return one([{ rank: single, suit: null }]);
  const plural = PLURALS[word] ?? (word.endsWith('s') ? RANK_WORDS[word.slice(0, -1)] : undefined);
  if (plural) return one([{ rank: plural, suit: null }, { rank: plural, suit: null }]);
  return readRun(word);
}

const one = (cards: ToldCard[]): SignCards => ({ cards, isSuited: null, texture: null });

/** Letters behind the last rank say how the suits lie, unless the ranks before have suits of their own. */
function readRun(text: string): SignCards | null {
  if (!/^(?:(?:10|[2-9tjqka])[cdhs]?)+(?:[cdhs]{1,2}|o|of?f|r|x{1,2})?$/i.test(text)) return null;
  const ranks = text.match(/10|[2-9tjqka]/gi)!.length;
  const suits = text.match(/[cdhs]/gi)?.length ?? 0;
  const cards: ToldCard[] = [];
  if (suits > 0 && (suits === ranks || !/[cdhs]{1,3}$/i.test(text) || /[cdhs](?:10|[2-9tjqka])/i.test(text) || ranks === 1)) {
    for (const [, rank, suit] of text.matchAll(/(10|[2-9tjqka])([cdhs])?/gi))
      cards.push({ rank: rankOf(rank!), suit: (suit?.toLowerCase() as Suit) ?? null });
    return one(cards);
  }
  const tail = /(?:[cdhs]{1,3}|of?f?|r|x{1,2})$/i.exec(text)?.[0].toLowerCase() ?? '';
  for (const [rank] of text.slice(0, text.length - tail.length).matchAll(/10|[2-9tjqka]/gi)) cards.push({ rank: rankOf(rank), suit: null });
  if (cards.length === 2 && /^([cdhs])\1$/.test(tail)) for (const card of cards) card.suit = tail[0] as Suit;
  return {
    cards,
    isSuited: cards.length !== 2 || !tail ? null : /^[cdhs]/.test(tail) ? true : /^o/.test(tail) ? false : null,
    texture: cards.length < 3 || !tail ? null : tail === 'r' ? 'rainbow' : /^([cdhs])\1$/.test(tail) ? 'two-tone' : null,
  };
}

const rankOf = (text: string) => (text === '10' ? 'T' : text.toUpperCase());
void RUN;
