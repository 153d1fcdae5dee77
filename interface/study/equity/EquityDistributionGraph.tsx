/*
 * Draws two equity curves over a ranked range and lets the player read single ranks by pointer or
 * arrow keys. The read is first turned into a view; without one, its status decides between a
 * failure and a notice that the graph is still to come. The graph keeps one piece of state, the
 * rank pointed at, which the marker in the drawing and the line of text below it share. Positions
 * in the drawing come from the view's own scale functions, so curves, guides and marks line up.
 */
import { type PointerEvent, useRef, useState } from 'react';
import { formatPctShort } from '../../../poker/numberFormats';
import type { SolveSpot } from '../../../study/solves';
import { takeKey } from '../../kit/keys';
import { useSize } from '../../look';
import { FailedState } from '../../pieces/FailedState';
import type { LedgerReadState } from '../../solveReads';
import { StudyCard } from '../../table';
import { STUDY_COLORS } from '../look';
import {
  betweenCurvesPath,
  curvePath,
  type EquityGraphView,
  equityGraphView,
  GRAPH,
  HERO_COLOR,
  rankAt,
  VILLAIN_COLOR,
  xOf,
  yOf,
} from './equityGraph.view';

/**
 * Size on the screen, in pixels. The SVG counts in units of its view box, so the size is scaled up
 * as the drawing shrinks: at 480 px wide it is 11 * 960 / 480 = 22 units, drawn at half size.
 */
const TEXT_PX = 11;
const INK = STUDY_COLORS.ink;
const COLORS = { hero: HERO_COLOR, villain: VILLAIN_COLOR };
const SIDES = ['hero', 'villain'] as const;

type EquityDistributionGraphProps = { read: LedgerReadState; root: Pick<SolveSpot, 'positions'> };

/** How the equity of two ranges is spread over their hands. */
export function EquityDistributionGraph({ read, root }: EquityDistributionGraphProps) {
  // The view is tried before the status is looked at, so curves that are there are drawn whatever
  // the status says.
  const view = equityGraphView(read.nodeRead, root);
  if (view) return <Graph view={view} />;
  // A read that is ready but gives no view has an empty curve or no node, and waiting won't change
  // that. It is therefore treated like a failed one, and the other statuses fall through to the
  // notice below.
  if (read.status === 'failed' || read.status === 'ready') {
    return (
      <FailedState
        title="These ranges can't be compared"
        text="The strategy of this decision is not affected. Any other decision shows its ranges as before."
      />
    );
  }
  // The animation starts after 0.15 s and holds its first frame until then, so a read that is
  // quick to finish needn't flash this notice.
  return (
    <section className="max-w-xl animate-[arrive_0.25s_0.15s_backwards] py-8">
      <h3 className="type-title">Equity distribution</h3>
      <p className="mt-1 text-text-2">
        The range read for this node is still building. The graph appears once both ranges are priced.
      </p>
    </section>
  );
}

