import { shownSign } from '../../../figures/rounding';

type Baseline = { avg: number; range: number; isFactor: boolean };

/** The bar goes from the middle to the side of the difference, and has 47 % of the width for each. */
const HALF_PCT = 47;

/** How far a figure lies from the average. More than half of the range is worth a word. */
export function identikitView(value: number, { avg, range, isFactor }: Baseline) {
  const decimals = isFactor ? 1 : 0;
  const written = (figure: number) => figure.toFixed(decimals) + (isFactor ? 'x' : '%');
  const difference = value - avg;
  const scale = Math.max(range, 0.0001);
  const isFar = Math.abs(difference) > scale / 2;
  const side: 'high' | 'low' | 'normal' = !isFar ? 'normal' : difference > 0 ? 'high' : 'low';
  return {
    shown: written(value),
    deviation: (shownSign(difference, decimals) < 0 ? '\u2212' : '+') + written(Math.abs(difference)),
    fillPct: Math.min(Math.abs(difference) / scale, 1) * HALF_PCT,
    side,
  };
}
