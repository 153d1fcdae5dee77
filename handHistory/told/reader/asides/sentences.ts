import type { Sign } from '../../../../reading/signs';

/** What stands before a sign in its sentence. */
export function sentenceBefore(signs: readonly Sign[], at: number): string {
  const begins = signs.findLastIndex(({ text }, i) => i < at && /^(?:[.!?]+|\n)$/.test(text)) + 1;
  return signs
    .slice(begins, at)
    .map(({ text }) => text)
    .join(' ');
}
