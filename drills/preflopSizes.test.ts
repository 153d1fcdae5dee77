import { expect, test } from 'vitest';
import { type PreflopSizes, preflopPresetsOf, preflopSizesFor, rangeScenarioOf } from './preflopSizes';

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
  ['RFI', [], 'oop', 2.5, '2bb 2.5bb 3bb'],
  ['FLAT_VS_OPEN', ['raise 20'], 'ip', 7, '6bb 7bb 8bb'],
  ['3BET_VS_OPEN', ['raise 25'], 'oop', 11.5, '10bb 11.5bb 12.5bb'],
  ['4BET_VS_3BET', ['raise 20', 'raise 65'], 'oop', 15.5, '14.5bb 15.5bb 16.5bb'],
  ['SHOVE', [], 'oop', 15, ''],
] as const)('%s after %j %s proposes %s big blinds', (scenario, actionHistory, heroPositionRelative, size, offered) => {
  const solverTags = [`[PREFLOP:SCENARIO:${scenario}]`];
  const spot = { _id: '', solverTags, effectiveStackBB: 15, actionHistory: [...actionHistory], heroPositionRelative };
  const { defaultSize, presets } = preflopPresetsOf(spot);
  expect([defaultSize, presets.map(({ label }) => label).join(' ')]).toEqual([size, offered]);
  expect(rangeScenarioOf(spot)).toBe(scenario);
});
