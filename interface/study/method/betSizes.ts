/** For a solve that doesn't tell its own. */
export const DEFAULT_BET_SIZES = { flop: { oop: { bets: [33, 66], raises: [3] } } };

/** "Flop 33 · 66 · raises 3x", from the sizes of who acts first. A list without more means bets only. */
export function betSizesText(betSizes: unknown): string {
  const sizes = asRecord(asRecord(betSizes).flop).oop;
  const { bets, raises, raisePcts } = Array.isArray(sizes) ? { bets: sizes } : asRecord(sizes);
  const betText = asTexts(bets)
    .map(size => rounded(size, 1))
    .join(' · ');
  // Earlier solves raised to so many times the bet.
  const raiseText = [
    ...asTexts(raises).map(size => `${rounded(size, 2)}x`),
    ...asTexts(raisePcts).map(size => `${rounded(size, 1)}%`),
  ].join(' ');
  return [betText && `Flop ${betText}`, raiseText && `raises ${raiseText}`].filter(Boolean).join(' · ');
}

const asRecord = (value: unknown) => (typeof value === 'object' && value ? value : {}) as Record<string, unknown>;
const asTexts = (value: unknown) => (Array.isArray(value) ? value.map(String) : []);
const rounded = (size: string, digits: number) =>
  Number.isFinite(Number(size)) ? String(Number(Number(size).toFixed(digits))) : size;
