/*
 * Pins the wording that hand class keys turn into, as list labels, sentence phrases, base classes
 * and range slices. Tables pair a key with its exact text. The last table checks rangeBucketOf
 * instead, with several spellings of a key per bucket.
 */
import { expect, test } from 'vitest';
import { baseHandClass, describeRangeSlice, handClassLabel, handClassPhrase } from './handClassWords';
import { rangeBucketOf } from './rangeBuckets';

// "constructor" has no entry, so it must fall through to its own letters; a lookup in a plain
// object would find the inherited member.
test.each([
  ['', ''],
  ['board_pair', 'Air'],
  ['board_pair+flush_draw', 'Air + flush draw'],
  ['board_pair+high_card', 'Air + overcards'],
  ['paired_board_plus_hole_pair', 'Pair'],
  ['paired_board_plus_top_pair', 'Top pair'],
  ['top_pair_on_paired_board', 'Top pair'],
  ['top_pair+flush_draw', 'Top pair + flush draw'],
  ['set', 'Sets'],
  ['constructor', 'Constructor'],
])('the label of "%s" is "%s"', (key, label) => {
  expect(handClassLabel(key)).toBe(label);
});

test('phrases and base classes', () => {
  // The tier word for "air" is plain "air", so "pure air" shows that the phrase table is asked
  // before the group words.
  expect(['set', 'strong', 'air', 'nut_flush_draw', null].map(handClassPhrase)).toEqual([
    'sets',
    'strong hands',
    'pure air',
    'nut flush draw',
    '',
  ]);
  expect(
    ['pocket_pair_on_paired_board', 'paired_board_plus_hole_pair', 'board_pair+flush_draw'].map(baseHandClass),
  ).toEqual(['pocket_pair', 'hole_pair', 'flush_draw']);
});

// The verb matches in either case and is lowered. Without a verb the key gets "his".
test.each([
  [' ', 'his continuing range'],
  ['call:strong', 'the strong hands that would call'],
  ['Raise:draw', 'the draws that would raise'],
  ['check:top_pair', 'the top pair that would check'],
  ['top_pair', 'his top pair'],
])('the slice "%s" is "%s"', (key, words) => {
  expect(describeRangeSlice(key)).toBe(words);
});

test.each([
  ['beats', ['set', 'straight_flush', 'full_house', 'fullhouse', 'two_board_ranks_paired', 'flush+gutshot']],
  ['pairs', ['top_pair', 'overpair', 'pair+gutshot', '4th_pair', 'pocket_pair_on_paired_board']],
  [
    'draws',
    [
      'board_pair+flush_draw',
      'open_ended',
      'king_high+open_ended',
      'Open ended',
      'nut_flush_draw',
      'double_gutter',
      'oesd',
    ],
  ],
  ['air', ['board_trips', 'board_two_pair', 'ace_high', 'paired', '']],
])('%s holds %j', (bucket, keys) => {
  // Repeating the bucket per key lets a failure show which key strayed.
  expect(keys.map(rangeBucketOf)).toEqual(keys.map(() => bucket));
});
