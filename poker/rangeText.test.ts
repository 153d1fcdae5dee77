/*
 * Pins down how range texts expand, first by small cases and then by every preset.
 * `rangeTextToWeights` merges repeats into one key, so the presets are read through
 * `parseRangeNotation`, where a repeat stays visible.
 */
import { expect, test } from 'vitest';
import presets from './data/rangePresets.json';
import { parseRangeNotation, rangeTextToWeights } from './rangeText';
import { GRID_RANKS, gridCellClass } from './startingHands';

// The later entry wins: KK ends at 0.25, and AA at 1 because unweighted hands come last. A block
// closed by another spelling, 50 for 50.0, is dropped with its hands. Q3s-J9s spans two top ranks:
// J2s to J9s, then Q3s to QJs.
test.each<[string, Record<string, number>]>([
  ['', {}],
  ['AA-QQ, AKo', { QQ: 1, KK: 1, AA: 1, AKo: 1 }],
  ['AKs-AJs,[50.0]KQo-KJo[/50.0]', { KJo: 0.5, KQo: 0.5, AJs: 1, AQs: 1, AKs: 1 }],
  ['AA,[50.0]AA,KK[/50.0],[25.0]KK[/25.0]', { AA: 1, KK: 0.25 }],
  ['[50.0]QQ[/50],JJ', { JJ: 1 }],
  ['Q3s-J9s', { J2s: 1, J3s: 1, J4s: 1, J5s: 1, J6s: 1, J7s: 1, J8s: 1, J9s: 1, ...ranks('Q', '3456789TJ') }],
])('"%s"', (text, weights) => expect(rangeTextToWeights(text)).toEqual(weights));

test('every preset names the hands that it says, once each', () => {
  const grid = new Set(GRID_RANKS.flatMap((_, row) => GRID_RANKS.map((_, column) => gridCellClass(row, column))));
  for (const { label, range, classes } of presets) {
    const entries = parseRangeNotation(range);
    expect([label, entries.length]).toEqual([label, classes]);
    expect(new Set(entries.map(({ combo }) => combo)).size).toBe(classes);
    expect(entries.every(({ combo, weight }) => grid.has(combo) && weight > 0 && weight <= 1)).toBe(true);
  }
});

function ranks(top: string, seconds: string) {
  return Object.fromEntries([...seconds].map(second => [`${top}${second}s`, 1]));
}
