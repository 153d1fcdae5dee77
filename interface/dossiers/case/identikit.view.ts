import type { Usual } from '../../../insights/opponents/population';

type Baseline = Usual & { isFactor: boolean };

/** The bar goes from the middle to the side of the difference, and has 47 % of the width for each. */
const HALF_PCT = 47;

/** How far a figure lies from the average. */
export function identikitView(value: number, { avg, range, isFactor }: Baseline) {
  const written = (figure: number) => (isFactor ? `${figure.toFixed(1)}x` : `${figure.toFixed(0)}%`);
  const difference = value - avg;
  const scale = Math.max(range, 0.0001);
  return {
    shown: written(value),
    deviation: (difference >= 0 ? '+' : '\u2212') + written(Math.abs(difference)),
    fillPct: Math.min(Math.abs(difference) / scale, 1) * HALF_PCT,
  };
}
