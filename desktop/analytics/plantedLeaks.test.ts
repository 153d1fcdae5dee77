/*
 * Plays generated hands in which the hero has one exaggerated habit, or has only just begun, and
 * expects the insights to name it.
 */
import { expect, test, vi } from 'vitest';
import { openLibrary } from '../../testing/analytics';
import { STYLES, type Style } from '../../testing/hands/players';

vi.spyOn(console, 'info').mockReturnValue();
vi.setConfig({ testTimeout: 60_000 }); // thousands of hands, on a machine that may be busy

const { average, regular } = STYLES;

test.each<[string, Style, hands: number, habit: string]>([
  ['bets once and gives up', { ...average, attacks: 0.8, goesOn: 0.05 }, 3000, 'A3_barrel_collapse'],
  ['calls everything', { ...average, clings: 0.24 }, 3000, 'B2_calldown_station'],
  ['has just begun', regular, 300, 'C3_rfi_fold_3bet'],
])('the habits of a hero who %s', async (_name, heroStyle, hands, habit) => {
  const { vov, play } = openLibrary();
  await play({ seed: 2, hands, heroStyle });
  const keys = (await vov.getHeroInsights()).map(({ key }) => key);
  // Further insights may turn up beside the planted one, so the list only has to contain its key.
  expect(keys).toContain(`correlation-${habit}`);
});
