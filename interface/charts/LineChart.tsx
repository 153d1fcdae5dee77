/*
 * Draws a chart of one or more lines that share the same places, with axes, an optional marker and
 * a tip at the pointed place. The measured size and the record go into `lineChartView`, which
 * supplies the geometry that all parts draw from. Pointing only changes an index into the values,
 * so the memoized axes and lines stay as they are while points and tip follow.
 */
import { memo, useId, useLayoutEffect, useMemo, useRef } from 'react';
import { formatSignedCompact } from '../kit';
import { classes, useSize } from '../look';
import { PlaceAxis, ValueAxis } from './axes';
import { ChartTip, held } from './ChartTip';
import { DownwardGradient } from './gradient';
import { type LineChartData, type LineChartView, lineChartView, tipText, tipView } from './lineChart.view';
import { usePointed } from './usePointed';

type LineChartProps = {
  /** What the chart shows, for screen readers. */
  label: string;
  /** Keep the same record while nothing changes: the lines of a new one grow anew. */
  chart: LineChartData;
  /**
   * Replaces the default height rather than adding to it, so it has to bring one.
   */
  className?: string;
};

/** All charts of running figures look like this one. It fills the height that `className` gives. */
export function LineChart({ label, chart, className = 'h-[280px]' }: LineChartProps) {
  const element = useRef<HTMLDivElement>(null);
  const { widthPx, heightPx } = useSize(element);
  // Nothing is drawn until a width is known. Keeping the same view between renders matters too: a
  // new object each time would defeat the memo of Axes and Lines.
  const view = useMemo(
    () => (widthPx > 0 ? lineChartView(chart, widthPx, heightPx) : null),
    [chart, widthPx, heightPx],
  );
  const { pointed, control } = usePointed({
    label,
    places: view?.places,
    tell: place => tipText(chart, place),
  });
  // The single point is marked without a tip, as the tip asks for `pointed` itself.
  const marked = pointed ?? (chart.lines[0]?.values.length === 1 ? 0 : null); // one point makes no line

  return (
    <div ref={element} className={classes('relative min-w-0 rounded-lg', className)} {...control}>
      {view && (
        <>
          <svg className="absolute size-full overflow-visible font-mono text-[13px]" aria-hidden>
            <Axes view={view} />
            <Lines chart={chart} view={view} />
            <MarkerLine view={view} />
            {marked !== null && <Points chart={chart} view={view} place={marked} />}
          </svg>
          <MarkerLabel view={view} />
          {pointed !== null && <PointedTip chart={chart} view={view} place={pointed} />}
        </>
      )}
    </div>
  );
}

const Axes = memo(function Axes({ view: { plot, places, scale, named } }: { view: LineChartView }) {
  // Moves the left edge of the value axis out by 8 pixels, so a plot starting at 60 has its axis
  // start at 52.
  const withMarks = { ...plot, left: plot.left - 8 };
  return (
    <g className="fill-white/50 stroke-white/3">
      <ValueAxis
        plot={withMarks}
        scale={scale}
        format={formatSignedCompact}
        gapPx={3}
        zeroLine={{ className: 'stroke-white/16' }}
      />
      <g stroke="none">
        <PlaceAxis labels={named} places={places} y={plot.bottom + 23} />
      </g>
    </g>
  );
});

type LinesProps = { chart: LineChartData; view: LineChartView };

/** The lines grow from the base, once for each record. */
const Lines = memo(function Lines({ chart, view: { plot, scale, lines } }: LinesProps) {
  // Gradient ids are global to the page, so each chart needs its own prefix or its fills could
  // take another chart's colours.
  const id = useId();
  const drawing = useRef<SVGGElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each record anew
  useLayoutEffect(() => {
    // Without the animation the lines simply stand at full height.
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return;
    // The empty last keyframe means the element's own state, so nothing is left behind. Running in
    // a layout effect, this starts before the first paint and the full lines don't flash up. Only
    // a new record triggers it; a resize doesn't.
    drawing.current!.animate([{ transform: 'scaleY(0)' }, {}], {
      duration: 600,
      easing: 'cubic-bezier(0.33, 1, 0.68, 1)',
    });
  }, [chart]);

  // Drawn in reverse, so that the first line of the record lies on top. The origin at `baseY`
  // makes lines grow away from the base in both directions, and the non-scaling stroke keeps their
  // thickness meanwhile.
  return (
    <g ref={drawing} fill="none" style={{ transformOrigin: `0 ${scale.baseY}px` }}>
      {lines.toReversed().map(({ name, color, isMain, isDashed, curve, area }, i) => (
        <g key={name}>
          {area && (
            <>
              <DownwardGradient
                id={id + i}
                plot={plot}
                stops={[
                  [0, area.colors[0]],
                  [0.6, area.colors[1]],
                  [1, area.colors[2]],
                ]}
              />
              <path d={area.path} fill={`url(#${id}${i})`} />
            </>
          )}
          <path
            d={curve}
            stroke={color}
            strokeWidth={isMain ? 2.25 : 1.25}
            strokeDasharray={isDashed ? '4 3' : undefined}
            vectorEffect="non-scaling-stroke"
          />
        </g>
      ))}
    </g>
  );
});

/**
 * `place` is an index into the values of every line, so all lines need a value there.
 */
type PointedProps = LinesProps & { place: number };

const Points = ({ chart, view: { places, scale }, place }: PointedProps) =>
  chart.lines.map(({ name, values, color, isMain }) => (
    <circle
      key={name}
      cx={places.xOf(place)}
      cy={scale.yOf(values[place]!)}
      r={isMain ? 4 : 3}
      fill={color}
      stroke={color}
    />
  ));

/**
 * The tip sits at the mean height of the points: 100 and 140 give 120. The sum has no start value,
 * so the chart needs at least one line.
 */
function PointedTip({ chart, view: { plot, places, scale }, place }: PointedProps) {
  const heights = chart.lines.map(({ values }) => scale.yOf(values[place]!));
  const y = heights.reduce((a, b) => a + b) / heights.length;
  return <ChartTip plot={plot} x={places.xOf(place)} y={y} {...tipView(chart, place)} />;
}

const MarkerLine = ({ view: { plot, marker } }: { view: LineChartView }) =>
  marker && (
    <path d={`M${marker.x} ${plot.top - 6}V${plot.bottom}`} strokeDasharray="4 4" className="stroke-white/45" />
  );

/**
 * Centred on the marker but kept within the sides of the plot. It starts 28 pixels above the plot
 * and is 22 high, so it ends 6 above, just where the marker's line begins.
 */
const MarkerLabel = ({ view: { plot, marker } }: { view: LineChartView }) =>
  marker && (
    <span
      className="absolute top-0 left-0 h-[22px] whitespace-nowrap rounded-md bg-[#26292C] px-[9px] font-medium text-[12px] text-white/85 leading-[22px]"
      style={{ translate: `${held(`${marker.x}px - 50%`, plot.left, plot.right)} ${plot.top - 28}px` }}
      aria-hidden
    >
      {marker.label}
    </span>
  );
