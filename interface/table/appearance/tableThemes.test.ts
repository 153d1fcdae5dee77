/*
 * Checks the order in which seat flags decide, that the theme data leaves no holes when drawn, and
 * what stands in when a theme is unknown or absent.
 */
import { expect, test } from 'vitest';
import { findTableTheme, getChipStyles, getDefaultTableTheme, getPlayerState, TABLE_THEMES } from './tableThemes';

// Where a row sets several flags, it pins down which one wins.
test.each<[string, Parameters<typeof getPlayerState>[0], string]>([
  ['a winner who folded', { isFolded: true, isWinner: true }, 'folded'],
  ['a winner who acts', { isWinner: true, isActive: true, isAggressive: true }, 'winner'],
  ['who bets', { isActive: true, isAggressive: true, isPassive: true }, 'aggressive'],
  ['who calls', { isActive: true, isPassive: true }, 'passive'],
  ['who acts', { isActive: true, isNextToAct: true }, 'active'],
  ['who bet before', { isAggressive: true }, 'base'],
  ['the hero', { isHero: true }, 'base'],
])('%s', (_name, flags, state) => expect(getPlayerState(flags)).toBe(state));

test('every theme is drawn whole', () => {
  expect(TABLE_THEMES).toHaveLength(15);
  // Undefined fields drop out of the JSON, so an absent pot passes, while a missing colour inside
  // a CSS string is found as text.
  for (const theme of TABLE_THEMES) expect(JSON.stringify(theme)).not.toMatch(/undefined|NaN|null/);
});

test('an unknown theme gives the first, none given the first chip, and eucalyptus is the default', () => {
  expect(findTableTheme('gone').id).toBe('forest');
  // Without a theme the wish for a highlight is ignored.
  expect(getChipStyles(null, true)).toBe(TABLE_THEMES[0]!.chip.base);
  expect(getDefaultTableTheme().id).toBe('eucalyptus');
});
