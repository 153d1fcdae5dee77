import { cardsOf } from '../../reading/cardsOf';
import { readSigns, type Sign } from '../../reading/signs';

/** At the beginning of a sentence: "the third hand in a row" tells of no other one. */
const ANOTHER_HAND =
  /(?<=^|[.!?;\n]\s*)(?:(?:and|then|in|on|the) )*(?:(?:next|second|2nd|third|3rd) hand|hand (?:#|no\.? ?)?(?:[2-9]|two|three)\b(?!-?bet))[:,]?/i;
/** What the screens put behind a description belongs to whichever hand is read. */
const ADDITIONS = /\n\s*(?:Correction|Additional info):.*$/is;

/** Of a text that tells several hands, the first one, and how many there are. */
export function firstHand(description: string): { text: string; count: number } {
  const [additions = ''] = ADDITIONS.exec(description) ?? [];
  const hands = description
    .slice(0, description.length - additions.length)
    .split(ANOTHER_HAND)
    .filter(tellsCards);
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
  const isCards = sign && (sign.kind === 'cards' || !/^[tjqkacdhs]+$/.test(sign.text));
  return isCards ? (cardsOf(sign)?.cards.length ?? 0) : 0;
}
