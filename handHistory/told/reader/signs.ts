import { sum } from '../../../figures/sums';

/** The smallest piece of a text that means something: a word, a figure, a run of cards or a mark. */
export type Sign = {
  text: string;
  /** Where it begins in the text, and where it ends. */
  at: number;
  end: number;
  /** Nothing parts it from the sign before. */
  isGlued: boolean;
  kind: 'word' | 'cards' | 'figure' | 'mark';
};

const SUIT_SIGNS: Record<string, string> = {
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

const RANK = '(?:10|[2-9tjqka])';
/** "AhKd", "K72r", "T9s", "QQ", "97x": ranks with or without suits, and what people add to say how the suits lie. */
const CARDS = new RegExp(`^(?:${RANK}[cdhs]?)+(?:${RANK}(?:[cdhs]{2,3}|[so]|of?f|r|x{1,2}))?$`, 'i');
/** Words that could be cards by their letters. */
const PLAIN = /^(?:a|that|thats?|jacks?|asks?|tasks?|aha|attacks?|at|ad|ads|ah|ahh|akk?a|taj|had|\d+th)$/i;
/** "$12", "15bb", "2.5x", "25k", "NL100", "b75", "T90K", "40%". */
const FIGURE =
  /^(?:nl|[btp]|us)?[$€£]?(?:\d{1,3}(?:[,'’]\d{3})+|\d+)(?:\.\d+)?(?:[$€£%]|(?:k|m|mm|bbs?|nl|x|c|ct|p|bigs?)(?![a-z]))?%?/i;
const NUMBER_WITH_DOT = /^[$€£]?\.\d+/;

/** Cuts a text into signs. Line breaks count as marks, since they often part the streets. */
export function readSigns(text: string): Sign[] {
  const signs: Sign[] = [];
  let at = 0;
  const add = (length: number, kind: Sign['kind'], shown = text.slice(at, at + length)) => {
    signs.push({ text: shown.toLowerCase(), at, end: at + length, isGlued: at > 0 && !/\s/.test(text[at - 1]!), kind });
    at += length;
  };
  while (at < text.length) {
    const rest = text.slice(at, at + 60);
    const space = /^[^\S\n]+/.exec(rest);
    if (space) at += space[0].length;
    else if (rest[0] === '\n') add(/^\s+/.exec(text.slice(at))![0].length, 'mark', '\n');
    else readNext(rest, add);
  }
  return signs;
}

/** "Kd5c3h7s": card by card. What stands behind the last one belongs to it. */
const cardsInRow = (word: string) =>
  (word.match(/(?:10|[2-9tjqka])(?:[^\dtjqka]*)/gi) ?? [word]).map(text => ({ text, length: text.length }));

/** "9.9.2" is no figure. */
const DOTTED = /^(?:10|[2-9tjqka])(?:\.(?:10|[2-9tjqka])){2}(?![\d.]\d|\p{L})/iu;

function readNext(rest: string, add: (length: number, kind: Sign['kind'], shown?: string) => void): void {
  const dotted = DOTTED.exec(rest)?.[0];
  if (dotted) return add(dotted.length, 'cards', dotted.replaceAll('.', ''));
  const cards = suitedRun(rest);
  if (cards) return addRun(cards, add);
  const word = /^[\p{L}\d]+(?:['’][\p{L}]+)*/u.exec(rest)?.[0] ?? '';
  const figure = (FIGURE.exec(rest) ?? NUMBER_WITH_DOT.exec(rest))?.[0] ?? '';
  const isFigureAlone = figure && !/^[\p{L}\d]/u.test(rest.slice(figure.length));
  if (word && CARDS.test(word) && !PLAIN.test(word) && figure.length <= word.length && !/^\d+[cx]$/i.test(word)) {
    // "25" and "972" may be either.
    if (/^\d+$/.test(word)) return add(word.length, 'figure');
    return addRun(cardsInRow(word), add);
  }
  if (isFigureAlone) return add(figure.length, 'figure');
  const digits = /^\d+(?:\.\d+)?/.exec(rest)?.[0];
  // "3bet" and "2nd" are words, "12to" is a slip.
  if (digits && digits.length > 1 && word.length > digits.length) return add(digits.length, 'figure');
  if (word) return add(word.length, 'word');
  const mark = /^(?:\.{2,}|…|[^\s])/u.exec(rest)![0];
  return add(mark.length, 'mark');
}

/** Six cards in a row are a flop, a turn, a river and whatever follows: each is pointed at by itself. */
function addRun(cards: SuitedCard[], add: (length: number, kind: Sign['kind'], shown?: string) => void): void {
  const parts = cards.length > 3 ? [cards.slice(0, 3), ...cards.slice(3).map(card => [card])] : [cards];
  for (const part of parts) add(sum(part.map(({ length }) => length)), 'cards', part.map(({ text }) => text).join(''));
}

type SuitedCard = { length: number; text: string };
const SUIT_SIGN = '[♠♤♣♧♥♡❤♦♢][\\uFE0E\\uFE0F]?';
/** Web pages leave such words behind where they show a picture: "AClub Suit", "K:heart:", "{J-Spades}". */
const SUIT_NAME = '(?:spade|heart|diamond|club)s?';
const SUITED_CARD = new RegExp(`^(10|[2-9TJQKA])?(${SUIT_SIGN}|[-:[]?${SUIT_NAME}(?:\\s?suit\\b|[:\\]}]))`, 'iu');
const SUIT_FIRST = new RegExp(
  `^(${SUIT_SIGN}|${SUIT_NAME}\\s)(10|[2-9TJQKA])(?=$|[^\\p{L}\\d♠♤♣♧♥♡❤♦♢]|${SUIT_NAME}|${SUIT_SIGN}\\d?[TJQKA]?[^\\p{L}])`,
  'iu',
);

/** "A♠K♦", "10♥" and "♠A": with letters for the suits. */
function suitedRun(rest: string): SuitedCard[] | null {
  const cards: SuitedCard[] = [];
  for (let at = 0; ; ) {
    const here = rest.slice(at);
    const [first, suitBefore, rankBehind] = SUIT_FIRST.exec(here) ?? [];
    const [whole = first, rank = rankBehind ?? '', suit = suitBefore] = (!first && SUITED_CARD.exec(here)) || [];
    if (!whole) return cards.length > 0 ? cards : null;
    const letter = SUIT_SIGNS[suit![0]!] ?? /[a-z]/i.exec(suit!)![0].toLowerCase();
    cards.push({ length: whole.length, text: rank + letter });
    at += whole.length;
  }
}
