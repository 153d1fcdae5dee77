/** A label of an axis: "+1.2k", "−15k", "+340", "0". */
export function formatSignedCompact(value: number): string {
  if (value === 0) return '0';
  const size = Math.abs(value);
  // 1234 gives "1.2k" and 15000 gives "15k", without a decimal. 999.6 stays below the limit and
  // rounds to "1,000".
  const figure = size >= 1000 ? `${grouped(size / 1000, 0, size < 10_000 ? 1 : 0)}k` : grouped(size, 0, 0);
  return `${value > 0 ? '+' : '\u2212'}${figure}`;
}

/** "+1,234.50", "-3.46". What rounds to nothing has no minus. */
export function formatSignedNumber(value: number, decimals = 2): string {
  const shown = grouped(value, decimals, decimals);
  // -1e-13 is written "-0.00" and becomes "+0.00"; "-3.46" has other digits and keeps its minus.
  return value >= 0 ? `+${shown}` : shown.replace(/^-(?=[0.]+$)/, '+');
}

const grouped = (value: number, minimumFractionDigits: number, maximumFractionDigits: number) =>
  value.toLocaleString('en-US', { minimumFractionDigits, maximumFractionDigits });
