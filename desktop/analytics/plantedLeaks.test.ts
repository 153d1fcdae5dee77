import { expect, test, vi } from 'vitest';
import { heroInsightsFromContext } from '../../insights/hero/leakInsights';
import { playersAtTables } from '../../insights/opponents/population';
import { openLibrary } from '../../testing/analytics';
import { STYLES, type Style } from '../../testing/hands/players';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 60_000 }); // thousands of hands, on a machine that may be busy

const { average } = STYLES;

test.each<[string, Style, string[]]>([
  ['folds too much', { ...average, clings: -0.07 }, ['cross-fold-pattern']],
  ['bets once and gives up', { ...average, attacks: 0.8, goesOn: 0.05 }, ['correlation-A3_barrel_collapse']],
  ['plays as the others do', average, []],
])('the leaks of a hero who %s', async (_name, heroStyle, leaks) => {
  const { vov, play } = openLibrary();
  await play({ seed: 2, hands: 1800, heroStyle });
  const player = (await vov.getHeroPlayerStats())!;
  const pool = await vov.getPoolHabits(playersAtTables(player), player.player_name);
  const insights = heroInsightsFromContext(await vov.getHeroPatternsContext(), pool);
  expect(insights.map(({ key }) => key).slice(0, 1)).toEqual(leaks);
});
