import type { DecisionRangeAdvantage, DecisionSolver } from '../../../study/decisionSnapshot';

/** How the hero's hand stands against the other range. `equity` is a fraction. */
export const equityView = (equity: number) => ({
  verdict: VERDICTS.find(({ from }) => equity >= from)!.verdict,
  tone: TONES.find(({ from }) => equity >= from)!.tone,
});

const VERDICTS = [
  { from: 0.7, verdict: 'This hand is ahead' },
  { from: 0.55, verdict: 'Slight edge with this hand' },
  { from: 0.45, verdict: 'Coin flip' },
  { from: 0.35, verdict: 'This hand is behind' },
  { from: Number.NEGATIVE_INFINITY, verdict: 'This hand is well behind' },
];

const TONES = [
  { from: 0.65, tone: { bar: 'bg-good', text: 'text-good' } },
  { from: 0.5, tone: { bar: 'bg-caution', text: 'text-caution' } },
  { from: 0.35, tone: { bar: 'bg-accent', text: 'text-accent' } },
  { from: Number.NEGATIVE_INFINITY, tone: { bar: 'bg-white/40', text: 'text-text-2' } },
];

type RangeAdvantage = DecisionSolver['rangeAdvantage'];

/** The hero's range equity less the villain's, in points. It comes under two names. */
export function rangeEdgeOf(advantage: RangeAdvantage): number | null {
  const { delta, equityDelta } = rangeAdvantageOf(advantage) ?? {};
  return [delta, equityDelta].find(edge => typeof edge === 'number' && Number.isFinite(edge)) ?? null;
}

/** Older analyses told it by a single number, which says nothing of either equity. */
export const rangeAdvantageOf = (advantage: RangeAdvantage): DecisionRangeAdvantage | null =>
  typeof advantage === 'object' ? advantage : null;

export function rangeEdgeView(edge: number) {
  if (edge > 10) return { text: 'Range: Hero favored overall', dot: 'bg-accent' };
  if (edge > 3) return { text: 'Range: Slight hero edge', dot: 'bg-accent' };
  if (edge >= -3) return { text: 'Range: Balanced', dot: 'bg-white/20' };
  if (edge >= -10) return { text: 'Range: Slight villain edge', dot: 'bg-white/45' };
  return { text: 'Range: Villain favored overall', dot: 'bg-white/45' };
}
