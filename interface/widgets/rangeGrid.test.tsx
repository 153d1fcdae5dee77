import { renderToString } from 'react-dom/server';
import { expect, test } from 'vitest';
import { RangeGrid, type RangeGridProps } from './RangeGrid';
import { rangeColor } from './rangeColors';
import { DEFAULT_RANGE_LEGENDS, quantizeFrequency, rangeCellTitle, rangeCellView, rangeLegend } from './rangeGrid.view';

test.each([
  [0.07, 0],
  [0.08, 0.25],
  [0.37, 0.25],
  [0.62, 0.5],
  [0.63, 0.63],
])('%f is read as %f at a glance', (frequency, step) => {
  expect(quantizeFrequency(frequency)).toBe(step);
});

test('a cell is filled as far as the hand is played, in the colour of its level or its own', () => {
  const legend = [{ color: 'bg-info', label: 'Mine' }];
  const cell = (value: number, custom?: string) => rangeCellView({ value, custom, action: 'raise', legend });
  expect(cell(0.05)).toEqual({ color: rangeColor('bg-primary'), fillPct: 12, badge: 'R', share: '5%' });
  expect(cell(0)).toEqual({ color: rangeColor('bg-dark-highlight'), fillPct: 0, badge: null, share: null });
  expect(cell(1).color).toBe(rangeColor('bg-info'));
  expect(cell(1, 'bg-purple').color).toBe(rangeColor('bg-purple'));
  expect(cell(1, 'url(https://example.com)').color).toBe(rangeColor('bg-info'));
});

test.each([
  ['AA', 1, 'AA - pair\nFrequency: 100%\nCombos: 6\nEstimated Equity: 58.5%'],
  ['AKs', 0.145, 'AKs - suited\nFrequency: 15%\nCombos: 4\nEstimated Equity: 21.3%'],
  ['AKo', 0, 'AKo - offsuit\nFrequency: 0%\nCombos: 12\nEstimated Equity: 16.3%'],
])('the hover text of %s', (hand, frequency, title) => {
  expect(rangeCellTitle(hand, frequency)).toBe(title);
});

test('the legend names each action once, also one that it does not know', () => {
  expect(rangeLegend(DEFAULT_RANGE_LEGENDS, {})).toBe(DEFAULT_RANGE_LEGENDS);
  const actions = { AKs: 'raise', KK: 'raise', AKo: 'call', QQ: 'constructor' };
  expect(rangeLegend(DEFAULT_RANGE_LEGENDS, actions).map(({ label }) => label)).toEqual([
    'Raise',
    'Call',
    'constructor',
  ]);
});

test('simplified cells show steps, and their hover text the true frequency', () => {
  const shown = (props: Partial<RangeGridProps>) =>
    renderToString(<RangeGrid range={{ AA: 0.07, KK: 0.3 }} {...props} />);
  expect(shown({}).match(/<small>/g)).toHaveLength(2);
  expect(shown({ simplify: true }).match(/<small>.*?<\/small>/g)).toEqual(['<small>25%</small>']);
  expect(shown({ simplify: true })).toContain('Frequency: 7%');
});
