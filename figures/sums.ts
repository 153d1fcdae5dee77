/**
 * Adds up figures or takes their mean, starting from 0: an empty list sums to 0, but its mean is
 * NaN.
 */
export const sum = (values: readonly number[]) => values.reduce((total, value) => total + value, 0);

export const sumOf = <Item>(items: readonly Item[], figureOf: (item: Item) => number) =>
  items.reduce((total, item) => total + figureOf(item), 0);

export const meanOf = <Item>(items: readonly Item[], figureOf: (item: Item) => number) =>
  sumOf(items, figureOf) / items.length;

export const mean = (values: readonly number[]) => sum(values) / values.length;
