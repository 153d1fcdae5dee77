import { roundTo } from '../../../study/rounding';
import { getHandStudyStage, type HandAnalysisRecord, isStudyAnalysis } from '../../replay';

export type VerdictTone = 'great' | 'solid' | 'marginal' | 'leak';

const BANDS: { from: number; label: string; tone: VerdictTone; color: string }[] = [
  { from: 85, label: 'Great', tone: 'great', color: 'rgba(75, 222, 128, 0.85)' },
  { from: 70, label: 'Solid', tone: 'solid', color: 'rgba(248, 191, 153, 0.85)' },
  { from: 50, label: 'Marginal', tone: 'marginal', color: 'rgba(252, 211, 77, 0.80)' },
  { from: Number.NEGATIVE_INFINITY, label: 'Leak', tone: 'leak', color: 'rgba(248, 113, 113, 0.80)' },
];

type Score = number | null | undefined;

const bandOf = (score: Score) => (Number.isFinite(score) ? BANDS.find(({ from }) => score! >= from) : undefined);

/** What a finished hand was worth, in a word. */
export function handScoreVerdict({ handScore }: { handScore?: number | null }): { label: string; tone: VerdictTone } {
  const { label, tone } = bandOf(handScore) ?? { label: 'Played', tone: 'marginal' };
  return { label, tone };
}

export const handScoreColor = (score: Score) => bandOf(score)?.color ?? 'rgba(255,255,255,0.30)';

/** "+1.5bb", "-0.4bb", "0bb". Halves go up. */
export function signedBbText(bb: Score): string | null {
  if (!Number.isFinite(bb)) return null;
  const rounded = Math.round(roundTo(bb! * 10, 6)) / 10 + 0;
  return `${rounded > 0 ? '+' : ''}${rounded}bb`;
}

/** The hand will have more to tell when it is read again. */
export const isStudyUnfinished = ({ analysis }: { analysis?: HandAnalysisRecord | null }) =>
  isStudyAnalysis(analysis) && getHandStudyStage(analysis) !== 'narrated';
