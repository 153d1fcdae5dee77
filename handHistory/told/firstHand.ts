import { readDescription } from './readDescription';

const ANOTHER_HAND = /\b(?:(?:the )?(?:next|second|2nd|third|3rd) hand|hand (?:#|no\.? ?)?(?:[2-9]|two|three))\b[:,]?/i;
/** What the screens put behind a description belongs to whichever hand is read. */
const ADDITIONS = /\n\s*(?:Correction|Additional info):.*$/is;

/** Of a text that tells several hands, the first one, and how many there are. */
export function firstHand(description: string): { text: string; count: number } {
  const [additions = ''] = ADDITIONS.exec(description) ?? [];
  const parts = description.slice(0, description.length - additions.length).split(ANOTHER_HAND);
  const hands = parts.length > 1 ? parts.filter(part => readDescription(part).cards.size > 0) : [];
  return hands.length > 1 ? { text: hands[0] + additions, count: hands.length } : { text: description, count: 1 };
}
