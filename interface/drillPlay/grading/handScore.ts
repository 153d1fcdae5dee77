import { roundTo } from '../../../figures/rounding';
import { scoreBandOf } from '../../kit/handScore';
import { getHandStudyStage, type HandAnalysisRecord, isStudyAnalysis } from '../../replay';

type Score = number | null | undefined;

const LOWEST_BAR_PCT = 14;

/** A bar of a chart, with its height in percent. Also the worst hand has one that can be pressed. */
export function handScoreBar(score: Score) {
  const { label, color } = scoreBandOf(score);
  const shown = Number.isFinite(score) ? Math.max(0, Math.min(100, score!)) : 0;
  return { label, color, heightPct: LOWEST_BAR_PCT + shown * 0.86 };
}

/** "+1.5bb", "-0.4bb", "0bb". Halves go up. */
export function signedBbText(bb: Score): string | null {
  if (!Number.isFinite(bb)) return null;
  const rounded = Math.round(roundTo(bb! * 10, 6)) / 10 + 0;
  return `${rounded > 0 ? '+' : ''}${rounded}bb`;
}

/** The hand will have more to tell when it is read again. */
export const isStudyUnfinished = ({ analysis }: { analysis?: HandAnalysisRecord | null }) =>
  isStudyAnalysis(analysis) && getHandStudyStage(analysis) !== 'narrated';
