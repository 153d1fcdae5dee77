export const sumOf = <Item>(items: readonly Item[], figureOf: (item: Item) => number) =>
  items.reduce((sum, item) => sum + figureOf(item), 0);

export const meanOf = <Item>(items: readonly Item[], figureOf: (item: Item) => number) =>
  sumOf(items, figureOf) / items.length;

export const mean = (values: readonly number[]) => meanOf(values, value => value);
