/** Halves go away from zero. */
export function roundTo(value: number, decimals: number): number {
  const factor = 10 ** decimals;
  // Written out, so that 1.005 counts as the half that it was meant to be.
  const scaled = Number((Math.abs(value) * factor).toPrecision(12));
  return (Math.sign(value) * Math.round(scaled)) / factor + 0;
}

/**
 * The sign of an amount that is shown with so many decimals. What rounds to nothing has none, so that figure, colour and words agree:
 * they all ask here.
 */
export const shownSign = (value: number, decimals: number) => Math.sign(roundTo(value, decimals));

/** One of three things, for an amount that is shown as lost, as nothing or as won. */
export const bySign = <Thing>(value: number, decimals: number, things: readonly [Thing, Thing, Thing]): Thing =>
  things[shownSign(value, decimals) + 1]!;

/**
 * Fast enough for every amount of an import. Only exact halves go away from zero: 1.005, which is stored as a little less,
 * becomes 1.
 */
export function toTwoDecimals(value: number): number {
  const hundredths = Math.round(value * 100);
  const isHalf = Math.abs(value * 100 - hundredths) > 0.4999;
  return (isHalf ? Number(value.toFixed(2)) : hundredths / 100) + 0; // no "-0"
}

/** Halves go up: -0.25 becomes -0.2. */
export const toOneDecimal = (value: number) => Math.round(value * 10) / 10;

/** Halves go up. What is no number counts as 0, and so does -0. */
export const toWhole = (value: number) => Math.round(value) || 0;

/** Sums of amounts such as 0.1 and 0.2 without the dust that binary fractions leave. */
export const roundChips = (amount: number) => Math.round(amount * 1e6) / 1e6;

/** An amount in big blinds, to one decimal. */
export const toBb = (amount: number, bigBlind: number) => Math.round((amount * 10) / bigBlind) / 10;
