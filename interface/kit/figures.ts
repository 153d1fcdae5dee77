import { bySign, roundTo, shownSign } from '../../figures/rounding';

/** "+1,234.50", "-3.46". What rounds to nothing has no minus. */
export function formatSignedNumber(value: number, decimals = 2): string {
  // A sum such as 6.949999999999999 stands for the half that its parts make.
  return signOf(value, decimals) + formatNumber(Math.abs(roundTo(value, decimals)), decimals);
}

/** "+$1,234.50", "-RSD 120.00". In short "-$55" and "+$1,235". */
export function formatSignedMoney(amount: number, currency: string, { isShort = false } = {}): string {
  const decimals = isShort && (Number.isInteger(amount) || Math.abs(amount) >= 1000) ? 0 : 2;
  const size = written(Math.abs(amount), decimals, decimals);
  return `${signOf(amount, 2)}${currency.replace(/[A-Z]$/, '$& ')}${size}`;
}

/** "+12.5%", "+140%", "+0%" */
export function formatSignedPercent(percentage: number): string {
  const size = written(Math.abs(percentage), 0, Math.abs(percentage) >= 100 ? 0 : 1);
  return `${signOf(percentage, 1)}${size}%`;
}

/** In charts: "+2,414.0", "−3.0". What rounds to nothing has no sign. */
export function formatSignedDelta(value: number, decimals = 1): string {
  return bySign(value, decimals, CHART_SIGNS) + formatNumber(Math.abs(value), decimals);
}

/** Without a sign: "1,234.5" */
export const formatNumber = (value: number, decimals: number) => written(value, decimals, decimals, 'en-US');

/** At the axis of a chart: "+1.2k", "−15k", "+340", "0". */
export function formatSignedCompact(value: number): string {
  const size = Math.abs(value);
  const [figure, unit, decimals] = size < 1000 ? [size, '', 0] : [size / 1000, 'k', size < 10_000 ? 1 : 0];
  return bySign(value, 0, CHART_SIGNS) + written(figure, 0, decimals, 'en-US') + unit;
}

const signOf = (value: number, decimals: number) => (shownSign(value, decimals) < 0 ? '-' : '+');
const CHART_SIGNS = ['\u2212', '', '+'] as const;

/** As the user's system writes it, unless a locale is given. */
const written = (value: number, minimumFractionDigits: number, maximumFractionDigits: number, locale?: string) =>
  value.toLocaleString(locale, { minimumFractionDigits, maximumFractionDigits });
