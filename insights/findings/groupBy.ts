/** The items by their keys. Keys stand in the order in which they appear. */
export function groupBy<Item, Key>(items: readonly Item[], keyOf: (item: Item) => Key): Map<Key, Item[]> {
  const groups = new Map<Key, Item[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}

export const sumOf = <Item>(items: readonly Item[], figureOf: (item: Item) => number) =>
  items.reduce((sum, item) => sum + figureOf(item), 0);

export const meanOf = <Item>(items: readonly Item[], figureOf: (item: Item) => number) =>
  sumOf(items, figureOf) / items.length;

/** Each item counts as often as it occurred. */
export function weightedMean<Item extends { opps: number }>(items: readonly Item[], figureOf: (item: Item) => number) {
  const opps = sumOf(items, item => item.opps);
  return opps === 0 ? 0 : sumOf(items, item => figureOf(item) * item.opps) / opps;
}

/** The one that occurred most, the first of equals. */
export const mostFrequentOf = <Item extends { opps: number }>(items: readonly Item[]) =>
  items.reduce<Item | undefined>((most, item) => (most && most.opps >= item.opps ? most : item), undefined);

export const mean = (values: readonly number[]) => meanOf(values, value => value);
