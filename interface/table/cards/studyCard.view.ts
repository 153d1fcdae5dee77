import { RANKS } from '../../../poker/cards';

const SYMBOLS: ReadonlyMap<string, string> = new Map([
  ['c', '♣'],
  ['d', '♦'],
  ['h', '♥'],
  ['s', '♠'],
]);

/** A card as the study screens write it: "T", not "10". */
export function cardFace(card: string) {
  const [rank = '?', suit = 's'] = card;
  return { rank, suit, symbol: SYMBOLS.get(suit) ?? '?', red: suit === 'd' || suit === 'h' };
}

/** The two cards of a combo such as "KdAh", the higher first. */
export const comboFaces = (combo: string) =>
  [combo.slice(0, 2), combo.slice(-2)]
    .sort((a, b) => RANKS.indexOf(b.charAt(0)) - RANKS.indexOf(a.charAt(0)))
    .map(cardFace);
