/*
 * Checks how a range goes from input to weighted combos, how one hand stands against them, and how
 * their classes on a board are told. The comparison takes a list only, while the analysis parses a
 * text or a list by itself. Expected shares are worked out from the weights, and lists are
 * compared in order.
 */
import { expect, test } from 'vitest';
import { compareHandToRange } from './handVsRange';
import { parseRange } from './range';
import { analyzeRange } from './rangeAnalysis';

// Zero is a valid weight, so 9c9d stays, while -1 and abc cost only their own combo.
test('a range text passes over bad weights, a list does not', () => {
  expect(parseRange('AhKh:0.5, QsQd ,,JcJd:-1,TcTd:abc,9c9d:0')).toEqual([
    { combo: ['Ah', 'Kh'], weight: 0.5 },
    { combo: ['Qs', 'Qd'], weight: 1 },
    { combo: ['9c', '9d'], weight: 0 },
  ]);
  // A null weight counts as 1, and a ten may be written "10" but comes back as T.
  expect(parseRange(['AhKh', { combo: ['10h', '10d'], weight: null }])).toEqual([
    { combo: ['Ah', 'Kh'], weight: 1 },
    { combo: ['Th', 'Td'], weight: 1 },
  ]);
  expect(() => parseRange('AhAh')).toThrow('Duplicate card in Ah Ah');
  expect(() => parseRange([{ combo: 'AhKh', weight: -1 }])).toThrow(new RangeError('Invalid range weight: -1'));
  expect(() => parseRange([{ weight: 1 } as never])).toThrow(new TypeError('Range items require a combo'));
  expect(() => parseRange(7 as never)).toThrow(new TypeError('Range must be a string or an array'));
});

test('a hand is compared with what is left of a range', () => {
  // The hand beats KsQs and QhJh (1 + 0.25), loses to the aces and ties AcKc, so 2.75 is live.
  // 2c2d weighs nothing and is in no list.
  const range = parseRange('AcKc:0.5,KsQs,QhJh:0.25,AsAd,2c2d:0');
  expect(compareHandToRange('AhKd', 'Kh7c2s', range, { includeContributors: true })).toEqual({
    weights: { ahead: 1.25, behind: 1, tie: 0.5, live: 2.75, removed: 0, input: 2.75 },
    liveShares: { ahead: 1.25 / 2.75, behind: 1 / 2.75, tie: 0.5 / 2.75 },
    removedShare: 0,
    coverage: 1,
    contributors: {
      ahead: [
        { combo: 'KsQs', weight: 1 },
        { combo: 'QhJh', weight: 0.25 },
      ],
      behind: [{ combo: 'AsAd', weight: 1 }],
      tie: [{ combo: 'AcKc', weight: 0.5 }],
      removed: [],
    },
  });
  // AhQh shares the ace with the hand. With no live weight left the shares are null, not a
  // division by zero.
  expect(compareHandToRange('AhKd', 'Kh7c2s', ['AhQh'])).toEqual({
    weights: { ahead: 0, behind: 0, tie: 0, live: 0, removed: 1, input: 1 },
    liveShares: { ahead: null, behind: null, tie: null },
    removedShare: 1,
    coverage: 1,
  });
  expect(() => compareHandToRange('AhKd', 'Kh7c2s', 'AhQh' as never)).toThrow('Range must be an array');
});

test('a range on a board is told by its classes, the heaviest first', () => {
  // AhKh meets the board's king and 2c2d has no weight, which leaves 4.25. Top pair has 1.75 of
  // it, or 41%. Each percentage is rounded alone, so they add up to 101. Ace high and six high are
  // equal in percent and combos, and keep the order of the text.
  const range = 'KcJc:0.25,AcKc:0.5,KsQs,As9s,Jd8d:0.5,6s5s,AhKh,2c2d:0';
  expect(analyzeRange(range, 'KhTs7h', { maxExamples: 2 })).toEqual({
    board: 'Kh Ts 7h',
    totalCombos: 6,
    categories: [
      { key: 'top_pair', label: 'Top pair', percent: 41, combos: 3, examples: ['KsQs', 'AcKc'] },
      { key: 'ace_high', label: 'Ace high', percent: 24, combos: 1, examples: ['As9s'] },
      { key: 'six_high', label: 'Six high', percent: 24, combos: 1, examples: ['6s5s'] },
      { key: 'gutshot', label: 'Gutshot', percent: 12, combos: 1, examples: ['Jd8d'] },
    ],
  });
  expect(analyzeRange('AhKh', 'KhTs7h')).toEqual({ board: 'Kh Ts 7h', totalCombos: 0, categories: [] });
});

// A draw is named from a quarter of the combos on, and "most" needs 0.6 for one of the draws. The
// rows have 3/5, 2/5, then 2/5 flush and 4/5 straight draws, and last 1/5, which gives no note.
test.each([
  ['Kh7h,Kh6h,Kh5h,Ks6s,Kd5d', 'most also have a flush draw'],
  ['Kh7h,Kh6h,Ks7s,Ks6s,Kd5d', 'some also have a flush draw'],
  ['KhQh,KhJh,KsQs,KsJs,Kd5d', 'most also have a flush draw or a straight draw'],
  ['Kh7h,Ks7s,Ks6s,Ks5s,Kd5d', undefined],
])('top pairs %s: %s', (range, note) => {
  expect(analyzeRange(range, 'KcTh9h').categories.map(category => category.note)).toEqual([note]);
});

// A draw goes before overcards, so QhJh is told by its flush draw. A lone overcard on an unpaired
// board is told as a high card, as with As4d.
test.each([
  ['AsQd', 'Two overcards'],
  ['As4d', 'Ace high'],
  ['Qs4d', 'Queen high'],
  ['JsJd', 'Overpair'],
  ['QhJh', 'Third-nut flush draw'],
])('%s on 9h 6h 2c is "%s"', (combo, label) => {
  expect(analyzeRange(combo, '9h6h2c').categories[0]!.label).toBe(label);
});
