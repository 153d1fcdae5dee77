import { expect, test } from 'vitest';
import { handStart } from './handStart';

test.each<[string, string | null, before: string[], played: string]>([
  ['facing-cbet', null, [], 'XB'],
  ['facing-cbet', 'flop', [], ''], // his own check comes first
  ['triple-barrel', 'flop', [], 'X'], // what he sees there belongs to the concept
  ['triple-barrel', 'turn', ['XBC'], 'X'],
  ['cbet-ip', 'turn', ['XBC'], ''], // the opponent begins, and does as he likes
  ['facing-check-raise', 'river', ['XBRC', 'XBC'], ''],
])('%s from the %s on', (concept, street, before, played) => {
  expect(handStart(concept, street, () => 0.9)).toMatchObject({ before, played });
});
