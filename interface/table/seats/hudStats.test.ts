import { expect, test } from 'vitest';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { hudStatColor, hudStatsByName } from './hudStats';

test('statistics come from all rooms, and from enough hands', () => {
  const row = (player_name: string, total_hands: number) => ({ player_name, total_hands }) as PlayerStatsRow;
  const stats = hudStatsByName([row('anna', 30), row('anna', 900), row('anna', 50), row('bert', 19), row('cleo', 20)]);
  expect([...stats.values()].map(({ total_hands }) => total_hands)).toEqual([980, 20]);
  expect([35, 34.9, 15, null].map(vpip => hudStatColor(vpip, 'vpip'))).toEqual(['red', 'white', 'green', 'dim']);
});