function Graph({ view }: { view: EquityGraphView }) {
  const { names, curves, count, equity } = view;
  const [pointed, setPointed] = useState<number | null>(null);
  // The measured width serves both the text size and the choice of short labels. A width of 0
  // falls back to the view box's own width for the text.
  const box = useRef<HTMLElement>(null);
  const { widthPx } = useSize(box);
  // The pointed rank outlives a change of `view`, and the next range may be shorter. With 900 kept
  // and a count of 600, rank 599 is shown instead of a place past the end.
  const rank = pointed === null ? null : Math.min(pointed, count - 1);
  const figures = [
    { label: `${names.hero} equity`, value: equity.hero, color: HERO_COLOR },
    { label: `${names.villain} equity`, value: equity.villain, color: VILLAIN_COLOR },
    { label: `${names.hero} favourites`, value: view.favourites.hero },
    { label: `${names.villain} favourites`, value: view.favourites.villain },
    { label: 'Nut share', value: view.nutShare },
  ];
  // Turns a distance on the screen into view box units before asking for the rank: 240 px into a
  // drawing 480 px wide is 0.5 * 960 = 480. The margins need no care here, as `rankAt` clamps to
  // the first and last rank.
  const point = ({ clientX, currentTarget }: PointerEvent) => {
    const { left, width } = currentTarget.getBoundingClientRect();
    setPointed(rankAt(((clientX - left) / width) * GRAPH.width, count));
  };
  const step = (event: React.KeyboardEvent) => {
    // With nothing pointed at, the right arrow starts at -1 + 1 = 0 and the left arrow at count -
    // 1. Home gives 0, so the test below has to be for `undefined` and not for a falsy value.
    // Other keys leave before `takeKey` and keep their usual effect.
    const next = { ArrowRight: (rank ?? -1) + 1, ArrowLeft: (rank ?? count) - 1, Home: 0, End: count - 1 }[event.key];
    if (next === undefined) return;
    takeKey(event);
    setPointed(Math.min(count - 1, Math.max(0, next)));
  };

  // In an SVG what comes later lies on top, so the order is guides, areas, the villain's line, the
  // hero's line and then the marks. The two areas are the same function with the curves swapped:
  // the hero's color fills where he is ahead, the pale ink where the villain is.
  return (
    <section ref={box} aria-label="Equity distribution" className="mx-auto max-w-[max(95vh,560px)]">
      <header className="mb-4 flex flex-wrap items-end justify-between gap-x-10 gap-y-4">
        <div className="max-w-xl">
          <p className="type-caption text-text-2">Equity distribution</p>
          <h3 className="type-title">
            <span style={{ color: HERO_COLOR }}>{names.hero}</span> against{' '}
            <span style={{ color: VILLAIN_COLOR }}>{names.villain}</span> on {view.board}
          </h3>
          <p className="type-small mt-1 text-text-2">
            Each range is ranked from its best hand to its worst. The line is that hand's equity against everything the
            other seat can hold. Curves far apart at the left mean one side holds the nuts. A curve that dips under 50
            early is a range that must fold a lot.
          </p>
        </div>
        <dl className="flex flex-wrap gap-x-6 gap-y-2">
          {figures.map(({ label, value, color = INK }) => (
            <div key={label}>
              <dt className="text-[12px] text-text-2 leading-4">{label}</dt>
              <dd className="font-study text-[17px]" style={{ color }}>
                {value}
              </dd>
            </div>
          ))}
        </dl>
      </header>
      <svg
        viewBox={`0 0 ${GRAPH.width} ${GRAPH.height}`}
        role="img"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: its points are read by arrows
        tabIndex={0}
        aria-label={`Equity distribution: ${names.hero} holds ${equity.hero} against ${names.villain}`}
        className="w-full cursor-crosshair select-none overflow-visible"
        fontSize={(TEXT_PX * GRAPH.width) / (widthPx || GRAPH.width)} // the same in every window
        onPointerMove={point}
        onPointerLeave={() => setPointed(null)}
        onKeyDown={step}
        onBlur={() => setPointed(null)}
      >
        <Guides isNarrow={widthPx < 560} />
        <path d={betweenCurvesPath(curves.hero, curves.villain)} fill={HERO_COLOR} fillOpacity={0.16} />
        <path d={betweenCurvesPath(curves.villain, curves.hero)} fill={INK} fillOpacity={0.1} />
        <g fill="none" strokeLinejoin="round" strokeLinecap="round">
          <path d={curvePath(curves.villain)} stroke={VILLAIN_COLOR} strokeWidth={2.2} />
          <path d={curvePath(curves.hero)} stroke={HERO_COLOR} strokeWidth={2.8} />
        </g>
        {view.underdog && <Underdog view={view} />}
        {rank !== null && <Pointed view={view} rank={rank} />}
      </svg>
      <ReadOut view={view} rank={rank} />
    </section>
  );
}

/**
 * From the top guide down these would read 100 to 0; the order here doesn't matter, since each
 * line finds its height by `yOf`.
 */
const EQUITIES = [0, 0.25, 0.5, 0.75, 1];
const RANKS = ['BEST HAND', '25% OF RANGE', '50% OF RANGE', '75% OF RANGE', 'WORST HAND'];
/** The whole labels would run into each other. */
const NARROW_RANKS = ['BEST HAND', '25%', '50%', '75%', 'WORST HAND'];

/**
 * The rank labels stand at quarters of the plot's width, `place / 4`, so both label lists need
 * five entries. The outer two are anchored at their inner ends, which keeps them from spilling
 * over the plot's sides.
 */
