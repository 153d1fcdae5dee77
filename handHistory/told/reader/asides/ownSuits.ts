import type { Suit } from '../../../../poker/cards';
import { RANK_WORDS } from '../../cardWords';
import type { ToldHolding } from '../../line';
import { COLOURS, suitOf } from '../cardsOf';
import type { Sign } from '../signs';

const RANKS = `(${Object.keys(RANK_WORDS).join('|')}|[akqjt2-9]|10)`;
const SUITS = '((?:spade|heart|diamond|club)s?)';
/** "My ace is a club", "the king being a heart" */
const OF_CARD = new RegExp(`\\b${RANKS} (?:is|was|being) (?:also )?an? ${SUITS}\\b`, 'g');
const HOLDS = '(?: do| does)? (?:have|has|had|hold|holds)';
/** Where nobody says "I", "he" may be the hero. */
const TELLERS = { first: '\\b(?:i|we|you)', third: '\\b(?:he|she|you)' };
/** "They're both red", "A red ace. The other one is red, too" */
const OF_PAIR = new RegExp(`\\bboth (?:are |were )?(red|black)\\b|\\b(red|black) ${RANKS}\\b.{0,80}\\b\\2\\b`);

/** Gives the player's cards the suits that the text tells apart from them. */
export function withOwnSuits(held: ToldHolding | null, signs: readonly Sign[]): ToldHolding | null {
  if (!held || held.cards.every(({ suit }) => suit)) return held;
  const text = signs.map(sign => sign.text).join(' ');
  const [first, second] = held.cards;
  const suits: (Suit | null)[] = [first.suit, second.suit];
  const holds = `${/\b(?:i|my|we)\b/.test(text) ? TELLERS.first : TELLERS.third}${HOLDS}`;
  // "I do have the king of clubs"
  const ofCard = [OF_CARD, new RegExp(`${holds} the ${RANKS} of ${SUITS}\\b`, 'g')];
  for (const [, rank, suit] of ofCard.flatMap(said => [...text.matchAll(said)])) {
    const place = held.cards.findIndex((card, i) => card.rank === rankCalled(rank!) && !suits[i]);
    if (place >= 0) suits[place] = suitCalled(suit!);
  }
  // "And I have clubs"
  const both = held.isSuited ? new RegExp(`${holds} (?:the )?${SUITS}(?! draw)\\b`).exec(text)?.[1] : undefined;
  const pair = first.rank === second.rank ? OF_PAIR.exec(text) : null;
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
