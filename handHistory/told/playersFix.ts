import type { ToldAssumption } from './assumptions';

/** What the screens put behind a text: what its player wrote after he saw how it was read, and his answers to questions. */
const ADDITION = /\n[^\S\n]*(?:Correction|Additional info):/g;

/** A text as it was told first, and all that was added since. */
export function splitAdditions(description: string): { told: string; additions: string } {
  const at = description.search(ADDITION);
  return at < 0
    ? { told: description, additions: '' }
    : { told: description.slice(0, at), additions: description.slice(at) };
}

/** The last fix, and the text without it, which may have earlier ones. */
export function splitFix(description: string): { text: string; fix: string | null } {
  const additions = [...description.matchAll(ADDITION)];
  const place = additions.findLastIndex(([heading]) => heading.endsWith('orrection:'));
  if (place < 0) return { text: description, fix: null };
  const [{ index, 0: heading }, next] = [additions[place]!, additions[place + 1]];
  const end = next?.index ?? description.length;
  const fix = description.slice(index + heading.length, end).trim();
  return { text: description.slice(0, index) + description.slice(end), fix: fix || null };
}

/** The field that tells of a fix which changed nothing. */
export const UNCLEAR_FIX = 'unclearFix';

export const unclearFix = (fix: string, advice: string): ToldAssumption => ({
  field: UNCLEAR_FIX,
  label: 'Your fix was not understood',
  reason: `"${fix}" changes nothing. ${advice}`,
  assumed: fix,
  correctable: 'none',
});
