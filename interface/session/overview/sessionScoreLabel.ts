/**
 * Turns the score of a session into a label, a description and a tone. A usable number takes the
 * first band whose lower bound it reaches; without one, isAnalyzed decides between two faint
 * fallbacks.
 */
type ScoreLabel = { label: string; description: string; tone: ScoreTone };
export type ScoreTone = 'emerald' | 'green' | 'lime' | 'yellow' | 'orange' | 'red' | 'muted' | 'faint';

/**
 * Sorted from the highest bound down, because the first match wins: 80 misses 90 and stops at 75,
 * "Strong". The bound of minus infinity takes what is left, negative scores too, so the search
 * can't come back empty.
 */
const BANDS: (ScoreLabel & { from: number })[] = [
  { from: 90, label: 'Excellent', description: 'Near-optimal play throughout', tone: 'emerald' },
  { from: 75, label: 'Strong', description: 'Solid fundamentals with minor leaks', tone: 'green' },
  { from: 60, label: 'Good', description: 'Above average with room to grow', tone: 'lime' },
  { from: 45, label: 'Average', description: 'Some areas need attention', tone: 'yellow' },
  { from: 30, label: 'Needs Work', description: 'Several leaks to address', tone: 'orange' },
  { from: Number.NEGATIVE_INFINITY, label: 'Needs Improvement', description: 'Focus on fundamentals', tone: 'red' },
];

/** What the score of a session means, or why there is none. */
export function sessionScoreLabel(score: number | string | null | undefined, { isAnalyzed = false } = {}): ScoreLabel {
  // Number(null) and Number('') are 0 and would land in the lowest band, so both become NaN first.
  const value = score == null || score === '' ? Number.NaN : Number(score);
  if (!Number.isNaN(value)) return BANDS.find(({ from }) => value >= from)!;
  if (!isAnalyzed) {
    return { label: 'Not analyzed', description: 'Analyze to unlock performance insights', tone: 'faint' };
  }
  return { label: 'Unavailable', description: 'Analysis completed but score unavailable', tone: 'faint' };
}
