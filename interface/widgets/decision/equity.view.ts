import { snapshotEquityPercent } from '../../../study/decisionFacts';
import type { DecisionRangeAdvantage, DecisionSnapshot, DecisionSolver } from '../../../study/decisionSnapshot';
import { capitalized } from '../../../words/forms';

/** What the hero wins against the other range: with his hand or, where nobody knows that, with all that he can hold. */
export type KnownEquity = { of: 'hand' | 'range'; pct: number };

/** Whoever tells an equity of a decision takes it from here. Null where none is known. */
export function knownEquity(decision: DecisionSnapshot | null | undefined): KnownEquity | null {
  const hand = snapshotEquityPercent(decision);
  if (hand !== null) return { of: 'hand', pct: hand };
  const range = rangeAdvantageOf(decision?.solver?.rangeAdvantage)?.heroEquity;
  return range ? { of: 'range', pct: range } : null; // no range wins nothing at all
}

export const equityView = ({ of, pct }: KnownEquity) => ({
  label: `${capitalized(of)} Equity`,
  verdict: VERDICTS.find(({ from }) => pct >= from)!.verdict(of),
  tone: TONES.find(({ from }) => pct >= from)!.tone,
});

type Verdict = (of: KnownEquity['of']) => string;
const VERDICTS: { from: number; verdict: Verdict }[] = [
  { from: 70, verdict: of => `This ${of} is ahead` },
  { from: 55, verdict: of => `Slight edge with this ${of}` },
  { from: 45, verdict: () => 'Coin flip' },
  { from: 35, verdict: of => `This ${of} is behind` },
  { from: Number.NEGATIVE_INFINITY, verdict: of => `This ${of} is well behind` },
];

const TONES = [
  { from: 65, tone: { bar: 'bg-good', text: 'text-good' } },
  { from: 50, tone: { bar: 'bg-caution', text: 'text-caution' } },
  { from: 35, tone: { bar: 'bg-accent', text: 'text-accent' } },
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
