import type { Card, HoleCards } from '../parsedHand';

/** The cards between the next pair of brackets: "[Ah Kd]", "[ Ah, Kd ]" or "[10h 9s]". None without brackets. */
export function readCards(text: string, from = 0): Card[] {
  const open = text.indexOf('[', from);
  const close = text.indexOf(']', open);
  if (open === -1 || close === -1) return [];
  const cards: Card[] = [];
  for (let at = open + 2; at < close; at++) {
    if (!SUITS.has(text.charCodeAt(at))) continue;
    cards.push(text[at - 1] === '0' ? `T${text[at]}` : text.slice(at - 1, at + 1));
  }
  return cards;
}

/** Two cards. Other games deal more, and a player may show only one: that is no hold'em hand. */
export function holeCards([card1, card2, ...others]: Card[]): HoleCards | undefined {
  return card1 && card2 && others.length === 0 ? { card1, card2 } : undefined;
}

const SUITS = new Set(Array.from('cdhs', suit => suit.charCodeAt(0)));
