/*
 * Checks which slot and priority a tag gets, and that classified hands add up to the sentence
 * about a range.
 */
import { expect, test } from 'vitest';
import type { SolverTag } from '../../readWorker/tags/solverTag';
import { handArchetypeOf } from '../../study/archetype';
import { annotationPlaceOf, compositionSentence, rangeCompositionShares } from './annotationPlace';

// The longer "[POTODDS:GOOD:3]" fits no beginning, so its place is null and both expected values
// are undefined.
test.each<[SolverTag, string | undefined, number | undefined]>([
  ['[SPR:STRATEGY:COMMIT]', 'stack', 10],
  ['[SPR:DEEP:8.2]', 'stack', 8],
  ['[POTODDS:GOOD]', 'price', 10],
  ['[POTODDS:GOOD:3]', undefined, undefined],
  ['[REASONING:RANGE:COMPOSITION:VALUE:31%]', 'range', 7],
])('%s is told at %s', (tag, slot, priority) => {
  expect([annotationPlaceOf(tag)?.slot, annotationPlaceOf(tag)?.priority]).toEqual([slot, priority]);
});

test('a range is value, weaker pairs, draws and air', () => {
  // Sets and top pairs give 20.4 + 10.2 = 30.6, told as 31%, and 33.4 of air is told as 33%.
  const combos: [string, number][] = [
    ['AhKh', 20.4],
    ['8h8c', 10.2],
    ['Ah8h', 24],
    ['JsTs', 12],
    ['JcTd', 33.4],
  ];
  const shares = rangeCompositionShares(
    combos.map(([combo, percentOfRange]) => ({
      archetype: handArchetypeOf(combo, ['Ks', '8s', '3d']),
      percentOfRange,
    })),
  );
  expect(compositionSentence('BTN', shares)).toBe('BTN: value 31%, weaker pairs 24%, draws 12%, air 33%.');
});
