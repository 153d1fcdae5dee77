/*
 * Draws the running result of a session as a curve above a strip of bars, one place per hand, and
 * lets a hand be pointed at and opened. The results become running totals, and these with the
 * measured width become one chart layout that the curve, the dots and the pointer share. Place 0
 * is the start and place n the state after hand n, so its row is hands[n - 1]. The large drawing
 * is memoised apart from the marker of the pointed hand, which keeps pointer moves cheap.
 */
import { memo, useId, useMemo, useRef } from 'react';
import { countOf } from '../../../words/forms';
import { PlaceAxis, ValueAxis } from '../../charts/axes';
import { DownwardGradient } from '../../charts/gradient';
import { usePointed } from '../../charts/usePointed';
import { formatSignedDelta } from '../../kit/figures';
import { classes } from '../../look/classes';
import { useSize } from '../../look/useSize';
import { Card } from '../../pieces/Card';
import type { SessionMilestone } from '../../replay/replayState';
import type { SessionHand } from '../sessionHand';
import { ProgressionReadout } from './ProgressionReadout';
import {
  CHART_HEIGHT,
  chartMoments,
  formatTick,
  type ProgressionChart,
  progressionChartView,
  type ResultUnit,
  readoutText,
  runningResult,
} from './progressionChart.view';
import './progression.css';

type SessionProgressionChartProps = {
  /** What the hero won in each hand. */
  results: number[];
  /**
   * Decides the decimals as well as the word: the label has two for BB and none for chips.
   */
  unit?: ResultUnit;
  /** The same hands, as far as they have been read. */
  hands: SessionHand[];
  /**
   * Start and end may be among them; chartMoments drops those, and moments whose hand has no row
   * in hands.
   */
  moments?: readonly SessionMilestone[];
  onHandClick: (id: number) => void;
};

/** How the result developed from hand to hand. A press on a hand opens it. */
export function SessionProgressionChart({
  results,
  unit = 'BB',
  hands,
  moments = NO_MOMENTS,
  onHandClick,
}: SessionProgressionChartProps) {
  const element = useRef<HTMLDivElement>(null);
  const { widthPx } = useSize(element);
  // One longer than results, since the start comes first: 5 and −2 give 0, 5, 3. So there is a
  // last value even when no hand was played.
  const values = useMemo(() => runningResult(results), [results]);
  // Depends on the hands too, because a moment finds its place only through a row that has been
  // read.
  const marks = useMemo(() => chartMoments(moments, hands), [moments, hands]);
  // Without a width there is nothing to lay out, so the chart stays null and no SVG is drawn,
  // while the fixed height of the box holds the space. Keeping the same object between renders
  // also matters to Drawing, whose memo compares it by identity.
  const chart = useMemo(
    () => (widthPx > 0 ? progressionChartView(values, widthPx, unit) : null),
    [values, widthPx, unit],
  );
  const { pointed, control } = usePointed({
    label: `Session Progression: ${formatSignedDelta(values.at(-1)!, unit === 'BB' ? 2 : 0)} ${unit} over ${countOf(results.length, 'hand')}`,
    places: chart?.places,
    tell: hand => readoutText(values, hands, hand, unit),
    onChoose(hand) {
      // Undefined at the start, where the index is -1, and for a hand whose row hasn't been read.
      // A press there does nothing.
      const chosen = hands[hand - 1];
      if (chosen) onHandClick(chosen.id);
    },
  });

  return (
    <Card dense>
      <ProgressionReadout values={values} hands={hands} moments={marks} pointed={pointed} unit={unit} />
      <div
        ref={element}
        className={classes('-mx-2 mt-2 rounded-lg', pointed ? 'cursor-pointer' : 'cursor-default')}
        style={{ height: CHART_HEIGHT }}
        {...control}
      >
        {chart && (
          <svg
            width={widthPx}
            height={CHART_HEIGHT}
            className="block overflow-visible font-mono text-[11px]"
            aria-hidden
          >
            <Drawing chart={chart} isDimmed={pointed !== null} />
            {marks.map(({ hand }) => (
              <circle
                key={hand}
                cx={chart.places.xOf(hand)}
                cy={chart.scale.yOf(values[hand] ?? 0)}
                r={3}
                className="fill-white"
              />
            ))}
            {pointed !== null && <Pointed chart={chart} hand={pointed} />}
          </svg>
        )}
      </div>
    </Card>
  );
}

/**
 * One shared array, because a literal as the default would be new on each render and make the memo
 * of the marks useless.
 */
const NO_MOMENTS: SessionMilestone[] = [];

