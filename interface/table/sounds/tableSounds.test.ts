/*
 * Checks which sounds a move between two replay positions gives, for steps, jumps and moves
 * backwards.
 */
import { expect, test } from 'vitest';
import type { ActionScriptEntry } from '../../../handHistory/handRecord';
import { soundsOfMove } from './tableSounds';

/**
 * The rows below refer to these places: 0, 2 and 4 open a street, 1 and 3 are actions.
 */
const actionScript = [
  { isNewStreet: true, street: 'preflop' },
  { street: 'preflop', playerIndex: 0, action: { type: 'call' } },
  { isNewStreet: true, street: 'flop' },
  { street: 'flop', playerIndex: 0, action: { type: 'check' } },
  { isNewStreet: true, street: 'turn' },
] as ActionScriptEntry[];
const at = (currentActionIndex: number) => ({ hand: { actionScript }, currentActionIndex, showBlindsPhase: true });

// From 4 to 3 is one step onto the check and also a change from turn to flop, hence two sounds.
// From 0 to 3 is a jump, so the check is left out.
test.each<[string, from: number, to: number, string[]]>([
  ['a step', 0, 1, ['call']],
  ['a new street', 1, 2, ['deal']],
  ['back to the street before', 4, 3, ['check', 'deal']],
  ['a jump', 0, 3, ['deal']],
  ['back to the start', 3, -1, []],
])('%s', (_name, from, to, sounds) => expect(soundsOfMove(at(from), at(to))).toEqual(sounds));
