import { sumOf } from '../../figures/sums';

/** What happened in some situation, and how often there was an opportunity for it. */
type Counted = { opps: number };

/** Each item counts as often as it occurred. */
export function weightedMean<Item extends Counted>(items: readonly Item[], figureOf: (item: Item) => number) {
  const opps = sumOf(items, item => item.opps);
  return opps === 0 ? 0 : sumOf(items, item => figureOf(item) * item.opps) / opps;
}

/** The one that occurred most. If two occurred equally often, the first one. */
export const mostFrequentOf = <Item extends Counted>(items: readonly Item[]) =>
  items.reduce<Item | undefined>((most, item) => (most && most.opps >= item.opps ? most : item), undefined);
