import type { Suit } from '../../../../poker/cards';
import { COLOURS, suitOf } from '../../../../reading/cardsOf';
import { RANK_WORDS } from '../../../../reading/cardWords';
import type { Sign } from '../../../../reading/signs';
import type { ToldHolding } from '../../line';
import type { Pointed } from '../lineOf';
import { textOf } from './suits';

const RANKS = `(${Object.keys(RANK_WORDS).join('|')}|[akqjt2-9]|10)`;
const SUITS = '((?:spade|heart|diamond|club)s?)';
/** "My ace is a club" */
const OF_CARD = new RegExp(`\\bmy ${RANKS} (?:is|was) (?:also )?an? ${SUITS}\\b`, 'g');
/** "The king being a heart": behind the flop that may be a card of the board. */
const OF_CARD_BEFORE = new RegExp(`\\b${RANKS} being an? ${SUITS}\\b`, 'g');
const HOLDS = '(?: do| does)? (?:have|has|had|hold|holds)';
/** Where nobody says "I", "he" may be the hero. */
const TELLERS = { first: '\\b(?:i|we|you)', third: '\\b(?:he|she|you)' };
/** "Both red", "A red ace. The other one is red, too" */
const OF_PAIR_BEFORE = new RegExp(`\\bboth (?:are |were )?(red|black)\\b|\\b(red|black) ${RANKS}\\b.{0,80}\\b\\2\\b`);
const OF_PAIR = /\bmy \w+ (?:are|were) both (red|black)\b/;

/** Gives the player's cards the suits that the text tells apart from them. */
export function withOwnSuits(held: ToldHolding | null, signs: readonly Sign[], pointed: Pointed): ToldHolding | null {
  if (!held || held.cards.every(({ suit }) => suit)) return held;
  const flop = Math.min(signs.length, ...[...pointed].flatMap(([at, word]) => (word === 'flop' ? at : [])));
  const [text, before] = [textOf(signs), textOf(signs.slice(0, flop))];
  const [first, second] = held.cards;
  const suits: (Suit | null)[] = [first.suit, second.suit];
  const holds = `${/\b(?:i|my|we)\b/.test(text) ? TELLERS.first : TELLERS.third}${HOLDS}`;
  // "I do have the king of clubs"
  const ofHolding = new RegExp(`${holds} the ${RANKS} of ${SUITS}\\b`, 'g');
  const told = [...text.matchAll(OF_CARD), ...text.matchAll(ofHolding), ...before.matchAll(OF_CARD_BEFORE)];
  for (const [, rank, suit] of told) {
    const place = held.cards.findIndex((card, i) => card.rank === rankCalled(rank!) && !suits[i]);
    if (place >= 0) suits[place] = suitCalled(suit!);
  }
  // "And I have clubs"
  const both = held.isSuited ? new RegExp(`${holds} (?:the )?${SUITS}(?! draw)\\b`).exec(text)?.[1] : undefined;
  const pair = first.rank === second.rank ? (OF_PAIR.exec(text) ?? OF_PAIR_BEFORE.exec(before)) : null;
  const colour = pair && COLOURS[(pair[1] ?? pair[2])!];
  const rest = both ? [suitCalled(both), suitCalled(both)] : (colour ?? []);
  return {
    ...held,
    cards: [
      { ...first, suit: suits[0] ?? rest[0] ?? null },
      { ...second, suit: suits[1] ?? rest[1] ?? null },
    ],
  };
}

const rankCalled = (word: string) => RANK_WORDS[word] ?? (word === '10' ? 'T' : word.toUpperCase());
const suitCalled = (word: string) => suitOf({ text: word, kind: 'word', isGlued: false });
