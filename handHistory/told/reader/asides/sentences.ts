import type { Sign } from '../../../../reading/signs';

/** What stands before a sign in its sentence. */
export function sentenceBefore(signs: readonly Sign[], at: number): string {
  const begins = signs.findLastIndex(({ text }, i) => i < at && /^(?:[.!?]+|\n)$/.test(text)) + 1;
  return signs
    .slice(begins, at)
    .map(({ text }) => text)
    .join(' ');
}

/** "Did I lose value?", "a bet would have won more", "if he shows AK", "I wish I had". "The BB, who calls" has done so. */
export const SUPPOSED = /\b(?:would|could|should|might|may|must|if|wish|think|did|does|do|how)\b|^who\b/;
