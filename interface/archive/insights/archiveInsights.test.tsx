/*
 * Checks the bar heights and the coloured figures of the insight cards without rendering them.
 */
import { isValidElement } from 'react';
import { expect, test } from 'vitest';
import { ARCHIVE_PALETTE } from '../../pieces/InsightCard';
import { highlightSignedFigures } from './highlightSignedFigures';
import { tableCountBars } from './tableCountBars';

// In the first row 1 / 6.2 rounds to 16 and the loss is lifted to 8. In the second the divisor is
// 0.01, and each bar rests on 8.
test.each([
  [
    [6.2, 1, -3.5],
    [100, 16, 8],
  ],
  [
    [-1, -2, -3],
    [8, 8, 8],
  ],
])('bars of %s', (rates, heights) => {
  const bars = rates.map(bbPer100 => ({ bbPer100 })) as Parameters<typeof tableCountBars>[0];
  expect(tableCountBars(bars).map(({ heightPct }) => heightPct)).toEqual(heights);
});

test('a text shows what was won and lost per hundred hands in colour', () => {
  // The loss of 12.0 BB must stay plain: a minus counts only before bb/100.
  const text = 'At +4.1 bb/100, then \u22122 bb/100. Once -12.0 BB, once +3 BB.';
  const colored = highlightSignedFigures(text).flatMap(piece =>
    isValidElement<{ children: string; style: { color: string } }>(piece) ? piece.props : [],
  );
  expect(colored.map(({ children, style }) => [children, style.color])).toEqual([
    ['+4.1 bb/100', ARCHIVE_PALETTE.win],
    ['\u22122 bb/100', ARCHIVE_PALETTE.rose],
    ['+3 BB', ARCHIVE_PALETTE.win],
  ]);
});
