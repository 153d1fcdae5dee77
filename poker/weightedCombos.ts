import { sumOf } from '../figures/sums';
import type { Card } from './cards';
import { handClassOfCombo, liveCombosOfClass } from './startingHands';

/**
 * Ranges travel to and from the solver as texts: "AhKh:0.5000000000,QsQd:1.0000000000". Unlike `parseRange` these readers
 * pass over whatever they can't read, and answer by starting hand.
 */
export type WeightedCombo = { combo: string; weight: number };

const COMBO = /^[2-9TJQKA][cdhs][2-9TJQKA][cdhs]$/;

/** The combos of each starting hand, those without a weight above 0 left out. A missing weight is 1. */
export function parseWeightedCombos(range: string): Record<string, WeightedCombo[]> {
  const byClass: Record<string, WeightedCombo[]> = {};
  for (const entry of range.split(',')) {
    const [combo = '', weightText = '1'] = entry.trim().split(':');
    const weight = Number(weightText);
    if (!COMBO.test(combo) || !Number.isFinite(weight) || weight <= 0) continue;
    const handClass = handClassOfCombo(combo);
    byClass[handClass] ??= [];
    byClass[handClass].push({ combo, weight });
  }
  return byClass;
}

/** Sorts the given list too. */
export const serializeWeightedCombos = (combos: WeightedCombo[]): string =>
  combos
    .sort((a, b) => (a.combo < b.combo ? -1 : a.combo > b.combo ? 1 : 0))
    .map(({ combo, weight }) => `${combo}:${weight.toFixed(10)}`)
    .join(',');

export function rangeWithoutDeadCards(range: string, deadCards: readonly Card[]): string {
  const combos = Object.values(parseWeightedCombos(range)).flat();
  const isLive = (combo: string) => !deadCards.includes(combo.slice(0, 2)) && !deadCards.includes(combo.slice(2));
  return serializeWeightedCombos(combos.filter(({ combo }) => isLive(combo)));
}

/** How much of each starting hand is in a range: its weight for each combo that the dead cards leave. */
export function classComboWeights(
  combosByClass: Record<string, { weight?: number; input_weight?: number }[]>,
  deadCards: readonly Card[],
): Record<string, number> {
  const weightPerCombo = ([handClass, combos]: [string, { weight?: number; input_weight?: number }[]]) => {
    const liveCount = liveCombosOfClass(handClass, deadCards).length;
    const weight = sumOf(combos, combo => combo.input_weight ?? combo.weight ?? 0);
    return [handClass, liveCount === 0 ? 0 : weight / liveCount];
  };
  return Object.fromEntries(Object.entries(combosByClass).map(weightPerCombo));
}