const GAIN = 'rgb(74 222 128)';
const LOSS = 'rgb(248 113 113)';
/**
 * Zero counts as a gain, as it does in the read-out, so a session that ends even is green.
 */
const colorOf = (value: number) => (value < 0 ? LOSS : GAIN);

/** All that stays while the pointer moves. */
const Drawing = memo(function Drawing({ chart, isDimmed }: { chart: ProgressionChart; isDimmed: boolean }) {
  // Ids hold for the whole page. With a prefix of its own, each chart refers to its own gradients
  // even when several are shown.
  const id = useId();
  const { plot, strip, places, scale, values, hands, bars } = chart;
  // How far down the plot the base line lies, from 0 at the top to 1 at the bottom: a baseY of 125
  // between 20 and 230 gives 0.5. Both gradients put two stops at this share, so the colour
  // switches there at once and doesn't blend.
  const zero = (scale.baseY - plot.top) / (plot.bottom - plot.top);
  const end = values.at(-1)!;
  const endPoint = { cx: places.xOf(hands), cy: scale.yOf(end), fill: colorOf(end) };
  return (
    <>
      <defs>
        <DownwardGradient
          id={`${id}line`}
          plot={plot}
          stops={[
            [zero, GAIN],
            [zero, LOSS],
          ]}
        />
        <DownwardGradient
          id={`${id}area`}
          plot={plot}
          stops={[
            [0, 'rgb(74 222 128 / 24%)'],
            [zero, 'rgb(74 222 128 / 3%)'],
            [zero, 'rgb(248 113 113 / 3%)'],
            [1, 'rgb(248 113 113 / 24%)'],
          ]}
        />
      </defs>
      <g className="fill-text-2 stroke-line">
        <ValueAxis
          plot={plot}
          scale={scale}
          format={formatTick}
          gapPx={14}
          zeroLine={{ strokeDasharray: '3 4', className: 'stroke-white/25' }}
        />
      </g>
      <path
        d={chart.area}
        fill={`url(#${id}area)`}
        className="animate-[progression-area_0.8s_0.35s_var(--ease-calm)_backwards]"
      />
      <path
        d={chart.curve}
        fill="none"
        stroke={`url(#${id}line)`}
        strokeWidth={2.25}
        strokeLinejoin="round"
        pathLength={1}
        className="animate-[progression-line_1.1s_var(--ease-calm)]"
      />
      {chart.extremes.map(({ word, x, y, value }) => (
        <text key={word} x={x} y={y} textAnchor="middle" className="fill-text">
          <tspan className="fill-text-2 tracking-widest">{word}</tspan> {value}
        </text>
      ))}
      <circle {...endPoint} r={7} opacity={0.18} />
      <circle {...endPoint} r={3.75} />
      <text x={plot.left - 14} y={strip.middle} dy="0.35em" textAnchor="end" className="fill-text-2">
        HANDS
      </text>
      <path d={`M${plot.left} ${strip.middle}H${plot.right}`} className="stroke-line-strong" />
      <g strokeWidth={bars.widthPx} opacity={isDimmed ? 0.35 : 0.72}>
        <path d={bars.gains} stroke={GAIN} />
        <path d={bars.losses} stroke={LOSS} />
      </g>
      <g className="fill-text-2">
        <text x={plot.left} y={CHART_HEIGHT - 6}>
          START
        </text>
        <PlaceAxis labels={chart.named} places={places} y={CHART_HEIGHT - 6} />
        <text x={plot.right} y={CHART_HEIGHT - 6} textAnchor="end">
          {hands.toLocaleString()}
        </text>
      </g>
    </>
  );
});

/**
 * Lies over the memoised drawing: a vertical line, the hand's bar in full strength above the
 * dimmed ones, and a dot on the curve.
 */
function Pointed({ chart, hand }: { chart: ProgressionChart; hand: number }) {
  const { values, plot, strip, bars, places, scale } = chart;
  const x = places.xOf(hand);
  // What this hand alone changed: with values 0, 5, 3, hand 2 gives −2. The start has no value
  // before it. No bar is drawn for a change of 0, as barOf divides by the largest change and would
  // compute 0 / 0 if all were 0.
  const delta = hand === 0 ? 0 : values[hand]! - values[hand - 1]!;
  return (
    <>
      <path d={`M${x} ${plot.top - 8}V${strip.bottom}`} className="stroke-white/25" />
      {delta !== 0 && <path d={bars.barOf(hand)} stroke={colorOf(delta)} strokeWidth={bars.widthPx} />}
      <circle
        cx={x}
        cy={scale.yOf(values[hand]!)}
        r={5}
        fill={colorOf(values[hand]!)}
        strokeWidth={2}
        className="stroke-ground"
      />
    </>
  );
}
