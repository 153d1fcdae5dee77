import { capitalized } from '../../../words/forms';
import { formatSignedNumber } from '../../kit/figures';
import { finiteOr, type JourneyEntry } from '../journey';

/** Shown one after the other while the session is graded. They go by the clock, and say nothing of how far the service is. */
export const REPORT_LOADING_PHASES = [
  { stage: 'reviewing', text: 'Reviewing every hand you played…' },
  { stage: 'tallying', text: 'Tallying decisions across streets…' },
  { stage: 'comparing', text: 'Comparing your moves against solver lines…' },
  { stage: 'patterning', text: 'Looking for patterns in the hands you got wrong…' },
  { stage: 'writing', text: 'Drafting your strengths and growth edges…' },
  { stage: 'polishing', text: 'Polishing the final report card…' },
] as const;

type SessionScore = number | null | undefined;
type SessionBand = 'great' | 'good' | 'fair' | 'poor' | 'neutral';

const BANDS: { from: number; band: SessionBand }[] = [
  { from: 75, band: 'great' },
  { from: 55, band: 'good' },
  { from: 35, band: 'fair' },
  { from: Number.NEGATIVE_INFINITY, band: 'poor' },
];
const HEADLINES: Record<SessionBand, { lead: string; kicker: string }> = {
  great: { lead: 'Sharp session,', kicker: 'edges showing.' },
  good: { lead: 'Solid foundation,', kicker: 'one leak to plug.' },
  fair: { lead: 'Mixed bag —', kicker: 'sharpen the leaks.' },
  poor: { lead: 'Reps to gain —', kicker: 'study the map.' },
  neutral: { lead: 'Session review', kicker: '' },
};
const TIERS: { from: number; label: string }[] = [
  { from: 90, label: 'S tier' },
  { from: 82, label: 'A tier' },
  { from: 75, label: 'B+ tier' },
  { from: 65, label: 'B tier' },
  { from: 55, label: 'C+ tier' },
  { from: 45, label: 'C tier' },
  { from: Number.NEGATIVE_INFINITY, label: 'D tier' },
];

/** The first that the score reaches. */
const reached = <Row extends { from: number }>(rows: Row[], score: SessionScore) =>
  Number.isFinite(score) ? rows.find(({ from }) => score! >= from) : undefined;

export const sessionScoreBand = (score: SessionScore): SessionBand => reached(BANDS, score)?.band ?? 'neutral';
export const sessionHeadline = (score: SessionScore) => HEADLINES[sessionScoreBand(score)];
export const sessionScoreTier = (score: SessionScore) => reached(TIERS, score)?.label ?? null;

/** "+1.3bb". Null for a hand that doesn't know its result. */
export function formatEvDelta({ evDeltaBB }: JourneyEntry): string | null {
  const bb = finiteOr(evDeltaBB, null);
  return bb === null ? null : `${formatSignedNumber(bb, 1)}bb`;
}

/** Before that, a comma or colon belongs to the title itself. */
const SHORTEST_LEAD = 12;

/** Cuts the sentence of a finding into a title and what explains it. */
export function splitLeadRest(text: string): { lead: string; rest: string } {
  const whole = text.trim();
  const place = whole.search(/[,—–:]/);
  if (place < SHORTEST_LEAD) return { lead: whole, rest: '' };
  return { lead: capitalized(whole.slice(0, place).trim()), rest: whole.slice(place + 1).trim() };
}
