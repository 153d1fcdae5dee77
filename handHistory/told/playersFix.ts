import type { ToldAssumption } from './assumptions';

/** What the player wrote after he saw how his text was read. The screens put it behind the text. */
const FIX = /^(.*)\n\s*Correction:(.*)$/is;

export function splitFix(description: string): { text: string; fix: string | null } {
  const [, text, fix] = FIX.exec(description) ?? [];
  return { text: text ?? description, fix: fix?.trim() || null };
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
