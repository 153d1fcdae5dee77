import { roundTo } from '../../../figures/rounding';
import { getHandStudyStage, type HandAnalysisRecord, isStudyAnalysis } from '../../replay';

export type VerdictTone = 'great' | 'solid' | 'marginal' | 'leak';

/** `color` is that of a ring, `barColor` that of a bar among those of a whole session. */
type Band = { from: number; label: string; tone: VerdictTone; color: string; barColor: string };

const BANDS: Band[] = [
  { from: 85, label: 'Great', tone: 'great', color: 'rgba(75, 222, 128, 0.85)', barColor: '#4bde80' },
  { from: 70, label: 'Solid', tone: 'solid', color: 'rgba(248, 191, 153, 0.85)', barColor: 'rgb(255 255 255 / 72%)' },
  { from: 50, label: 'Marginal', tone: 'marginal', color: 'rgba(252, 211, 77, 0.80)', barColor: '#F39C12' },
  {
    from: Number.NEGATIVE_INFINITY,
    label: 'Leak',
    tone: 'leak',
    color: 'rgba(248, 113, 113, 0.80)',
    barColor: '#E8503B',
  },
];
const PLAYED = { label: 'Played', tone: 'marginal' as const, barColor: 'rgb(255 255 255 / 22%)' };

type Score = number | null | undefined;

const bandOf = (score: Score) => (Number.isFinite(score) ? BANDS.find(({ from }) => score! >= from) : undefined);

/** What a finished hand was worth, in a word. */
export function handScoreVerdict({ handScore }: { handScore?: number | null }): { label: string; tone: VerdictTone } {
  const { label, tone } = bandOf(handScore) ?? PLAYED;
  return { label, tone };
}

const LOWEST_BAR_PCT = 14;

/** The same as a bar of a chart, with its height in percent. Also the worst hand has one that can be pressed. */
export function handScoreBar(score: Score) {
  const { label, barColor } = bandOf(score) ?? PLAYED;
  const shown = Number.isFinite(score) ? Math.max(0, Math.min(100, score!)) : 0;
  return { label, color: barColor, heightPct: LOWEST_BAR_PCT + shown * 0.86 };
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
