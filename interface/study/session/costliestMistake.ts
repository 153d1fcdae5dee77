/*
 * Finds the mistake of a hand that cost most and words it as a title, and sorts losses into levels
 * of severity.
 */
import { findActionKind } from '../../../poker/actionCodes';
import type { MistakeFlag } from '../../replay';

/** "R 90" is "raise". Empty where nothing is known. */
export function actionIdWord(actionId: string | undefined): string {
  // An all-in becomes "jam", which also reads as a verb in "the solver would jam".
  const kind = findActionKind(actionId);
  return kind === 'all-in' ? 'jam' : (kind ?? '');
}

/**
 * A missing or unreadable loss counts as 0, so that the comparison never meets NaN.
 */
export const lossOf = ({ evLoss }: MistakeFlag) => Number(evLoss) || 0;

/** The first of those that cost most. */
export const costliestMistake = (mistakes: readonly MistakeFlag[] | null | undefined): MistakeFlag | null =>
  mistakes?.reduce<MistakeFlag | null>((worst, one) => (worst && lossOf(worst) >= lossOf(one) ? worst : one), null) ??
  null;

const STREET_WORDS: ReadonlyMap<string, string> = new Map([
  ['preflop', 'Preflop'],
  ['flop', 'Flop'],
  ['turn', 'Turn'],
  ['river', 'River'],
]);
/**
 * Undefined for a street that is missing or not in the map; the title then says "This street".
 */
export const streetWordOf = ({ street }: MistakeFlag) => STREET_WORDS.get(street?.toLowerCase() ?? '');

/** "River call, the solver would fold" */
export function costliestMistakeTitle(mistake: MistakeFlag | null): string {
  if (!mistake) return 'Played the solver line';
  const street = streetWordOf(mistake) ?? 'This street';
  const [played, best] = [actionIdWord(mistake.playedActionId), actionIdWord(mistake.bestActionId)];
  if (!played) return `${street} decision cost the most`;
  // Words are compared and not ids, so two raises of different sizes are equal here, and what was
  // wrong is the size.
  if (played === best) return `${street} ${played} was the wrong size`;
  return best ? `${street} ${played}, the solver would ${best}` : `${street} ${played} cost the most`;
}

/** Of a loss in percent of the pot. */
export function milestoneSeverity(severity: number | null | undefined) {
  // Null, 0 and 34 are info, 35 to just below 50 is a warning, and 50 or more is critical.
  if (!severity || severity < 35) return 'info';
  return severity < 50 ? 'warning' : 'critical';
}
