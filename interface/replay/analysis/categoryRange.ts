/*
 * Turns groups of hands, each with a size, a frequency and perhaps actions, into one cell per hand
 * with its weight, combos and action mix. Groups without hands are dropped first, and the rest
 * keep their order, because the fitted maps are matched to them by index. The board's live combos
 * limit the fitting, then each group adds its part to the hands it names, and the sums are turned
 * into averages at the end.
 */
import { sum, sumOf } from '../../../figures/sums';
import { liveCombosOfClass } from '../../../poker/startingHands';
import type { DecisionCategory, DecisionRange } from '../../../study/decisionSnapshot';
import type { ClassGrid } from '../../../study/rangeGrid';

/**
 * Spreads a range that is told only by groups of starting hands over the hands. Groups overlap, so each hand's combos are
 * fitted to the size of every group that names it. `withMix` adds what the range does with each hand.
 */
export function rangeCategoriesToClasses(range: DecisionRange, board: string[], withMix: boolean): ClassGrid {
  const categories = (range.categories ?? []).filter(({ hands }) => hands?.length);
  const live = liveCounts(categories, board);
  const menu = withMix ? actionMenu(categories) : [];
  const fitted = fitCategoryWeights(categories, live);

  const totals = new Map<string, { combos: number; inRange: number; mixed: number; mix: number[] }>();
  categories.forEach((category, i) => {
    // The part of the group that is in the range: a frequency of 6 out of 12 combos gives 0.5, for
    // each of its hands alike. A group without a size gives 0.
    const reach = category.comboCount ? (category.frequency ?? 0) / category.comboCount : 0;
    const mix = mixOf(category, menu);
    for (const [handClass, combos] of fitted[i]!) {
      if (combos <= 0) continue;
      const total = totals.get(handClass) ?? { combos: 0, inRange: 0, mixed: 0, mix: menu.map(() => 0) };
      const inRange = combos * reach;
      total.combos += combos;
      total.inRange += inRange;
      // `mixed` counts only combos from groups that tell a strategy. Dividing by it later keeps
      // the other groups from thinning out the mix.
      if (mix) {
        total.mixed += inRange;
        total.mix = total.mix.map((sum, action) => sum + inRange * mix[action]!);
      }
      totals.set(handClass, total);
    }
  });

  // From here on `inRange` is above 0, which needs live combos, so the weight below never divides
  // by 0.
  const held = [...totals].filter(([, { inRange }]) => inRange > 0);
  const rangeSize = sumOf(held, ([, { inRange }]) => inRange);
  const cells = held.map(([handClass, { combos, inRange, mixed, mix }]) => ({
    handClass,
    inRange,
    cell: {
      weight: Math.min(1, inRange / live.get(handClass)!),
      combos,
      mix: mixed > 0 ? mix.map(share => share / mixed) : null,
    },
  }));
  // Divides by the whole range, so with hands that have no mix the shares add up to less than 1.
  const shareOf = (action: number) =>
    sumOf(cells, ({ inRange, cell }) => inRange * (cell.mix?.[action] ?? 0)) / rangeSize;
  return {
    classes: Object.fromEntries(cells.map(({ handClass, cell }) => [handClass, cell])),
    menu,
    shareOfRange: withMix && rangeSize > 0 ? menu.map((_label, action) => shareOf(action)) : null,
    combos: range.totalCombos || sumOf(categories, ({ comboCount = 0 }) => comboCount),
  };
}

const FITTING_PASSES = 60;

/** For each category, how many combos of each hand belong to it. No hand gets more than the board leaves. */
export function fitCategoryWeights(
  categories: DecisionCategory[],
  live: ReadonlyMap<string, number>,
): Map<string, number>[] {
  const fitted = categories.map(({ hands = [] }) => new Map(hands.map(hand => [hand, live.get(hand) ?? 0])));
  // Each pass first scales the groups to their size, then cuts hands that exceed the board. Two
  // groups of 4 that both name only AKs with 4 live combos get 4 each, 8 together, and are halved
  // to 2. The cut comes last, so the board's limit holds even where a group then falls short.
  for (let pass = 0; pass < FITTING_PASSES; pass++) {
    fitted.forEach((combos, i) => {
      const total = sum([...combos.values()]);
      if (total > 0) scale(combos, () => (categories[i]!.comboCount ?? 0) / total);
    });
    const totals = new Map<string, number>();
    for (const combos of fitted) {
      for (const [hand, count] of combos) totals.set(hand, (totals.get(hand) ?? 0) + count);
    }
    // A hand with no live combos is divided by infinity, which leaves the factor at 1 instead of
    // NaN.
    const tooMany = (hand: string) => Math.max(1, totals.get(hand)! / (live.get(hand) || Number.POSITIVE_INFINITY));
    for (const combos of fitted) scale(combos, hand => 1 / tooMany(hand));
  }
  return fitted;
}

function scale(combos: Map<string, number>, factorOf: (hand: string) => number) {
  for (const [hand, count] of combos) combos.set(hand, count * factorOf(hand));
}

function liveCounts(categories: DecisionCategory[], board: string[]): Map<string, number> {
  // Brings cards to one spelling, "aH" to "Ah", for the comparison with the live combos.
  const dead = board.map(card => card.slice(0, -1).toUpperCase() + card.slice(-1).toLowerCase());
  const named = new Set(categories.flatMap(({ hands = [] }) => hands));
  return new Map([...named].map(hand => [hand, liveCombosOfClass(hand, dead).length]));
}

/**
 * Labels are compared after clean-up, so "Bet 2.50 BB" and "Bet 2.5 BB" are one action, placed
 * where it first appeared.
 */
const actionMenu = (categories: DecisionCategory[]) => [
  ...new Set(
    categories.flatMap(({ strategyActions = [] }) =>
      strategyActions.map(({ action = '' }) => plainActionLabel(action)),
    ),
  ),
];

/** How often a category takes each action of the menu. Null when it tells no strategy. */
function mixOf({ strategyActions = [] }: DecisionCategory, menu: string[]): number[] | null {
  // Repeated labels are added up and negative frequencies count as 0. Frequencies of 3 and 1
  // become 0.75 and 0.25.
  const frequencies = menu.map(label =>
    strategyActions
      .filter(({ action = '' }) => plainActionLabel(action) === label)
      .reduce((sum, { frequency = 0 }) => sum + Math.max(0, frequency), 0),
  );
  const total = sum(frequencies);
  return total > 0 ? frequencies.map(frequency => frequency / total) : null;
}

/** "Bet 2.50 BB" as "Bet 2.5bb" */
export const plainActionLabel = (label: string) =>
  label.replace(/(\d+(?:\.\d+)?)\s*BB/i, (_size, bb) => `${Number(bb)}bb`).trim();
