import { sum } from '../figures/sums';

/** The smallest piece of a text that means something: a word, a figure, a run of cards or a mark. */
export type Sign = {
  /** In small letters, and with letters for the signs of suits. */
  text: string;
  kind: 'word' | 'cards' | 'figure' | 'mark';
  /** Nothing parts it from the sign before. */
  isGlued: boolean;
  /**
   * In a talk, signs of the message before only help to understand this one. So do those of the hand beside it, where what was spoken of
   * last is marked.
   */
  said?: 'earlier' | 'hand' | 'spoken';
};

type Piece = { length: number; kind: Sign['kind']; text?: string };

/** Cuts a text into signs. Line breaks count as marks, since they often part the streets. */
export function readSigns(written: string): Sign[] {
  const typed = written.replace(/(?<=\d)½/g, '.5').replace(/[½⅓⅔¼¾×]/g, letter => IN_KEYS[letter]!);
  const text = LOST_SUITS.test(typed) ? typed.replace(LOST_SUIT, '') : typed;
  const signs: Sign[] = [];
  let at = 0;
  while (at < text.length) {
    const space = /^[^\S\n]+/.exec(text.slice(at, at + 60));
    if (space) {
      at += space[0].length;
      continue;
    }
    for (const { length, kind, text: shown = text.slice(at, at + length) } of piecesAt(text, at)) {
      signs.push({ text: shown.toLowerCase(), kind, isGlued: at > 0 && !/\s/.test(text[at - 1]!) });
      at += length;
    }
  }
  return signs.flatMap((sign, at) => (isSuitedPair(signs, at) ? suited(sign) : seatInTheMiddle(sign, signs)));
}

/** "9,8s" and "9 8s" are suited, and no spade is among them. */
function isSuitedPair(signs: readonly Sign[], at: number): boolean {
  if (!/^(?:10|[2-9tjqka])s$/.test(signs[at]!.text)) return false;
  const first = at - (/^[,-]$/.test(signs[at - 1]?.text ?? '') && signs[at]!.isGlued ? 2 : 1);
  const isRank = (place: number) => /^(?:10|[2-9tjqka])$/.test(signs[place]?.text ?? '');
  const isCard = (place: number) => signs[place]?.kind === 'cards' || isRank(place);
  return isRank(first) && !isCard(first - 1) && !isCard(first - 2) && !isCard(at + 1) && !isCard(at + 2);
}
const suited = (sign: Sign): Sign[] => [
  { ...sign, text: sign.text.slice(0, -1) },
  { text: 'suited', kind: 'word', isGlued: true },
];

/** "MP3" sits before the cutoff, and so does "MP2" where there is no "MP3". "MP1" alone may sit anywhere. */
function seatInTheMiddle(sign: Sign, signs: readonly Sign[]): Sign {
  const number = middleNumber(sign);
  const last = number && Math.max(...signs.map(middleNumber));
  return number && last > 1 ? { ...sign, text: ['hijack', 'lojack', 'utg2'][last - number]! } : sign;
}
const middleNumber = ({ text }: Sign) => Number(/^mp([123])$/.exec(text)?.[1] ?? 0);

/** What no keyboard has, as others type it. */
const IN_KEYS: Record<string, string> = { '½': '1/2', '⅓': '1/3', '⅔': '2/3', '¼': '1/4', '¾': '3/4', '×': 'x' };

