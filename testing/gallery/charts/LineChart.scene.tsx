/*
 * Draws four line charts from made-up results: two of 120 sessions with a marker, one of two
 * sessions and one of 5000. chartOf derives all three lines of a chart from one series, so they
 * always have the same length as the labels.
 */
import { LineChart } from '../../../interface/charts/LineChart';
import type { LineChartData } from '../../../interface/charts/lineChart.view';
import { Card } from '../../../interface/pieces/Card';

export const room = 'width';

/**
 * The second marker sits at index 118 of 0 to 119, where its label has almost no room to the
 * right. chartOf can be called up here because function declarations are hoisted.
 */
const CHARTS = [
  chartOf(120, { index: 40, label: 'Started Ostelvan · 5 Jan 2026' }),
  chartOf(120, { index: 118, label: 'Started Ostelvan · 5 Jan 2026' }),
  chartOf(2),
  chartOf(5000),
];

export const Scene = () => (
  <div className="grid gap-4 md:grid-cols-2">
    {CHARTS.map((chart, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: they don't move
      <Card key={place}>
        <LineChart label={`Results over ${chart.labels.length} sessions`} chart={chart} />
      </Card>
    ))}
  </div>
);

/** The results of so many sessions. */
function chartOf(sessions: number, marker?: LineChartData['marker']): LineChartData {
  // A wave on a rising line: session 0 gives -120, and each later one adds 6 to the trend, so the
  // values cross zero.
  const results = Array.from({ length: sessions }, (_, index) => Math.sin(index / 9) * 160 + index * 6 - 120);
  return {
    labels: results.map((_, index) => index + 1),
    lines: [
      {
        name: 'Result',
        values: results,
        color: 'rgba(255, 255, 255, 0.92)',
        isMain: true,
        area: ['rgba(75, 222, 128, 0.20)', 'rgba(75, 222, 128, 0.05)', 'rgba(75, 222, 128, 0)'],
      },
      { name: 'Non-SD', values: results.map(value => -value / 3), color: 'rgba(232, 80, 59, 0.60)' },
      {
        name: 'Showdown',
        values: results.map(value => value * 1.3),
        color: 'rgba(238, 123, 48, 0.55)',
        isDashed: true,
      },
    ],
    // The place counts from 0, the title from 1.
    describe: place => ({ title: `Session ${place + 1} · 214 hands`, notes: ['', 'This session: +12.00 BB'] }),
    formatValue: value => `${value.toFixed(2)} BB`,
    marker,
  };
}
