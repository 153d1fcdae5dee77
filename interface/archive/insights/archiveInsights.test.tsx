import { isValidElement } from 'react';
import { expect, test } from 'vitest';
import { ARCHIVE_PALETTE } from '../../pieces/InsightCard';
import { highlightSignedFigures } from './highlightSignedFigures';
import { tableCountBars } from './tableCountBars';

test.each([
  ['won and lost', [6, 1.5, -4], 60, ['0 to 60', '45 to 60', '60 to 100']],
  ['lost', [-1, -4], 0, ['0 to 25', '0 to 100']],
  ['won', [8, 2], 100, ['0 to 100', '75 to 100']],
  ['nothing', [0, 0], 0, ['0 to 0', '0 to 0']],
])('bars of what was %s', (_name, rates, zeroPct, places) => {
  const plot = tableCountBars(rates.map(bbPer100 => ({ bbPer100 })) as Parameters<typeof tableCountBars>[0]);
  expect(plot.zeroPct).toBe(zeroPct);
  expect(plot.bars.map(({ topPct, heightPct }) => `${topPct} to ${topPct + heightPct}`)).toEqual(places);
});

test('a text shows what was won and lost per hundred hands in colour', () => {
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
