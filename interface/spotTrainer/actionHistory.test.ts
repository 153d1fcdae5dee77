/*
 * Checks the preflop sentence for a raise by the player, a raise by his opponent and a 3-bet pot.
 * The sizes are matched loosely, so the wording and the order of the players count, not the
 * numbers.
 */
import { expect, test } from 'vitest';
import type { DrillSpot } from '../../drills/drillSpot';
import { preflopSentence } from './actionHistory.view';

test.each<[string, Partial<DrillSpot>, RegExp]>([
  ['the player opened', { heroPosition: 'BTN', villainPosition: 'BB' }, /^You raised to \S+bb, BB called\.$/],
  ['he called', { heroPosition: 'BB', villainPosition: 'BTN' }, /^BTN raised to \S+bb, you called\.$/],
  [
    'he called a 3-bet',
    { heroPosition: 'CO', villainPosition: 'BTN', potType: '3BP' },
    /^You raised to \S+bb, BTN 3-bet to \S+bb, you called\.$/,
  ],
])('how the pot was made: %s', (_name, spot, sentence) => {
  expect(preflopSentence({ _id: '', street: 'FLOP', gameType: 'cash', ...spot })).toMatch(sentence);
});
