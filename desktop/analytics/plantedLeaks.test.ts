import { expect, test, vi } from 'vitest';
import { openLibrary } from '../../testing/analytics';
import { STYLES, type Style } from '../../testing/hands/players';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 60_000 }); // thousands of hands, on a machine that may be busy

const { average, regular, caller } = STYLES;
const CALLERS = [caller, regular, caller];

test.each<[string, Style, leak: string | undefined, otherStyles?: Style[]]>([
  ['folds too much', { ...average, clings: -0.07 }, 'cross-fold-pattern'],
  ['folds too much, among callers', { ...average, clings: -0.1 }, 'cross-fold-pattern', CALLERS],
  ['bets once and gives up', { ...average, attacks: 0.8, goesOn: 0.05 }, 'correlation-A3_barrel_collapse'],
  ['calls everything', { ...average, clings: 0.24 }, 'correlation-B2_calldown_station'],
  ['calls everything, among callers', { ...average, clings: 0.24 }, 'correlation-B2_calldown_station', CALLERS],
  ['plays as the others do together', average, undefined],
  ['plays as sound players do, among callers', regular, undefined, CALLERS],
])('the leaks of a hero who %s', async (_name, heroStyle, leak, otherStyles) => {
  const { vov, play } = openLibrary();
  await play({ seed: 2, hands: 3000, heroStyle, otherStyles });
  const [first] = (await vov.getHeroInsights())!;
  expect(first?.key).toBe(leak);
});