const RANK = '(?:10|[2-9tjqka])';
/** "K?-7?-2?", "AxJx": some pages lose the signs of suits. */
const LOST_SUITS = /(?<![\p{L}\d])(?:(?:10|[2-9TJQKA])\?[-, ]?){2}|(?<![\p{L}\d])(?:(?:10|[2-9TJQKA])x){2}/u;
const LOST_SUIT = /(?<=(?<![\p{L}\d$€£?])(?:(?:10|[2-9TJQKA])[?x]?[-, ]?){0,4}(?:10|[2-9TJQKA]))[?x](?![\p{Ll}])/gu;
/** "AhKd", "K72r", "T9s", "QQ", "97x": ranks with or without suits, and what people add to say how the suits lie. */
const CARDS = new RegExp(`^(?:${RANK}[cdhs]?)+(?:${RANK}(?:[cdhs]{2,3}|[so]|of?f|r|x{1,2}))?$`, 'i');
/** Words that could be cards by their letters, and "5c", "2x". */
const PLAIN = /^(?:a|to|that|thats?|jacks?|asks?|tasks?|aha|attacks?|at|ad|ads|ah|ahh|akk?a|taj|had|\d+th|\d+[cx])$/i;
/** "9.9.2" is no figure. */
const DOTTED = /^(?:10|[2-9tjqka])(?:\.(?:10|[2-9tjqka])){2}(?![\d.]\d|\p{L})/iu;
/** "$12", "15bb", "2.5x", "25k", "NL100", "b75", "T90K", "40%", ".75". */
const FIGURE =
  /^(?:(?:nl|[bprt]|us)?[$€£]?(?:\d{1,3}(?:[,'’]\d{3})+|\d+)(?:\.\d+)?(?:[$€£%]|(?:k|m|mm|bbs?|nl|x|c|ct|p|bigs?)(?![a-z]))?%?|[$€£]?\.\d+)/i;

function piecesAt(whole: string, at: number): Piece[] {
  const text = whole.slice(at, at + 60);
  if (text[0] === '\n') return [{ length: /^\s+/.exec(whole.slice(at))![0].length, kind: 'mark', text: '\n' }];
  const dotted = DOTTED.exec(text)?.[0];
  if (dotted) return [{ length: dotted.length, kind: 'cards', text: dotted.replaceAll('.', '') }];
  const suited = suitedCards(text);
  if (suited.length > 0) return partBoard(suited);

  const word = /^[\p{L}\d]+(?:['’]\p{L}+)*/u.exec(text)?.[0] ?? '';
  const figure = FIGURE.exec(text)?.[0] ?? '';
  // "Pocket 8's"
  const pair = /^([2-9tjqka]|10)['’]s\b/i.exec(text);
  if (pair) return [{ length: pair[0].length, kind: 'word', text: PAIR_WORDS[pair[1]!.toLowerCase()]! }];
  // "K92tt" isn't full of tens.
  const twoTone = /^((?:10|[2-9tjqka]){3})tt$/i.exec(word)?.[1];
  if (twoTone) {
    return [
      { length: twoTone.length, kind: 'cards' },
      { length: 2, kind: 'word', text: 'two-tone' },
    ];
  }
  if (CARDS.test(word) && !PLAIN.test(word) && figure.length <= word.length) {
    // "25" and "972" may be either.
    return /^\d+$/.test(word) ? [{ length: word.length, kind: 'figure' }] : partBoard(cardsInRow(word));
  }
  if (figure && !/^[\p{L}\d]/u.test(text.slice(figure.length))) return [{ length: figure.length, kind: 'figure' }];
  // "3bet" and "2nd" are words, "12to" is a slip.
  const digits = /^\d{2,}(?:\.\d+)?/.exec(text)?.[0] ?? '';
  if (digits && word.length > digits.length) return [{ length: digits.length, kind: 'figure' }];
  if (word) return [{ length: word.length, kind: 'word' }];
  return [{ length: /^(?:\.{2,}|.)/su.exec(text)![0].length, kind: 'mark' }];
}

type CardPiece = { length: number; text: string };

const PAIR_WORDS: Record<string, string> = {
  ...{ 2: 'deuces', 3: 'threes', 4: 'fours', 5: 'fives', 6: 'sixes', 7: 'sevens', 8: 'eights', 9: 'nines', 10: 'tens' },
  ...{ t: 'tens', j: 'jacks', q: 'queens', k: 'kings', a: 'aces' },
};

/** Six cards in a row are a flop, a turn, a river and whatever follows: each is pointed at by itself. */
function partBoard(cards: CardPiece[]): Piece[] {
  const parts = cards.length > 3 ? [cards.slice(0, 3), ...cards.slice(3).map(card => [card])] : [cards];
  return parts.map(part => ({
    length: sum(part.map(({ length }) => length)),
    kind: 'cards',
    text: part.map(({ text }) => text).join(''),
  }));
}

/** "Kd5c3h7s": card by card. What stands behind the last one belongs to it. */
const cardsInRow = (word: string): CardPiece[] =>
  (word.match(/(?:10|[2-9tjqka])[^\dtjqka]*/gi) ?? [word]).map(text => ({ text, length: text.length }));

const SUIT_LETTERS: Record<string, string> = {
  '♠': 's',
  '♤': 's',
  '♣': 'c',
  '♧': 'c',
  '♥': 'h',
  '♡': 'h',
  '❤': 'h',
  '♦': 'd',
  '♢': 'd',
};
const SUIT_SIGN = '[♠♤♣♧♥♡❤♦♢][\\uFE0E\\uFE0F]?';
/** Web pages leave such words behind where they show a picture: "AClub Suit", "K:heart:", "{J-Spades}", "9clubs". */
const SUIT_NAME = '(?:spade|heart|diamond|club)s?';
const SUITED_CARD = new RegExp(
  `^(10|[2-9TJQKA])?(?:(?<=\\w) (?=${SUIT_SIGN}))?(${SUIT_SIGN}|[-:[]?${SUIT_NAME}(?:\\s?suit(?:\\b|(?=(?:10|[2-9TJQKA])${SUIT_NAME}))|[:\\]}])|(?<=[\\dTJQKA])${SUIT_NAME}\\b)`,
  'iu',
);
const SUIT_FIRST = new RegExp(
  `^(${SUIT_SIGN}|${SUIT_NAME}\\s)(10|[2-9TJQKA])(?=$|[^\\p{L}\\d♠♤♣♧♥♡❤♦♢]|${SUIT_NAME}|${SUIT_SIGN}\\d?[TJQKA]?[^\\p{L}])`,
  'iu',
);

/** "A♠K♦", "10♥" and "♠A". */
function suitedCards(text: string): CardPiece[] {
  const cards: CardPiece[] = [];
  for (let at = 0; ; ) {
    const here = text.slice(at);
    const [first, suitBefore, rankBehind] = SUIT_FIRST.exec(here) ?? [];
    const [whole = first, rank = rankBehind ?? '', suit = suitBefore] = (!first && SUITED_CARD.exec(here)) || [];
    if (!whole) return cards;
    const letter = SUIT_LETTERS[suit![0]!] ?? /[a-z]/i.exec(suit!)![0].toLowerCase();
    cards.push({ length: whole.length, text: rank + letter });
    at += whole.length;
  }
}
