export type LeakFigure = { number: string; unit: string };

const PERCENTAGE = /(\d{1,3})%/;
const AMOUNT = /([+-]?\d+\.?\d+)\s*BB/i;

/** The figure that a card shows large. A percentage says more than an amount. */
export function headlineFigureOf(text: string): LeakFigure | null {
  const [, pct] = PERCENTAGE.exec(text) ?? [];
  if (pct) return { number: pct, unit: '%' };
  const [, amount] = AMOUNT.exec(text) ?? [];
  return amount ? { number: amount, unit: 'BB' } : null;
}

/** "62% call 3-bet" is "62%" and what it is about. "< 5% on 2 streets" begins with "< 5%". */
export function cutMetric(metric: string): { figure: string; caption: string } {
  const [, figure = '', caption = ''] = /^((?:[<>]\s*)?\S+)\s*(.*)$/.exec(metric) ?? [];
  return { figure, caption };
}
