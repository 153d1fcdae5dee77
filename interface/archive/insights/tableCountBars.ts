import type { TableCountBar } from '../../../insights/sessions/archive/tableCountRoi';

/** A losing number of tables still shows a stub. */
const LEAST_PCT = 8;

/** How high each bar stands, against the best one. */
export function tableCountBars(bars: TableCountBar[]) {
  const best = Math.max(0.01, ...bars.map(({ bbPer100 }) => bbPer100));
  return bars.map(bar => ({ ...bar, heightPct: Math.max(LEAST_PCT, Math.round((bar.bbPer100 / best) * 100)) }));
}
