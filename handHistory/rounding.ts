/** Sums of amounts such as 0.1 and 0.2 without the dust that binary fractions leave. */
export const roundChips = (amount: number) => Math.round(amount * 1e6) / 1e6;

export const toOneDecimal = (value: number) => Math.round(value * 10) / 10;

/** Halves go away from zero, as in a written figure. Writing it out decides them exactly, but is slow. */
export function toTwoDecimals(value: number): number {
  const hundredths = Math.round(value * 100);
  const isHalf = Math.abs(value * 100 - hundredths) > 0.4999;
  return (isHalf ? Number(value.toFixed(2)) : hundredths / 100) + 0; // no "-0"
}

/** An amount in big blinds, to one decimal. */
export const toBb = (amount: number, bigBlind: number) => Math.round((amount * 10) / bigBlind) / 10;
