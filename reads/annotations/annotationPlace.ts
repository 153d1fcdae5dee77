/*
 * Sorts solver tags into the slots where they are told, and sums up a range by kind of hand. A tag
 * is matched by its beginning against an ordered table, which gives both slot and priority.
 * Separately, classified hands are added up into four shares, and these become one sentence.
 * Nothing here keeps state, so the two halves can be used in any order.
 */
import { sumOf } from '../../figures/sums';
import type { RangeValueShares } from '../../readWorker/ranges/classifyNodeRead';
import type { SolverTag } from '../../readWorker/tags/solverTag';
import { type HandArchetype, isDrawArchetype, isValueArchetype } from '../../study/archetype';

/** Where a tag of a whole range is told. */
export type AnnotationSlot = 'policy' | 'price' | 'combo' | 'range' | 'stack' | 'board';

/** The first beginning that fits decides. What has the larger priority is told first. */
export const ANNOTATION_TAG_PATTERNS: readonly (readonly [start: string, slot: AnnotationSlot, priority: number])[] = [
  ['[EXACT:CHECK_RAISE:', 'policy', 9.9],
  ['[EXACT:MDF:', 'price', 9.9],
  ['[EXACT:TRAP_CHECK:', 'policy', 9.85],
  ['[EXACT:TRAPS_TOP:', 'policy', 9.8],
  ['[EXACT:BET_BY:', 'policy', 9.7],
  ['[EXACT:DRAWS_LEAD:', 'policy', 9.6],
  ['[EXACT:AIR_BLUFFS:', 'policy', 9.3],
  ['[EXACT:AIR_GIVES_UP:', 'policy', 9.3],
  ['[EXACT:COMBO_CHECK_RAISE:', 'combo', 9.9],
  ['[EXACT:EXCEPTION:', 'combo', 9.5],
  ['[EXACT:BEST_OF_KIND:', 'combo', 9.5],
  ['[EXACT:WORST_OF_KIND:', 'combo', 9.5],
  ['[EXACT:RANK:', 'combo', 8],
  ['[ACTION:', 'policy', 10],
  ['[MIX:REASON:', 'policy', 8],
  ['[MIX:BET_CHECK', 'policy', 7],
  ['[MIX:CHECK_BET', 'policy', 7],
  ['[MIX:SIZE_VARIATION', 'policy', 7],
  ['[MIX:CONTEXT', 'policy', 7],
  ['[STRAT:GOAL:', 'policy', 5],
  ['[REASONING:RANGE:STRATEGY:', 'policy', 2],
  ['[REASONING:BALANCE_MARGINAL_RANGE', 'policy', 9],
  ['[REASONING:TURN_MARGINAL_TO_BLUFF', 'policy', 9],
  ['[REASONING:PROTECT_WEAK_RANGE', 'policy', 9],
  // With the bracket, because longer ones say something else.
  ['[POTODDS:EXCELLENT]', 'price', 10],
  ['[POTODDS:GOOD]', 'price', 10],
  ['[POTODDS:FAIR]', 'price', 10],
  ['[POTODDS:POOR]', 'price', 10],
  ['[RANGE:ADVANTAGE:', 'range', 10],
  ['[RANGE:REASON:', 'range', 6],
  ['[RANGE:HERO:', 'range', 8],
  ['[RANGE:VILLAIN:', 'range', 8],
  ['[REASONING:RANGE:COMPOSITION:', 'range', 7],
  ['[SPR:STRATEGY:', 'stack', 10],
  ['[SPR:', 'stack', 8],
  ['[HAND:TYPE:', 'combo', 10],
  ['[BOARD:NEXT_STREET:', 'board', 9],
  ['[BOARD:WETNESS:', 'board', 8],
  ['[BOARD:TEXTURE:', 'board', 7],
];

/** Null for a tag that is not told. */
export function annotationPlaceOf(tag: SolverTag): { slot: AnnotationSlot; priority: number } | null {
  // The order of the table matters: "[SPR:STRATEGY:COMMIT]" also begins with "[SPR:", and would
  // get 8 instead of 10 if the shorter beginning stood first.
  const [, slot, priority] = ANNOTATION_TAG_PATTERNS.find(([start]) => tag.startsWith(start)) ?? [];
  return slot && priority !== undefined ? { slot, priority } : null;
}

/**
 * A share of the range counts from 0 to 100 here, not from 0 to 1.
 */
type Category = { archetype: HandArchetype; percentOfRange: number };

/** What a range is made of, in percent. */
export function rangeCompositionShares(categories: readonly Category[]): RangeValueShares {
  const shareOf = (kind: keyof RangeValueShares) =>
    sumOf(
      categories.filter(({ archetype }) => kindOf(archetype) === kind),
      ({ percentOfRange }) => percentOfRange,
    );
  return { value: shareOf('value'), draw: shareOf('draw'), marginal: shareOf('marginal'), air: shareOf('air') };
}

/**
 * Puts every archetype into exactly one kind, so no hand is counted twice. Value is asked first:
 * what passes as both value and draw counts as value.
 */
function kindOf(archetype: HandArchetype): keyof RangeValueShares {
  if (isValueArchetype(archetype)) return 'value';
  if (isDrawArchetype(archetype)) return 'draw';
  // What is left has neither value nor a draw: a mere high card is air, any other made hand is
  // marginal.
  return archetype.madeTier === 'HighCard' ? 'air' : 'marginal';
}

/** "BTN: value 31%, weaker pairs 24%, draws 12%, air 33%." */
export function compositionSentence(seat: string, { value, marginal, draw, air }: RangeValueShares): string {
  // Each share is rounded by itself, so the four need not add up to 100: 33.4, 33.4, 33.2 and 0
  // are told as 33, 33, 33 and 0.
  const [values, pairs, draws, rest] = [value, marginal, draw, air].map(percent => `${Math.round(percent)}%`);
  return `${seat}: value ${values}, weaker pairs ${pairs}, draws ${draws}, air ${rest}.`;
}
