/*
 * Pins down how rows are merged and filtered by name, and where the colours change.
 */
import { expect, test } from 'vitest';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { hudStatsByName, hudTone } from './hudStats';

// Anna's rows add up to 30 + 900 + 50 = 980. Bert falls out with 19, while Cleo's 20 just suffice.
test('statistics come from all rooms, and from enough hands', () => {
  const row = (player_name: string, total_hands: number) => ({ player_name, total_hands }) as PlayerStatsRow;
  const stats = hudStatsByName([row('anna', 30), row('anna', 900), row('anna', 50), row('bert', 19), row('cleo', 20)]);
  expect([...stats.values()].map(({ total_hands }) => total_hands)).toEqual([980, 20]);
});

// Both bounds belong to their colour. Zero is a value and turns green; a missing one is dim.
test.each([
  ['vpip_pct', [35, 34.9, 15, null], ['red', 'white', 'green', 'dim']],
  ['pfr_pct', [30, 29.9, 10, undefined], ['red', 'white', 'green', 'dim']],
  ['three_bet_pct', [12, 11.9, 4, 0], ['red', 'white', 'green', 'green']],
] as const)('colours of %s', (stat, values, tones) => {
  expect(values.map(value => hudTone(value, stat))).toEqual(tones);
});
