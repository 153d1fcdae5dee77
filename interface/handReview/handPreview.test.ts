/*
 * Checks the texts and colours that the preview shows for blinds, results, scores, mistakes and
 * rooms. Each case gives the view functions a small input, often just the field in question, and
 * compares the finished words.
 */
import { expect, test } from 'vitest';
import { formatBlinds, formatResultBb, formatWholeBb, handPreviewView, roomView } from './handPreview.view';

// 1000 is the first blind to be shortened. With both missing or zero there is a dash.
test.each([
  [0.02, 0.05, '0.02/0.05'],
  [0.5, 1, '0.5/1'],
  [25, 50, '25/50'],
  [1000, 2000, '1K/2K'],
  [1500, 3000, '1.5K/3K'],
  [undefined, 0, '-'],
])('blinds keep their fractions: %s and %s', (sb, bb, text) => {
  expect(formatBlinds(sb, bb)).toBe(text);
});

// The last row is the one that would read "-0.0BB" if the sign of a rounded zero were kept.
test.each([
  [12.345, '+12.3BB', 'text-good'],
  [-3.25, '-3.2BB', 'text-bad'],
  [0, '0.0BB', 'text-text-2'],
  [-0.04, '0.0BB', 'text-text-2'],
])('a result of %f', (heroWinningBB, text, colorClass) => {
  // The cast lets an info with a single field pass for a whole one.
  const info = { heroWinningBB } as never;
  expect(handPreviewView({ info }, null).result).toEqual({ text, colorClass });
});

test('amounts that are missing are said to be', () => {
  // Unlike the panel's result, zero has no decimal here, while -2 keeps one.
  expect([null, Number.NaN, 0, 1.5, -2].map(value => formatResultBb(value).text)).toEqual([
    '-',
    '-',
    '0bb',
    '+1.5bb',
    '-2.0bb',
  ]);
  expect([undefined, 0, 99.5].map(formatWholeBb)).toEqual(['-', '0bb', '100bb']);
});

test('a score has its band, and none without an analysis', () => {
  // A score of 0 makes the whole score null, hence undefined at the end of the list.
  const bandOf = (handScore: number) => handPreviewView({}, { handScore }).score?.band;
  expect([80, 79, 60, 59, 40, 39, 0].map(bandOf)).toEqual([
    'Excellent',
    'Good',
    'Good',
    'Average',
    'Average',
    'Needs Work',
    undefined,
  ]);
});

// The first two have action codes and are put into words. The third has none and keeps its own.
test.each([
  [
    { street: 'RIVER', playedActionId: 'C', bestActionId: 'F', evLoss: 4.93 },
    ['River', 'You called', 'The solver would fold', 'It cost 4.9bb'],
  ],
  [
    { street: 'FLOP', playedActionId: 'R 90', bestActionId: 'A 975', evLoss: 1, sizeSubstitution: { played: 10.5 } },
    ['Flop', 'You raised to 10.5bb', 'The solver would go all-in', 'It cost 1bb'],
  ],
  [{ street: 'turn', action: 'Bet 12BB', headline: 'Too thin' }, ['Turn', 'Bet 12BB', 'Too thin', undefined]],
])('the mistake %o is told in words', (mistake, [street, action, headline, description]) => {
  const { mistakes } = handPreviewView({}, { mistakes: [{ snapshotIndex: 0, ...mistake }] });
  expect(mistakes[0]).toMatchObject({ street, action, headline });
  // Undefined in the third row, where the mistake brings no description.
  expect(mistakes[0]!.description).toBe(description);
});

test('a room is known by its whole name', () => {
  expect(roomView('PokerStars')).toEqual({
    name: 'PokerStars',
    icon: { src: '/assets/icons/pokerstars.webp', lightBg: false },
  });
  // Containing a known name isn't enough.
  expect(roomView('GGPoker Network')).toEqual({ name: 'Unknown', icon: { src: null, lightBg: false } });
});
