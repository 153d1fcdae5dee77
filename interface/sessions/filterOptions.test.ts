/*
 * Pins the starting filter: one cash session outweighs tournaments, and a missing game type counts
 * as cash.
 */
import { expect, test } from 'vitest';
import { inferGameTypeFilter } from './filterOptions';

test.each([
  [[], 'all'],
  [['Hold’em MTT', 'NL Cash'], 'cash'],
  [['Spin SNG'], 'mtt'],
  [[null], 'cash'],
])('sessions of %s begin with the filter %s', (gameTypes, filter) =>
  expect(inferGameTypeFilter(gameTypes.map(game_type => ({ game_type })))).toBe(filter),
);
