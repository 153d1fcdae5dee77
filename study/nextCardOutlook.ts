import { roundTo } from '../figures/rounding';
import { type Card, FULL_DECK } from '../poker/cards';
import type { ComboEquity } from '../poker/rangeEquity';

/** How the next card changes what a hand wins. Equities are in percent. */
export type NextStreetAnalysis = {
  startingEquity: number;
  cardImpacts: { card: Card; equityDelta: number; equityAfter: number; impact: string }[];
  summary: NextStreetSummary;
};
export type NextStreetSummary = {
  bestCard: Card;
  worstCard: Card;
  avgEquity: number;
  stdDev: number;
  gains: number;
  neutral: number;
  losses: number;
};

// By the change in percentage points; the first that fits counts.
const IMPACTS: [word: string, fits: (delta: number) => boolean][] = [
  ['BigGain', delta => delta >= 15],
  ['Gain', delta => delta >= 3],
  ['BigLoss', delta => delta <= -15],
  ['Loss', delta => delta <= -3],
  ['Neutral', () => true],
];

/** Null on the river, where no card comes. */
export function nextStreetOf({ equity, byNextCard }: ComboEquity): NextStreetAnalysis | null {
  if (byNextCard.size === 0) return null;
  const startingEquity = equity * 100;
  const impacts = [...byNextCard].map(([code, after]) => ({
    card: FULL_DECK[code]!,
    delta: after * 100 - startingEquity,
  }));
  return {
    startingEquity: roundTo(startingEquity, 1),
    cardImpacts: impacts.map(({ card, delta }) => ({
      card,
      equityDelta: roundTo(delta, 1),
      equityAfter: roundTo(startingEquity + delta, 1),
      impact: IMPACTS.find(([, fits]) => fits(delta))![0],
    })),
    summary: summarizeNextStreet(startingEquity, impacts),
  };
}

/** What the next card does, over all cards that can come. */
export function summarizeNextStreet(
  startingEquity: number,
  impacts: readonly { card: Card; delta: number }[],
): NextStreetSummary {
  const deltas = impacts.map(({ delta }) => delta);
  const mean = deltas.reduce((sum, delta) => sum + delta, 0) / deltas.length;
  const variance = deltas.reduce((sum, delta) => sum + (delta - mean) ** 2, 0) / deltas.length;
  const cardWith = (delta: number) => impacts[deltas.indexOf(delta)]!.card;
  return {
    bestCard: cardWith(Math.max(...deltas)),
    worstCard: cardWith(Math.min(...deltas)),
    avgEquity: roundTo(startingEquity + mean, 1),
    stdDev: roundTo(Math.sqrt(variance), 1),
    gains: deltas.filter(delta => delta > 3).length,
    neutral: deltas.filter(delta => Math.abs(delta) <= 3).length,
    losses: deltas.filter(delta => delta < -3).length,
  };
}
