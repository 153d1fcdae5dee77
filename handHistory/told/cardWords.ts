/*
 * Recognizes a flop, a single card or a two-card holding at a given place in a text. Each reader
 * tries sticky patterns at exactly that place and answers null when none fits, or else what it
 * read and the place behind it, from which the caller can go on. The patterns are put together
 * from shared pieces for ranks and suits, and whatever they catch goes through `cardOf`, which
 * brings letters, digits and words to one form. A suit that isn't told stays null.
 */
import { RANKS, type Suit } from '../../poker/cards';
import { capitalized } from '../../words/forms';
import type { ToldCard, ToldHolding, ToldTexture } from './toldHand';

/** Reads cards as players write them: "K92", "Ks 9h 2d", "ace king of spades", "pocket tens". */

export const RANK_WORDS: Record<string, string> = {
  ace: 'A',
  king: 'K',
  queen: 'Q',
  jack: 'J',
  ten: 'T',
  nine: '9',
  eight: '8',
  seven: '7',
  six: '6',
  five: '5',
  four: '4',
  three: '3',
  trey: '3',
  two: '2',
  deuce: '2',
};
/** The words for ranks, also with a capital as at the beginning of a sentence. */
const WORD = Object.keys(RANK_WORDS)
  .flatMap(word => [word, capitalized(word)])
  .join('|');
const SUIT_WORD = 'spades?|hearts?|diamonds?|clubs?';

/** One card. A small "a" is an article, unless a suit stands behind it. */
const RANK = `(?:10|[2-9TJQKAtjqk]|a(?=[shdc]\\b)|(?:${WORD})(?![a-z]))`;
/**
 * A suit letter must not run on into a word or into more suit letters. That is why the first "h"
 * of "J86hh" isn't taken as the suit of the six.
 */
const SUIT = `(?:[shdc](?![a-z])|\\s+of\\s+(?:${SUIT_WORD})(?![a-z]))`;
/**
 * Brings exactly two groups, the rank and the suit. `FLOP` counts on that number.
 */
const CARD = `(${RANK})(${SUIT})?`;
/** What may stand between two cards. */
const GAP = '[\\s,/-]{0,2}';
/**
 * Behind a digit these words make it a count, as in "3 players" or "2 callers".
 */
const COUNTED = 'players?|way|callers?|limpers?|people|more|left';
/** A number that goes on, or has a unit, is no card. In "river Q bb bets" the big blind acts. */
const END =
  '(?![\\w%$]|[.,/]\\d|x\\b|\\s*(?:bbs?(?! (?:bet|check|lead|jam|shove|donk|call|raise|fold)s?)|times|big blinds?|bigs|blinds|' +
  `${COUNTED})\\b)`;

/**
 * Asked from the top, and the first that fits wins. Three suit letters such as "hhh" fit none of
 * them: they give each card its suit but no texture.
 */
const TEXTURES: [words: RegExp, texture: ToldTexture][] = [
  [/^(?:r|rb)$|rainbow/i, 'rainbow'],
  [/^(?:tt|([shdc])\1)$|two-?\s?tone|2-?\s?tone|flush ?draw|(?:two|2) (?:spades|hearts|diamonds|clubs)/i, 'two-tone'],
  [/^m$|mono(?:tone)?|(?:all|three|3) (?:spades|hearts|diamonds|clubs)/i, 'monotone'],
];

type ReadFlop = { cards: ToldCard[]; texture?: ToldTexture; end: number };

/**
 * The three cards fill groups 1 to 6 and the tail is group 7, so `\8` repeats the letter caught
 * inside the tail: "hh" passes, "hs" doesn't. Another group in `CARD` would shift this number. The
 * end keeps out figures such as "225 bb" or "225%", and a 3 that belongs to "3-bet".
 */
