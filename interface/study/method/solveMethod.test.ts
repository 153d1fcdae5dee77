/*
 * Checks the wording around a solve piece by piece: notes on substitutions, match, chart names,
 * bet sizes, emphasis and range weights. All of these are plain functions of their input, so
 * nothing is set up or shared but the `context` of the notes.
 */
import { expect, test } from 'vitest';
import type { DecisionRef } from '../../../study/solves';
import { betSizesText, DEFAULT_BET_SIZES } from './betSizes';
import { chartLabel, chartScenarioLabel } from './chartNames';
import { geometryRows, matchSummary } from './solveMatch';
import { emphasizeFigures, rangeClassWeights } from './solveMethod.view';
import { substitutionNotes } from './substitutionNote';

const context = { seat: 'BB', handClass: 'T4o', classCombos: 12 };
const notesOf = (...assumptions: Parameters<typeof substitutionNotes>[0]) =>
  substitutionNotes(assumptions, context).map(({ text }) => text);

test('every substitution that matters is told once', () => {
  // The message holds "rough guide", which adds the sentence on the wide gap, and 37.46 is rounded
  // to 37.5. The second `depth` gives the same text and is dropped; the stack cap has an empty
  // note, so its message isn't shown either.
  const depth = { sourceCode: 'CHART_DEPTH_APPROXIMATION', used: 100, actual: 37.46, message: 'A rough guide.' };
  expect(notesOf(depth, depth, { sourceCode: 'EFFECTIVE_STACK_CAP', message: 'capped' })).toEqual([
    'Ranges come from the 100bb chart; you played 37.5bb deep. The solve still uses the real pot and stacks. That is a wide gap, so read the starting ranges as a rough guide.',
  ]);
  // The code is also read from `source_code`. With 12 combos of the class the note speaks of the
  // whole class, and a code without a note shows its own message, trimmed.
  expect(
    notesOf({ source_code: 'HERO_COMBO_INJECTED' }, { sourceCode: 'NEW_CODE', message: ' In its own words. ' }),
  ).toEqual([
    "BB's chart doesn't play T4o, so we added it to your range to solve the hand you held.",
    'In its own words.',
  ]);
});

test('a match names only what differs', () => {
  const geometry = { potBb: 6.5, stackOopBb: 97.52, stackIpBb: 97.52 };
  // Near, yet with equal amounts: the badge stays and the rows are empty.
  const ref: DecisionRef = { solveKey: 'a', nodeIndex: 0, match: 'near', used: geometry, actual: geometry };
  expect(matchSummary(ref)).toMatchObject({ badge: 'Near', rows: [] });
  expect(geometryRows({ used: geometry, actual: { ...geometry, potBb: 7, stackIpBb: 97.5 } })).toEqual([
    { label: 'Pot', actualBb: 7, usedBb: 6.5 },
  ]);
});

test('charts and sizes are named for a player', () => {
  const chart = { seat: 'BB', versus: null, players: 6, game_type: 'cash', stack_bb: 100 } as const;
  expect(chartScenarioLabel({ ...chart, scenario: 'FLAT_VS_OPEN' })).toBe('BB call');
  expect(chartScenarioLabel({ ...chart, scenario: 'FLAT_VS_OPEN', versus: 'BTN' })).toBe('BB call vs BTN open');
  // The cast lets in a scenario that the type doesn't list, which must still come out readable.
  expect(chartScenarioLabel({ ...chart, scenario: 'OVER_LIMP' as 'RFI' })).toBe('BB over limp');
  expect(chartLabel(chart)).toBe('6-max cash chart, 100bb');
  expect(betSizesText(DEFAULT_BET_SIZES)).toBe('Flop 33 · 66 · raises 3x');
  expect(betSizesText({ flop: { oop: [33.333, 'pot'] } })).toBe('Flop 33.3 · pot');
  expect(betSizesText({ flop: { oop: { bets: [33], raisePcts: [75] } } })).toBe('Flop 33 · raises 75%');
});

test('figures and seats stand out in a text', () => {
  // The odd pieces are the matches. BBQ isn't among them, since a seat may not be followed by
  // another letter.
  const figures = emphasizeFigures('UTG+1 open vs BB, 6-max, 97.5bb, 42% of hands, 3x and BBQ').filter((_, i) => i % 2);
  expect(figures).toEqual(['UTG+1', 'BB', '6-max', '97.5bb', '42%', '3x']);
});

test('a range is told by starting hand', () => {
  // AKs averages its two entries, (1 + 0.5) / 2 = 0.75. The share takes the sum of the weights,
  // 2.5, over the 1176 combos that a flop leaves.
  const entry = (combo: string, root_weight: number) => ({ combo, reach: 1, root_weight });
  expect(rangeClassWeights([entry('AhKh', 1), entry('AsKs', 0.5), entry('2c2d', 1)])).toEqual({
    classes: { AKs: 0.75, '22': 1 },
    share: 2.5 / 1176,
  });
});
