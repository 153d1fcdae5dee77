/*
 * Draws the equity curves of both ranges as an SVG strip, with a legend above it and a written
 * verdict below. The geometry comes from STRIP, heightAt and curvePoints, so guide lines, labels
 * and curves share one coordinate system. The SVG is stretched to the width at hand, so the guide
 * figures are HTML laid over it, where they keep their shape, and are placed in percentages of the
 * same view box.
 */
import type { NodeRead } from '../../../readWorker/ranges/nodeRead';
import { curvePoints, favouriteSentence, heightAt, leadSentence, STRIP } from './equityStrip.view';

/**
 * Curves must be there already: RangeReadArticle renders the strip only when equityCurves is set.
 */
type EquityStripProps = { curves: NonNullable<NodeRead['equityCurves']>; seat: string; villainSeat: string };

/** The equity at the lines across, and where their figures end. */
const GUIDES = [0.25, 0.5, 0.75];
/**
 * In view box units, like STRIP. 20 of 320 makes the label box 6.25% wide, and since the plot
 * begins at 26, a gap of 6 units stays between figures and lines.
 */
const LABEL_END = 20;
/**
 * The colours also serve as React keys of the two polylines, so they have to differ. The hero's
 * line is drawn second and lies on top where the curves cross.
 */
const [HERO, VILLAIN] = ['#C4604E', 'rgb(236 238 239 / 0.72)'];

/** How both ranges fare against each other, hand by hand. */
export function EquityStrip({ curves, seat, villainSeat }: EquityStripProps) {
  // Worked out once because it is used twice, in the label of the image and in the visible text.
  const told = favouriteSentence(curves, seat, villainSeat);
  // 26 + 288 = 314, which leaves 6 units free at the right edge of the 320 wide view box.
  const right = STRIP.left + STRIP.plotWidth;
  return (
    <figure>
      <figcaption className="type-small flex flex-wrap items-center gap-x-3">
        <span className="flex-1 font-medium">Equity distribution</span>
        {[
          { name: seat, color: HERO },
          { name: villainSeat, color: VILLAIN },
        ].map(({ name, color }) => (
          <span key={name} className="flex items-center gap-1.5 text-text-2">
            <span aria-hidden className="h-0.5 w-3 rounded-full" style={{ background: color }} />
            {name}
          </span>
        ))}
      </figcaption>
      <div className="relative mt-2">
        {GUIDES.map(equity => (
          <span
            key={equity}
            aria-hidden
            className="-translate-y-1/2 absolute text-right text-[11px] text-text-2 tabular-nums leading-none"
            style={{ top: `${(heightAt(equity) / STRIP.height) * 100}%`, width: `${(LABEL_END / STRIP.width) * 100}%` }}
          >
            {equity * 100}
          </span>
        ))}
        <svg
          viewBox={`0 0 ${STRIP.width} ${STRIP.height}`}
          preserveAspectRatio="none"
          role="img"
          aria-label={`Equity distribution. ${told}`}
          className="h-[120px] w-full"
        >
          {GUIDES.map(equity => (
            <line
              key={equity}
              x1={STRIP.left}
              x2={right}
              y1={heightAt(equity)}
              y2={heightAt(equity)}
              strokeDasharray={equity === 0.5 ? undefined : '2 4'}
              vectorEffect="non-scaling-stroke"
              className="stroke-white/15"
            />
          ))}
          {[
            { points: curves.villain, color: VILLAIN, width: 1.6 },
            { points: curves.hero, color: HERO, width: 2 },
          ].map(({ points, color, width }) => (
            <polyline
              key={color}
              points={curvePoints(points)}
              fill="none"
              stroke={color}
              strokeWidth={width}
              strokeLinejoin="round"
              vectorEffect="non-scaling-stroke"
            />
          ))}
        </svg>
      </div>
      <p className="type-caption flex justify-between text-text-2">
        <span>Best hand</span>
        <span>Worst hand</span>
      </p>
      <p className="type-small mt-2 text-text-2">
        {told} {leadSentence(curves, seat, villainSeat)}
      </p>
    </figure>
  );
}
