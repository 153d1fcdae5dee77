/*
 * Checks the raise sizes found from pot type, seats, stack and game, then the default size and
 * presets offered for a scenario tag.
 */
import { expect, test } from 'vitest';
import { type PreflopSizes, preflopPresetsOf, preflopSizesFor, rangeScenarioOf } from './preflopSizes';

// Only the sizes named in a row are compared. At 100 big blinds a tournament row takes the last
// depth, so the small blind opens to 4.
test.each<[Parameters<typeof preflopSizesFor>, Partial<PreflopSizes> | null]>([
  [['SRP', 'CO', null, 100, false], { type: 'srp', openSize: 2.3 }],
  [['3BP', 'UTG1', 'SB', 100, false], { openSize: 2, threeBetSize: 10 }],
  [['3BP', 'BTN', 'BB', 30, true], { openSize: 2.1, threeBetSize: 8.5 }],
  [['4bp', 'LJ', 'BB', 100, false], { type: '4bp', fourBetSize: 20 }],
  [['4BP', 'BTN', 'BB', 100, false], { openSize: 2.5, threeBetSize: 10, fourBetSize: 27 }],
  [['4BP', 'SB', 'BB', 100, true], { openSize: 4, threeBetSize: 10, fourBetSize: 26 }],
  [['limped', 'SB', 'BB', 100, false], null],
])('%j', (pot, sizes) => {
  const found = preflopSizesFor(...pot);
  if (sizes) expect(found).toMatchObject(sizes);
  else expect(found).toBeNull();
});

test.each([
  ['RFI', 2.5, 3],
  ['FLAT_VS_OPEN', 10, 5],
  ['SHOVE', 15, 0],
  ['FLAT_VS_4BET', 2.5, 3],
])('%s proposes %s big blinds', (scenario, defaultSize, count) => {
  // Without an action history the least raise is 1 + (1 - 0) = 2 big blinds, and smaller presets
  // drop out.
  const spot = { _id: '', solverTags: [`[PREFLOP:SCENARIO:${scenario}]`], effectiveStackBB: 15 };
  const found = preflopPresetsOf(spot);
  expect([found.defaultSize, found.presets.length, rangeScenarioOf(spot)]).toEqual([defaultSize, count, scenario]);
});
