/** Halves go away from zero. */
export function roundTo(value: number, decimals: number): number {
  const factor = 10 ** decimals;
  // Written out, so that 1.005 counts as the half that it was meant to be.
  const scaled = Number((Math.abs(value) * factor).toPrecision(12));
  return (Math.sign(value) * Math.round(scaled)) / factor + 0;
}
