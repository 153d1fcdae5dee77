/*
 * Holds the colours and tick font of a chart, and a Chart.js plugin that draws a dashed vertical
 * marker with a label once the datasets are drawn. Chart.js hands the plugin the options found
 * under its `id`, so that name and the key declared for the types below must stay the same.
 */
import type { Chart, ChartType, Plugin } from 'chart.js';

export const PERFORMANCE_CHART_COLORS = {
  result: 'rgba(255, 255, 255, 0.92)',
  nonShowdown: 'rgba(232, 80, 59, 0.60)',
  showdown: 'rgba(238, 123, 48, 0.55)',
  grid: 'rgba(255, 255, 255, 0.03)',
  tick: 'rgba(255, 255, 255, 0.50)',
  tooltipBg: '#1A1D1F',
  tooltipBorder: 'rgba(255, 255, 255, 0.08)',
};

export const PERFORMANCE_TICK_FONT = { size: 13, family: 'JetBrains Mono, ui-monospace, monospace' };

export type StartedMarker = {
  /** The position of the first session after the account was created. Without one nothing is drawn. */
  index?: number | null;
  label?: string;
};

declare module 'chart.js' {
  interface PluginOptionsByType<TType extends ChartType> {
    startedMarker?: StartedMarker;
  }
}

/**
 * The label needs 22 + 6 = 28 pixels above the chart area; with less room the canvas cuts it off.
 */
const LABEL = { font: '500 12px Inter, ui-sans-serif, system-ui, sans-serif', height: 22, padding: 9, gap: 6 };

/** Marks in the chart where the player began to use Ostelvan: a dashed line with a label above it. */
export const startedMarkerPlugin: Plugin<'line', StartedMarker> = {
  id: 'startedMarker',
  afterDatasetsDraw(chart, _event, { index, label = '' }) {
    const { ctx, chartArea, scales } = chart as Chart;
    // `== null` catches `undefined` too, but lets index 0 through, which is a real position.
    if (index == null || !scales.x || !chartArea) return;
    const x = Math.round(scales.x.getPixelForValue(index)) + 0.5;
    if (x < chartArea.left || x > chartArea.right) return;

    ctx.save();
    ctx.font = LABEL.font;
    // Comes after the font is set, because `measureText` measures with the current one.
    const width = ctx.measureText(label).width + 2 * LABEL.padding;
    // Keeps the label within the chart's width. With an area from 40 to 640 and a label 100 wide,
    // a line at 60.5 would start it at 10.5, so it starts at 40.
    const left = Math.max(chartArea.left, Math.min(x - width / 2, chartArea.right - width));
    const top = chartArea.top - LABEL.height - LABEL.gap;

    ctx.strokeStyle = 'rgba(255, 255, 255, 0.45)';
    ctx.setLineDash([4, 4]);
    ctx.beginPath();
    ctx.moveTo(x, top + LABEL.height);
    ctx.lineTo(x, chartArea.bottom);
    ctx.stroke();

    ctx.fillStyle = '#26292C';
    ctx.beginPath();
    ctx.roundRect(left, top, width, LABEL.height, 6);
    ctx.fill();
    ctx.fillStyle = 'rgba(255, 255, 255, 0.85)';
    ctx.textBaseline = 'middle';
    ctx.fillText(label, left + LABEL.padding, top + LABEL.height / 2 + 0.5);
    ctx.restore();
  },
};
