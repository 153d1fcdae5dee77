import { roundTo, shownSign } from '../../figures/rounding';

/** "+12.5", "-3.0". What rounds to nothing has a plus. */
export function signed(value: number, decimals = 1): string {
  return (shownSign(value, decimals) < 0 ? '-' : '+') + Math.abs(value).toFixed(decimals);
}

/** "+12.5 BB" */
export const bbText = (bb: number) => `${signed(bb)} BB`;

/** "+4.2 bb/100" */
export const rateText = (bbPer100: number) => `${signed(bbPer100)} bb/100`;

/** "+1,812bb", and without the sign "12bb". */
export function wholeBbText(bb: number, withSign = true): string {
  const rounded = roundTo(bb, 0);
  return `${withSign && rounded >= 0 ? '+' : ''}${rounded.toLocaleString()}bb`;
}

export type ReportConfidence = 'insufficient' | 'medium' | 'high';

/** How far so many hands can be trusted. */
export function confidenceOf(hands: number, { least, high }: { least: number; high: number }): ReportConfidence {
  if (hands < least) return 'insufficient';
  return hands >= high ? 'high' : 'medium';
}

export type ResultTone = 'good' | 'bad' | 'neutral';
/** Of an amount in whole big blinds, unless it is told with decimals. */
export const toneOf = (bb: number, decimals = 0) => (shownSign(bb, decimals) < 0 ? 'bad' : 'good');

export const bbPer100 = (netBb: number, hands: number) => (hands === 0 ? 0 : (netBb / hands) * 100);
