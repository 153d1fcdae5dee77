/*
 * Turns numbers and tones into the short words that a player reads: the label of an action, the
 * grade of a score or of a hand, and the result. Nothing here keeps state, and missing numbers get
 * an answer of their own.
 */
import { roundTo } from '../figures/rounding';
import { capitalized } from '../words/forms';

const bbText = (bb: number) => `${bb.toFixed(1)}bb`;

/** "Raise 7.0bb", "Check", "All-in" */
export function actionSizeLabel(action: string, sizeBB: number | null): string {
  const type = action.toLowerCase();
  // NaN and infinite sizes count as no size, so a bet without a usable one is just "Bet".
  const hasSize = ['bet', 'raise', 'call'].includes(type) && sizeBB !== null && Number.isFinite(sizeBB);
  if (type === 'allin') return 'All-in';
  return hasSize ? `${capitalized(type)} ${bbText(sizeBB)}` : capitalized(action);
}

export type WordTone = 'good' | 'caution' | 'bad' | 'dim';
type GradeWord = { label: string; tone: WordTone };

/**
 * The first entry that the score reaches wins, so they must fall from high to low: 79.9 misses 80
 * and is "Solid". The last one takes whatever is left.
 */
const SCORE_WORDS: { from: number; word: GradeWord }[] = [
  { from: 80, word: { label: 'Sharp', tone: 'good' } },
  { from: 65, word: { label: 'Solid', tone: 'good' } },
  { from: 50, word: { label: 'Mixed', tone: 'caution' } },
  { from: Number.NEGATIVE_INFINITY, word: { label: 'Leaks', tone: 'bad' } },
];
const PENDING: GradeWord = { label: 'Pending', tone: 'dim' };

/**
 * A score of 0 is finite and so "Leaks"; null and NaN are "Pending".
 */
export const gradeWordOfScore = (score: number | null | undefined): GradeWord =>
  (Number.isFinite(score) && SCORE_WORDS.find(({ from }) => score! >= from)?.word) || PENDING;

/** The worst grade of a hand speaks for it. */
export function gradeSummaryOfTones(pills: readonly { tone: string }[]): GradeWord {
  if (pills.length === 0) return PENDING;
  if (pills.some(({ tone }) => tone === 'red')) return { label: 'Leaks', tone: 'bad' };
  return pills.some(({ tone }) => tone === 'yellow') ? { label: 'Mixed', tone: 'caution' } : SCORE_WORDS[0]!.word;
}

/** "Won" and "12.3bb". Null for no result. */
export function resultVerbOf(bb: number | null | undefined): { verb: string; amount?: string } | null {
  if (!Number.isFinite(bb)) return null;
  // Rounded before the comparison, so that a tiny win or loss reads "Even" and not "Won 0.0bb".
  const amount = roundTo(Math.abs(bb!), 1);
  return amount === 0 ? { verb: 'Even' } : { verb: bb! > 0 ? 'Won' : 'Lost', amount: bbText(amount) };
}
