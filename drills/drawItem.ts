import { sumOf } from '../figures/sums';

/** One of the items, each as often as its weight says. `chance` is a number from 0 to 1. */
export function drawItem<Item extends { weight: number }>(items: readonly Item[], chance: number): Item {
  let left = chance * sumOf(items, ({ weight }) => weight);
  for (const item of items) {
    left -= item.weight;
    if (left < 0) return item;
  }
  return items.findLast(({ weight }) => weight > 0)!;
}
