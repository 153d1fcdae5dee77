import type { TableCountBar } from '../../../insights/sessions/archive/tableCountRoi';

/** How high each bar is, and how far below the top it begins: wins grow upwards from a common zero line, losses downwards. */
export function tableCountBars(bars: TableCountBar[]) {
  const rates = bars.map(({ bbPer100 }) => bbPer100);
  const best = Math.max(0, ...rates);
  const room = best - Math.min(0, ...rates) || 1;
  const pctOf = (rate: number) => (rate / room) * 100;
  return {
    zeroPct: pctOf(best),
    bars: bars.map(bar => ({
      ...bar,
      topPct: pctOf(best - Math.max(0, bar.bbPer100)),
      heightPct: pctOf(Math.abs(bar.bbPer100)),
    })),
  };
}
