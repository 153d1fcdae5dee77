import { expect, test } from 'vitest';
import type { PlayerStatsRow } from '../../../classification/playerStatsRow';
import { PLAYERS_IN_GENERAL } from '../../../insights/opponents/population';
import { hudStatsByName, hudTone } from './hudStats';

test('statistics come from all rooms, and from enough hands', () => {
  const row = (player_name: string, total_hands: number) => ({ player_name, total_hands }) as PlayerStatsRow;
  const stats = hudStatsByName([row('anna', 30), row('anna', 900), row('anna', 50), row('bert', 19), row('cleo', 20)]);
  expect([...stats.values()].map(({ total_hands }) => total_hands)).toEqual([980, 20]);
  const toneOf = (vpip_pct: number | null, vpip_opps: number) =>
    hudTone({ ...row('anna', 900), vpip_pct, vpip_opps, population: PLAYERS_IN_GENERAL }, 'vpip_pct');
  const tones = [toneOf(41, 900), toneOf(41, 30), toneOf(29, 900), toneOf(11, 900), toneOf(null, 0)];
  expect(tones).toEqual(['red', 'white', 'white', 'green', 'dim']);
});
