/*
 * Draws one or several lines over shared labels on a canvas with Chart.js. The component keeps no
 * state: an effect turns the record into datasets with `toDataset` and into options with
 * `toOptions`, builds the chart, and tears it down when the record changes or the component goes.
 * The area colours and the tooltip texts are functions that Chart.js calls later, while it draws
 * or on hover.
 */
import {
  CategoryScale,
  Chart,
  type ChartOptions,
  Filler,
  LinearScale,
  LineController,
  LineElement,
  PointElement,
  type ScriptableContext,
  Tooltip,
} from 'chart.js';
import { useEffect, useRef } from 'react';
import { formatSignedCompact } from '../kit';
import { classes } from '../look';
import {
  PERFORMANCE_CHART_COLORS as COLORS,
  type StartedMarker,
  startedMarkerPlugin,
  PERFORMANCE_TICK_FONT as TICK_FONT,
} from './performanceChart';

// Chart.js knows only the parts registered with it. Without the controller, elements and scales
// the constructor throws, and without `Filler` the areas stay empty.
Chart.register(LineController, LineElement, PointElement, LinearScale, CategoryScale, Filler, Tooltip);

export type ChartLine = {
  name: string;
  /**
   * Paired with `labels` by position, so value 3 stands above label 3.
   */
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
  /** What stands on hover above and below the values of a position. */
  describe?: (index: number) => { title: string; notes?: string[] };
  /**
   * Serves the tooltip only; the y axis has its own compact format.
   */
  formatValue: (value: number) => string;
  marker?: StartedMarker | null;
};

type LineChartProps = {
  /** What the chart shows, for screen readers. */
  label: string;
  /** Keep the same record while nothing changes: a new one draws the chart anew. */
  chart: LineChartData;
  className?: string;
};

/** All charts of running figures look like this one. It fills the height that `className` gives. */
export function LineChart({ label, chart, className = 'h-[280px]' }: LineChartProps) {
  const canvas = useRef<HTMLCanvasElement>(null);
  // The dependency is compared by identity, so a record built during each render would restart the
  // animation each time.
  useEffect(() => {
    const drawn = new Chart(canvas.current!, {
      type: 'line',
      data: { labels: chart.labels, datasets: chart.lines.map(toDataset) },
      options: toOptions(chart),
      plugins: [startedMarkerPlugin],
    });
    // Chart.js refuses a canvas that another chart still holds, so the old one has to go before
    // the effect runs again.
    return () => drawn.destroy();
  }, [chart]);

  return (
    <div className={classes('relative min-w-0', className)}>
      <canvas ref={canvas} role="img" aria-label={label} />
    </div>
  );
}

const toDataset = ({ name, values, color, isMain, isDashed, area }: ChartLine) => ({
  label: name,
  data: values,
  borderColor: color,
  borderWidth: isMain ? 2.25 : 1.25,
  borderDash: isDashed ? [4, 3] : [],
  tension: 0.35,
  pointRadius: 0,
  pointHoverRadius: isMain ? 4 : 3,
  pointBackgroundColor: color,
  fill: area !== undefined,
  backgroundColor: area && ((context: ScriptableContext<'line'>) => gradient(context.chart, area)),
});

/**
 * Runs while the chart draws, because the gradient is laid out in canvas pixels and must follow
 * the plot when its size changes. With the plot from y = 10 to y = 210, the middle colour sits at
 * y = 130.
 */
function gradient({ ctx, chartArea }: Chart, [top, middle, bottom]: [string, string, string]) {
  if (!chartArea) return top; // not measured yet
  const colors = ctx.createLinearGradient(0, chartArea.top, 0, chartArea.bottom);
  colors.addColorStop(0, top);
  colors.addColorStop(0.6, middle);
  colors.addColorStop(1, bottom);
  return colors;
}

function toOptions({ describe, formatValue, marker }: LineChartData): ChartOptions<'line'> {
  const ticks = { color: COLORS.tick, font: TICK_FONT };
  return {
    responsive: true,
    maintainAspectRatio: false,
    animation: matchMedia('(prefers-reduced-motion: reduce)').matches
      ? false
      : { duration: 600, easing: 'easeOutCubic' },
    interaction: { mode: 'index', intersect: false },
    layout: { padding: { top: marker ? 34 : 8, left: 4, right: 4 } },
    scales: {
      x: {
        grid: { display: false },
        border: { display: false },
        ticks: { ...ticks, maxTicksLimit: 8, maxRotation: 0 },
      },
      y: {
        border: { display: false },
        grid: { color: ({ tick }) => (tick?.value === 0 ? ZERO_LINE : COLORS.grid) },
        ticks: { ...ticks, maxTicksLimit: 6, callback: value => formatSignedCompact(Number(value)) },
      },
    },
    plugins: {
      startedMarker: marker ?? {},
      tooltip: {
        backgroundColor: COLORS.tooltipBg,
        borderColor: COLORS.tooltipBorder,
        borderWidth: 1,
        cornerRadius: 10,
        padding: 12,
        titleFont: FONT,
        bodyFont: FONT,
        footerFont: { ...FONT, weight: 'normal' },
        usePointStyle: true,
        boxWidth: 6,
        boxHeight: 6,
        boxPadding: 6,
        callbacks: {
          // The list of items can be empty, hence the check. A title from `describe` wins over the
          // label of the position.
          title: ([item]) => (item ? (describe?.(item.dataIndex).title ?? item.label) : ''),
          label: ({ dataset, parsed }) => `${dataset.label} ${formatValue(parsed.y ?? 0)}`,
          // `&&` binds before `??`, so a missing item, a missing `describe` and missing notes all
          // end as an empty list.
          footer: ([item]) => (item && describe?.(item.dataIndex).notes) ?? [],
        },
      },
    },
  };
}

const ZERO_LINE = 'rgba(255, 255, 255, 0.16)';
const FONT = { family: 'Inter, system-ui, sans-serif', size: 12 };
