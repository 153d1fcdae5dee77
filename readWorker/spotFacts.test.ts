/*
 * Checks who counts as the preflop raiser, seen from the side that doesn't act.
 */
import { expect, test } from 'vitest';
import { spotFacts } from './spotFacts';

// With 'oop' acting the villain is 'ip', so true there means that 'ip' raised last.
test.each([
  ['srp', 'BB', 'BTN', 'oop', true],
  ['srp', 'SB', 'BB', 'ip', true],
  ['srp', 'CO', 'BTN', 'ip', true],
  ['srp', 'UTG+1', 'MP', 'ip', true],
  ['srp', 'UTG', 'UTG+2', 'oop', false],
  ['3bp', 'SB', 'BTN', 'ip', true],
  ['3bp', 'CO', 'BTN', 'oop', true],
  ['4bp', 'CO', 'BTN', 'oop', null],
] as const)('%s of %s and %s, where %s acts', (preset, oop, ip, actor, villain_pfr) => {
  expect(spotFacts({ positions: { oop, ip }, preset }, actor)).toEqual({
    villain_pfr,
    villain_ip: actor === 'oop',
    pot_type: preset,
  });
});
