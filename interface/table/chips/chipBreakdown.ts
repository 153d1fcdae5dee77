export const CHIP_DENOMINATIONS = [
  { id: 'purple', value: 50 },
  { id: 'black', value: 20 },
  { id: 'green', value: 5 },
  { id: 'red', value: 1 },
  { id: 'white', value: 0.5 },
] as const;
export type ChipColor = (typeof CHIP_DENOMINATIONS)[number]['id'];
export type ChipPile = { id: ChipColor; count: number };

/** The chips that stand for an amount, the largest first: a picture of it, since high piles are cut. */
export function chipBreakdown(amount: number, maxPerColor = 3, maxColors = 3): ChipPile[] {
  const piles: ChipPile[] = [];
  let rest = Math.abs(amount);
  for (const { id, value } of CHIP_DENOMINATIONS) {
    const count = Math.floor(rest / value);
    if (count === 0) continue;
    piles.push({ id, count: Math.min(count, maxPerColor) });
    rest -= count * value;
    if (piles.length === maxColors) break;
  }
  return piles.length > 0 ? piles : [{ id: 'white', count: 1 }];
}

/** The chips one by one, for a single pile. */
export const flattenChipBreakdown = (piles: ChipPile[], max = 3): { id: string; color: ChipColor }[] =>
  piles
    .flatMap(({ id, count }) => Array.from({ length: count }, (_, n) => ({ id: `${id}-${n}`, color: id })))
    .slice(0, max);
