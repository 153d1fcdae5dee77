import { expect, test, vi } from 'vitest';
import { openLibrary } from '../../testing/analytics';
import { STYLES, type Style } from '../../testing/hands/players';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 60_000 }); // thousands of hands, on a machine that may be busy

const { average } = STYLES;

/** Each among the first so many cards. */
test.each<[string, Style, leak: string | undefined, place: number]>([
  ['folds too much', { ...average, clings: -0.07 }, 'cross-fold-pattern', 1],
  ['bets once and gives up', { ...average, attacks: 0.8, goesOn: 0.05 }, 'correlation-A3_barrel_collapse', 1],
  ['calls everything', { ...average, clings: 0.24 }, 'correlation-B2_calldown_station', 3],
  ['plays as the others do', average, undefined, 1],
])('the leaks of a hero who %s', async (_name, heroStyle, leak, place) => {
  const { vov, play } = openLibrary();
  await play({ seed: 2, hands: 3000, heroStyle });
  const insights = await vov.getHeroInsights();
  const first = insights!.map(({ key }) => key).slice(0, place);
  expect(first).toEqual(leak ? expect.arrayContaining([leak]) : []);
});
