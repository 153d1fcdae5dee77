import { cardsOf } from '../../reading/cardsOf';
import { readSigns, type Sign } from '../../reading/signs';
import { splitAdditions } from './playersFix';

/** At the beginning of a sentence: "the third hand in a row" tells of no other one. */
const ANOTHER_HAND =
  /(?<=^|[.!?;\n]\s{0,4})(?:(?:and|then|in|on|the) )*(?:(?:next|second|2nd|third|3rd) hand|hand (?:#|no\.? ?)?(?:[2-9]|two|three)\b(?!-?bet))[:,]?/i;

/** Of a text that tells several hands, the first one, and how many there are. */
export function firstHand(description: string): { text: string; count: number } {
  // What was added belongs to whichever hand is read.
  const { told, additions } = splitAdditions(description);
  const hands = told.split(ANOTHER_HAND).filter(tellsCards);
  return hands.length > 1 ? { text: hands[0] + additions, count: hands.length } : { text: description, count: 1 };
}

/** Whether somebody's two cards stand in a text: "AKo", "kings", "ace king". */
export const tellsCards = (text: string) => readSigns(text).some(isHolding);

function isHolding(_: Sign, at: number, signs: Sign[]): boolean {
  const count = countAt(signs[at]);
  return count === 2 || (count === 1 && countAt(signs[at + 1]) === 1);
}

/** A figure may be anything but for pairs, and "at" is a word. */
function countAt(sign: Sign | undefined): number {
  if (sign?.kind === 'figure') return /^([2-9])\1$/.test(sign.text) ? 2 : 0;
  return sign ? cardCount(sign) : 0;
}

/** How many cards a sign may stand for. "At" and "had" are words. */
export const cardCount = (sign: Sign) =>
  sign.kind !== 'cards' && /^(?!jacks?$)[tjqkacdhs]+$/.test(sign.text) ? 0 : (cardsOf(sign)?.cards.length ?? 0);