const FLOP = new RegExp(
  `${CARD}${GAP}${CARD}${GAP}${CARD}(?:\\s?([shdc]{3}|([shdc])\\8|r|rb|tt|m)(?![a-z]))?(?![\\w%]|[.,]\\d|-?bets?\\b|\\s*(?:bbs?|${COUNTED})\\b)`,
  'y',
);
const TEXTURE =
  /[\s,(]*(?:with )?(rainbow|two-?\s?tone|2-?\s?tone|mono(?:tone)?|(?:all|two|three|2|3) (?:spades|hearts|diamonds|clubs))/iy;

/**
 * Words behind the flop decide the texture before a short tail does. In "J86 with two hearts" the
 * text behind gives "two hearts", hence two-tone, and the "h" after the space is doubled to "hh".
 */
export function readFlop(text: string, at: number): ReadFlop | null {
  const match = matchAt(FLOP, text, at);
  if (!match) return null;
  const [whole, r1, s1, r2, s2, r3, s3, tail = ''] = match;
  const behind = matchAt(TEXTURE, text, at + whole.length);
  const texture = textureOf(behind?.[1] ?? tail);
  // "J86 with two hearts", "J86hh": any two of them.
  const suited = /^[shdc]/i.test(tail)
    ? tail
    : /(?<= )[shdc]/i.exec(behind?.[1] ?? '')?.[0].repeat(texture === 'monotone' ? 3 : 2);
  // The letters go to the cards from left to right, and only if no card names its own suit:
  // "J86hh" becomes Jh, 8h and a six without a suit, "K72hsd" becomes Kh, 7s and 2d.
  const suits = suited && !s1 && !s2 && !s3 ? [...suited.toLowerCase()] : [s1, s2, s3];
  const cards = [r1, r2, r3].map((rank, i) => cardOf(rank!, suits[i]));
  return { cards, ...(texture && { texture }), end: at + whole.length + (behind?.[0].length ?? 0) };
}

const textureOf = (words: string): ToldTexture | undefined => TEXTURES.find(([pattern]) => pattern.test(words))?.[1];

const ONE_CARD = new RegExp(`${CARD}${END}`, 'y');

/**
 * "9h" gives the nine of hearts and a place two characters on; "9.5" and "9 players" give null.
 */
export function readCard(text: string, at: number): { card: ToldCard; end: number } | null {
  const match = matchAt(ONE_CARD, text, at);
  return match && { card: cardOf(match[1]!, match[2]), end: at + match[0].length };
}

const LETTER = '(?:10|[2-9TJQKAtjqka])';
/**
 * Allows "Ah-Kd", "Ah, Kd", "Ah and Kd" and "AhKd" alike.
 */
const LINK = '(?:\\s*(?:-|,|/|\\band\\b|&)\\s*|\\s*)';
/** How two cards go together, behind them. */
const SUITED = `(?:\\s*-?\\s*(suited|s(?![a-z])|off-?\\s?suite?d?|o(?![a-z])|off(?![a-z])|of\\s+(?:${SUIT_WORD})))?`;

type HoldingRule = { pattern: RegExp; read: (match: RegExpExecArray) => ToldHolding };
/**
 * Tried in this order at the same place; the first match wins. `read` gets the groups of its own
 * pattern, so the two must be changed together.
 */
const HOLDINGS: HoldingRule[] = [
  {
    // "AhKd", "Ah Kd"
    pattern: new RegExp(`(${LETTER})([shdc])${LINK}(${LETTER})([shdc])(?![a-z\\d])`, 'iy'),
    // `isSuited` stays null because the cards carry their suits themselves.
    read: ([, r1, s1, r2, s2]) => ({ cards: [cardOf(r1!, s1), cardOf(r2!, s2)], isSuited: null }),
  },
  {
    // "9-8 suited"
    pattern: new RegExp(`(${LETTER})-(${LETTER})(?= (?:suited|off))${SUITED}`, 'iy'),
    // The pattern asks for "suited" or "off" behind the cards, so a bare "9-8" isn't taken for a
    // holding.
    read: ([, r1, r2, words]) => classOf(r1!, r2!, words),
  },
  {
    // "K9hh"
    pattern: new RegExp(`(${LETTER})(${LETTER})([shdc])([shdc])(?![a-z\\d])`, 'iy'),
    read: ([, r1, r2, s1, s2]) => ({ cards: [cardOf(r1!, s1), cardOf(r2!, s2)], isSuited: null }),
  },
  {
    // "pocket tens", "a pair of 8s", "a set of 8s"
    pattern: new RegExp(
      `(?:pocket|pair of|set of|wired)\\s+(?:(${LETTER})(?:['’]?s)?|(${WORD})(?:e?s)?|(sixes))(?![a-z\\d])`,
      'iy',
    ),
    // In "pocket tens" the single letter "t" is tried first, but the letter behind it rules it
    // out, and the whole word is taken.
    read: ([, letter, word, sixes]) => pairOf(letter ?? word ?? (sixes && 'six')!),
  },
  {
    // "ace king suited", "ace-king of spades"
    pattern: new RegExp(`(${WORD})(?:\\s*-\\s*|\\s+)(${WORD})(?![a-z])${SUITED}`, 'iy'),
    read: ([, r1, r2, words]) => classOf(r1!, r2!, words),
  },
  {
    // "AKs", "T9 suited", "88". "at" and "as" are words.
    pattern: new RegExp(`(?!a[ts](?![a-z]))(${LETTER})(${LETTER})${SUITED}(?![a-z\\d%]|[.,]\\d)`, 'iy'),
    // The end of the pattern keeps "55%" and "22.5" from being read as pairs.
    read: ([, r1, r2, words]) => classOf(r1!, r2!, words),
  },
  {
    pattern: /(?:(rockets|bullets)|(cowboys)|(ladies)|(snowmen)|(ducks))(?![a-z])/iy,
    // The place of the group that matched picks the rank: "ducks" is the fifth, hence "2".
    read: match => pairOf(['A', 'K', 'Q', '8', '2'][match.slice(1).findIndex(word => word !== undefined)]!),
  },
  {
    pattern: /(ace|king|queen|jack|ten|nine|eight|seven|five|four|three|deuce|two)s(?![a-z])|(sixes)(?![a-z])/iy,
    // "sixes" has a group of its own, which leaves `word` undefined, and the default steps in.
    read: ([, word = 'six']) => pairOf(word),
  },
];

export function readHolding(text: string, at: number): { holding: ToldHolding; end: number } | null {
  for (const { pattern, read } of HOLDINGS) {
    const match = matchAt(pattern, text, at);
    if (match) return { holding: read(match), end: at + match[0].length };
  }
  return null;
}

/**
 * The second card is a copy, so giving one a suit later doesn't change the other. Two cards of one
 * rank can't be suited.
 */
function pairOf(rank: string): ToldHolding {
  const card = cardOf(rank);
  return { cards: [card, { ...card }], isSuited: false };
}

/**
 * "ace king of spades" gives both cards the spade and counts as suited, "AKo" is offsuit, and "AK"
 * alone leaves it open with null. The suit has to be asked before `/^o/`, which "of spades" would
 * match too.
 */
function classOf(first: string, second: string, words = ''): ToldHolding {
  const suit = suitOf(/of\s+(\w+)/i.exec(words)?.[1]);
  const cards: ToldHolding['cards'] = [cardOf(first, suit ?? undefined), cardOf(second, suit ?? undefined)];
  if (cards[0].rank === cards[1].rank) return { cards, isSuited: false };
  return { cards, isSuited: suit !== null || /^s/i.test(words) ? true : /^o/i.test(words) ? false : null };
}

/**
 * "10", "ten" and "t" all become "T". What isn't among `RANKS` gets a null rank.
 */
function cardOf(rank: string, suit?: string): ToldCard {
  const name = rank.toLowerCase();
  const letter = RANK_WORDS[name] ?? (name === '10' ? 'T' : name.toUpperCase());
  return { rank: RANKS.includes(letter) ? letter : null, suit: suitOf(suit) };
}

/** "s", " of spades" or "spades". */
const suitOf = (words?: string): Suit | null =>
  words ? (words.toLowerCase().replace(/^\s*of\s+/, '')[0] as Suit) : null;

/**
 * The patterns are shared and remember where they last stopped, so the place is set anew before
 * each use. It only counts for patterns with the "y" flag; without it the search would begin at
 * the start of the text.
 */
function matchAt(pattern: RegExp, text: string, at: number): RegExpExecArray | null {
  pattern.lastIndex = at;
  return pattern.exec(text);
}
