import { type Card, RANKS } from '../../../poker/cards';
import { fnv1a } from '../../../words/fnv1a';
import { capitalized, withoutArticle } from '../../../words/forms';
import texts from './data/storyTexts.json';

/** The same wording for a night whenever it is told, another one for the next night. */
export const pickStoryVariant = (seed: number, key: string, variants: string[]) =>
  variants[fnv1a(`${seed}:${key}`) % variants.length]!;

/** What a text claims in brackets is told only where it holds, else what stands behind the bar: "[A slow drip down to|Finished] -12bb". */
export const tellClaims = (text: string, hold: boolean) =>
  text.replace(/\[([^|\]]*)\|?([^\]]*)\]/g, hold ? '$1' : '$2');

/** "AKs", "T9o", "TT". Empty when a card is missing. */
export function handClassOf([first, second]: Card[]): string {
  if (!first || !second) return '';
  const ranks = [first[0]!, second[0]!].sort((a, b) => RANKS.indexOf(b) - RANKS.indexOf(a)).join('');
  if (first[0] === second[0]) return ranks;
  return ranks + (first[1] === second[1] ? 's' : 'o');
}

/** "AK" */
export const rankLettersOf = (cards: Card[]) => cards.map(card => card[0]).join('');

/** "a boat" becomes "Boat". */
export const asHeadline = (words: string) => capitalized(withoutArticle(words));

const POSITION_WORDS = new Map(Object.entries(texts.positionWords));
const POT_TYPE_WORDS = new Map(Object.entries(texts.potTypeWords));

export const positionWords = (position: string) => POSITION_WORDS.get(position) ?? position.toLowerCase();
export const potTypeWords = (potType: string) => POT_TYPE_WORDS.get(potType) ?? `${potType} pots`;
