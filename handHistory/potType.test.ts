/*
 * Spells preflop play in short codes and checks which pot type `classifyPotType` finds, also for
 * different heroes in the same hand.
 */
import { expect, test } from 'vitest';
import type { ScriptAction } from './handRecord';
import { classifyPotType } from './potType';

const TYPES: Record<string, string> = { f: 'fold', c: 'call', x: 'check', r: 'raise', R: 'raise', '<': 'bet-returned' };

/** "1c 2r" is a call by player 1 and a raise by player 2; "R" is all-in. */
const preflop = (play: string): ScriptAction[] =>
  play.split(' ').map(([player, letter]) => ({
    action: { type: TYPES[letter!]!, allin: letter === 'R', chips: 0, chipsAfter: 0 },
    playerIndex: Number(player),
    street: 'preflop',
  }));

// Rows that share a play show what the hero changes: in "1r 2c 0r" player 2 is the squeezed
// caller, player 1 the squeezed opener, and for player 0, who squeezes, it stays a 3bp.
test.each([
  ['walk', '1f 2f 0<', 0],
  ['limped', '1c 2f 0x', 0],
  ['aipf', '1r 2R 1f', 0],
  ['lp1', '1c 2r 1f', 0],
  ['lp2', '1c 2r 1r 2f', 0],
  ['limped', '1c 2r 0r 1f 2c', 0],
  ['lp3', '1c 2r 1r 2r 1f', 0],
  ['srp', '1r 0c', 0],
  ['3bp', '1r 0r 1c', 0],
  ['sqz_caller', '1r 2c 0r', 2],
  ['sqz_opener', '1r 2c 0r', 1],
  ['3bp', '1r 2c 0r', 0],
  ['4bp', '1r 2r 1r 2c', 0],
  ['4bp', '1r 2r 0r', 0],
  ['c4bp', '1r 2r 0r', 1],
  ['c4bp', '1r 2r 0r', undefined],
  ['5bp+', '1r 2r 1r 2r 1f', 0],
])('%s: %s, player %s is the hero', (potType, play, hero) => {
  expect(classifyPotType(preflop(play), hero)).toBe(potType);
});
