import { type KeyboardEvent, type MouseEvent, memo, useId, useMemo, useRef, useState } from 'react';
import type { ListedHandRow } from '../../../bridge/rows';
import { formatSignedDelta } from '../../kit/figures';
import { classes } from '../../look/classes';
import { Card } from '../../pieces/Card';
import { useSize } from '../../table/useSize';
import { ProgressionReadout } from './ProgressionReadout';
import {
  CHART_HEIGHT,
  handAt,
  type ProgressionChart,
  progressionChartView,
  runningResult,
} from './progressionChart.view';
import './progression.css';

type SessionProgressionChartProps = { hands: ListedHandRow[]; onHandClick: (id: number) => void };

/** How the result developed from hand to hand. A press on a hand opens it. */
export function SessionProgressionChart({ hands, onHandClick }: SessionProgressionChartProps) {
  const area = useRef<HTMLDivElement>(null);
  const { widthPx } = useSize(area);
  const [pointed, setPointed] = useState<number | null>(null);
  const values = useMemo(() => runningResult(hands), [hands]);
  const chart = useMemo(
    () => (widthPx > 0 && hands.length > 0 ? progressionChartView(values, widthPx) : null),
    [values, hands, widthPx],
  );

  function handBelow({ clientX, clientY, currentTarget }: MouseEvent) {
    const { left, top } = currentTarget.getBoundingClientRect();
    return chart && handAt(chart, clientX - left, clientY - top);
  }
  function open(hand: number | null) {
    if (hand) onHandClick(hands[hand - 1]!.id);
  }
  function onKeyDown(event: KeyboardEvent) {
    const { key } = event;
    if (key === 'Enter') open(pointed);
    const hand = { ArrowRight: (pointed ?? 0) + 1, ArrowLeft: (pointed ?? 0) - 1, Home: 0, End: hands.length }[key];
    if (hand === undefined) return;
    event.preventDefault(); // or the overview is scrolled, too
    setPointed(Math.min(hands.length, Math.max(0, hand)));
  }

  return (
    <Card dense>
      <ProgressionReadout values={values} hands={hands} pointed={pointed} />
      <div
        ref={area}
        role="slider"
        tabIndex={0}
        aria-label={`Session Progression: ${formatSignedDelta(values.at(-1)!, 2)} BB over ${hands.length} hands`}
        aria-valuemin={0}
        aria-valuemax={hands.length}
        aria-valuenow={pointed ?? hands.length}
        onKeyDown={onKeyDown}
        onBlur={() => setPointed(null)}
        onPointerMove={event => setPointed(handBelow(event))}
        onPointerLeave={() => setPointed(null)}
        onClick={event => open(handBelow(event))}
        className={classes('-mx-2 mt-2 rounded-lg', pointed ? 'cursor-pointer' : 'cursor-default')}
        style={{ height: CHART_HEIGHT }}
      >
        {chart && (
          <svg width={widthPx} height={CHART_HEIGHT} className="block font-mono text-[11px]" aria-hidden>
            <Drawing chart={chart} isDimmed={pointed !== null} />
            {pointed !== null && <Pointed chart={chart} hand={pointed} />}
          </svg>
        )}
      </div>
    </Card>
  );
}

const GAIN = 'rgb(74 222 128)';
const LOSS = 'rgb(248 113 113)';
const colorOf = (value: number) => (value < 0 ? LOSS : GAIN);

/** All that stays while the pointer moves. */
const Drawing = memo(function Drawing({ chart, isDimmed }: { chart: ProgressionChart; isDimmed: boolean }) {
  const id = useId();
  const { plot, strip, zeroY, values, hands, ticks, bars, xOf, yOf } = chart;
  const zero = Math.min(1, Math.max(0, (zeroY - plot.top) / plot.height));
  const gradient = { gradientUnits: 'userSpaceOnUse', x1: 0, x2: 0, y1: plot.top, y2: plot.bottom } as const;
  const end = values.at(-1)!;
  const endPoint = { cx: xOf(hands), cy: yOf(end), fill: colorOf(end) };
  const right = plot.left + plot.innerWidth;
  return (
    <>
      <defs>
        <linearGradient id={`${id}line`} {...gradient}>
          <stop offset={zero} stopColor={GAIN} />
          <stop offset={zero} stopColor={LOSS} />
        </linearGradient>
        <linearGradient id={`${id}area`} {...gradient}>
          <stop offset={0} stopColor={GAIN} stopOpacity={0.24} />
          <stop offset={zero} stopColor={GAIN} stopOpacity={0.03} />
          <stop offset={zero} stopColor={LOSS} stopOpacity={0.03} />
          <stop offset={1} stopColor={LOSS} stopOpacity={0.24} />
        </linearGradient>
      </defs>
      {ticks.map(({ value, y, label }) => (
        <g key={value}>
          {value !== 0 && <path d={`M${plot.left} ${y}H${right}`} className="stroke-line" />}
          <text x={plot.left - 14} y={y} dy="0.35em" textAnchor="end" className="fill-text-2">
            {label}
          </text>
        </g>
      ))}
      <path d={`M${plot.left} ${zeroY}H${right}`} strokeDasharray="3 4" className="stroke-white/25" />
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
      <path d={`M${plot.left} ${strip.middle}H${right}`} className="stroke-line-strong" />
      <g strokeWidth={bars.widthPx} opacity={isDimmed ? 0.35 : 0.72}>
        <path d={bars.gains} stroke={GAIN} />
        <path d={bars.losses} stroke={LOSS} />
      </g>
      <g className="fill-text-2">
        <text x={plot.left} y={CHART_HEIGHT - 6}>
          START
        </text>
        {chart.axis.map(hand => (
          <text key={hand} x={xOf(hand)} y={CHART_HEIGHT - 6} textAnchor="middle">
            {hand.toLocaleString()}
          </text>
        ))}
        <text x={right} y={CHART_HEIGHT - 6} textAnchor="end">
          {hands.toLocaleString()}
        </text>
      </g>
    </>
  );
});

function Pointed({ chart, hand }: { chart: ProgressionChart; hand: number }) {
  const { values, plot, strip, bars, xOf, yOf } = chart;
  const delta = hand === 0 ? 0 : values[hand]! - values[hand - 1]!;
  return (
    <>
      <path d={`M${xOf(hand)} ${plot.top - 8}V${strip.bottom}`} className="stroke-white/25" />
      {delta !== 0 && <path d={bars.barOf(hand)} stroke={colorOf(delta)} strokeWidth={bars.widthPx} />}
      <circle
        cx={xOf(hand)}
        cy={yOf(values[hand]!)}
        r={5}
        fill={colorOf(values[hand]!)}
        strokeWidth={2}
        className="stroke-ground"
      />
    </>
  );
}