const Guides = ({ isNarrow }: { isNarrow: boolean }) => (
  <g fill="#a7a9ac">
    {EQUITIES.map(equity => (
      <g key={equity}>
        <path
          d={`M${GRAPH.left} ${yOf(equity)}H${GRAPH.width - GRAPH.right}`}
          stroke={`rgb(255 255 255 / ${equity === 0.5 ? 0.28 : 0.1})`}
          strokeDasharray={equity === 0.5 ? undefined : '3 5'}
        />
        <text x={GRAPH.left - 8} y={yOf(equity)} dy="0.35em" textAnchor="end">
          {equity * 100}%
        </text>
      </g>
    ))}
    {(isNarrow ? NARROW_RANKS : RANKS).map((label, place) => (
      <text
        key={label}
        x={GRAPH.left + (place / 4) * (GRAPH.width - GRAPH.left - GRAPH.right)}
        y={GRAPH.height - 10}
        textAnchor={place === 0 ? 'start' : place === 4 ? 'end' : 'middle'}
      >
        {label}
      </text>
    ))}
  </g>
);

/**
 * Rendered only when `view.underdog` is set, which the assertions below rely on.
 */
function Underdog({ view: { underdog, count, names } }: { view: EquityGraphView }) {
  const x = xOf(underdog!.rank, count);
  // In the last quarter the text moves to the left of its line, as it would run out of the drawing
  // on the right. With 400 hands that begins at rank 301.
  const isLate = underdog!.rank > 0.75 * count;
  return (
    <g>
      <path d={`M${x} ${yOf(0.5)}V${yOf(0)}`} stroke={HERO_COLOR} strokeDasharray="4 4" />
      <text x={x + (isLate ? -8 : 8)} y={yOf(0.5) - 10} textAnchor={isLate ? 'end' : 'start'} fill={HERO_COLOR}>
        {names.hero} underdog from {underdog!.at}
      </text>
    </g>
  );
}

/**
 * `count` is the length of the hero's curve and `rank` is clamped to it, so his point exists. The
 * villain's is looked up with a fallback, as nothing here ties his curve to the same length.
 */
function Pointed({ view: { curves, count }, rank }: { view: EquityGraphView; rank: number }) {
  const x = xOf(rank, count);
  // The text is shorter than the underdog's, so it can stay on the right for longer before it
  // flips.
  const isLate = rank > 0.8 * count;
  return (
    <g stroke="#111315" strokeWidth={2}>
      <path d={`M${x} ${yOf(1)}V${yOf(0)}`} stroke="rgb(255 255 255 / 0.35)" strokeWidth={1} />
      <circle cx={x} cy={yOf(curves.villain[rank]?.eq ?? 0)} r={5} fill={INK} />
      <circle cx={x} cy={yOf(curves.hero[rank]!.eq)} r={5} fill={HERO_COLOR} />
      <text x={x + (isLate ? -10 : 10)} y={yOf(1) + 14} textAnchor={isLate ? 'end' : 'start'} fill={INK} stroke="none">
        {formatPctShort((rank + 0.5) / count)} of range
      </text>
    </g>
  );
}

/**
 * The row has a minimum height and the cards a box of fixed size, so little moves when a rank is
 * picked or left. The share is taken at the middle of the rank, as in the drawing: rank 0 of 200
 * is 0.5 / 200, a quarter of a percent.
 */
const ReadOut = ({ view, rank }: { view: EquityGraphView; rank: number | null }) => (
  <div
    className="mt-2 grid min-h-16 grid-cols-[7rem_1fr_1fr] items-center gap-4 rounded-xl bg-white/3 px-4 py-2"
    aria-live="polite"
  >
    <p className="text-[13px] leading-5">
      <b className="block">{rank === null ? 'Hover to' : `At ${formatPctShort((rank + 0.5) / view.count)}`}</b>
      <span className="text-text-2">{rank === null ? 'read a rank' : 'of range'}</span>
    </p>
    {SIDES.map(side => {
      // Undefined while no rank is picked, and also past the end of a shorter curve; both show the
      // hint. A combo is two cards of two characters, so "AhKd" is cut into "Ah" and "Kd".
      const point = rank === null ? undefined : view.curves[side][rank];
      return (
        <div key={side} className="flex min-w-0 items-center gap-3">
          <span className="flex h-10 w-[62px] shrink-0 items-center gap-1">
            {point &&
              [point.combo.slice(0, 2), point.combo.slice(2)].map(card => (
                <StudyCard key={card} card={card} size="sm" />
              ))}
          </span>
          <p className="min-w-0 text-[13px] leading-5">
            <b className="block" style={{ color: COLORS[side] }}>
              {view.names[side]}
            </b>
            <span className="block truncate text-text-2">
              {point ? `${view.classOf[side](point.combo)} · ${formatPctShort(point.eq)} equity` : 'Hover the graph'}
            </span>
          </p>
        </div>
      );
    })}
  </div>
);
