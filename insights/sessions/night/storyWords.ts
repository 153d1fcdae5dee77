import { type Card, RANKS } from '../../../poker/cards';
import texts from './data/storyTexts.json';

/** The same wording for a night whenever it is told, another one for the next night. */
export function pickStoryVariant(seed: number, key: string, variants: string[]): string {
  if (variants.length < 2) return variants[0]!;
  let hash = 2166136261;
  for (const unit of `${seed}:${key}`.split('')) hash = Math.imul(hash ^ unit.charCodeAt(0), 16777619);
  return variants[(hash >>> 0) % variants.length]!;
}

/** Puts the words into the places of a text such as "Ran {n} tables at once". */
export const fillStory = (text: string, words: Record<string, string | number>) =>
  text.replace(/\{(\w+)\}/g, (_, name: string) => String(words[name]));

/** "AKs", "T9o", "TT". Empty when a card is missing. */
export function handClassOf([first, second]: Card[]): string {
  if (!first || !second) return '';
  const ranks = [first[0]!, second[0]!].sort((a, b) => RANKS.indexOf(b) - RANKS.indexOf(a)).join('');
  if (first[0] === second[0]) return ranks;
  return ranks + (first[1] === second[1] ? 's' : 'o');
}

/** "AK" */
export const rankLettersOf = (cards: Card[]) => cards.map(card => card[0]).join('');

export const capitalized = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

/** "a boat" becomes "Boat". */
export const asHeadline = (words: string) => capitalized(words.replace(/^an? /, ''));

const POSITION_WORDS = new Map(Object.entries(texts.positionWords));
const POT_TYPE_WORDS = new Map(Object.entries(texts.potTypeWords));

export const positionWords = (position: string) => POSITION_WORDS.get(position) ?? position.toLowerCase();
export const potTypeWords = (potType: string) => POT_TYPE_WORDS.get(potType) ?? `${potType} pots`;
