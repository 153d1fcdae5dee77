import { formatSignedCompact } from '../kit';
import type { Tip } from './ChartTip';
import { areaPath, linePoints, softCurvePath } from './lines';
import { type Plot, placeScale, valueScale } from './scales';
import { closeTicks } from './ticks';

export type ChartLine = {
  name: string;
  values: number[];
  color: string;
  /** The one line that matters most is drawn stronger. */
  isMain?: boolean;
  isDashed?: boolean;
  /** Three colours for the area below the line: at the top, at 60 % of the height, at the bottom. */
  area?: [string, string, string];
};

export type LineChartData = {
  labels: (string | number)[];
  lines: ChartLine[];
  /** What stands above and below the values of the place that is pointed at. */
  describe: (place: number) => { title: string; notes: string[] };
  formatValue: (value: number) => string;
  marker?: ChartMarker | null;
};

/** A dashed line at a place, with a label above it. */
export type ChartMarker = { index: number; label: string };

export type LineChartView = ReturnType<typeof lineChartView>;

/** All signs beside the axis are as wide. */
const SIGN_PX = 7.8;

/** Where everything lies in a chart of this size. */
export function lineChartView({ labels, lines, marker }: LineChartData, widthPx: number, heightPx: number) {
  const ends = lines.map(({ values }) => [
    values.reduce((a, b) => Math.min(a, b)),
    values.reduce((a, b) => Math.max(a, b)),
  ]);
  const ticks = closeTicks(Math.min(...ends.map(([low]) => low!)), Math.max(...ends.map(([, high]) => high!)), 6);
  const longestTick = Math.max(...ticks.map(value => formatSignedCompact(value).length));
  const plot: Plot = {
    left: Math.round(18 + longestTick * SIGN_PX),
    right: widthPx - 4,
    top: marker ? 34 : 11,
    bottom: heightPx - 30,
  };
  const places = placeScale(plot, labels.length - 1);
  const scale = valueScale(plot, ticks);
  const namedEvery = Math.ceil(labels.length / 8);
  const markerX = marker ? Math.round(places.xOf(marker.index)) + 0.5 : 0;
  return {
    plot,
    places,
    scale,
    lines: lines.map(({ values, area, ...line }) => {
      const curve = softCurvePath(linePoints(values, plot, places, scale), plot);
      return { ...line, curve, area: area && { colors: area, path: areaPath(curve, plot, scale) } };
    }),
    named: labels
      .map((label, place) => ({ place, text: String(label) }))
      .filter(({ place }) => place % namedEvery === 0),
    /** At the last place it would stand beside the plot, so it waits for the next one. */
    marker: marker && markerX <= plot.right ? { x: markerX, label: marker.label } : null,
  };
}

/** What stands beside the place that is pointed at. */
export function tipView({ lines, describe, formatValue }: LineChartData, place: number): Tip {
  const values = lines.map(({ name, color, values }) => ({ color, text: `${name} ${formatValue(values[place]!)}` }));
  return { ...describe(place), values };
}

/** The same for those who hear it. */
export function tipText(chart: LineChartData, place: number): string {
  const { title, values, notes } = tipView(chart, place);
  return [title, ...values.map(({ text }) => text), ...notes].filter(Boolean).join(', ');
}
