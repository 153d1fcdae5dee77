/*
 * Draws a radar chart of how strongly each kind of mistake marks the player, with one axis per
 * kind. The position of a kind in MISTAKE_KIND_ORDER is its axis number, so grid, spokes, petals,
 * outline, dots and labels all run through that same list and stay aligned. The component holds no
 * state: the scores and the hovered kind come from the parent, and hovering merely changes how a
 * spoke, a dot and a label look.
 */
import { motion } from 'motion/react';
import { classes } from '../look/classes';
import { MISTAKE_KINDS, MistakeKindIcon } from '../patterns';
import { type ChartedKind, MISTAKE_KIND_ORDER } from './patternsPage.view';
import { RADAR, radarPoint, radarPolygonPoints, shownShare } from './radar';

type PatternRadarChartProps = {
  /** From 0 to 1. */
  scores: Record<ChartedKind, number>;
  hoveredFamily: ChartedKind | null;
};

const GRID = [0.33, 0.66, 1];

/** Around an axis, half as long at its sides. One or two kinds would else be no more than needles. */
const petalPoints = (axis: number, share: number) =>
  [0, share / 2, share, share / 2]
    .map((length, corner) => radarPoint(axis + (corner - 2) / 2, length))
    .map(({ x, y }) => `${x},${y}`)
    .join(' ');

/** Which kinds of mistakes are the player's own. */
export function PatternRadarChart({ scores, hoveredFamily }: PatternRadarChartProps) {
  // Outline and dots use these shares, while petals, label colours and the spoken percentages use
  // the raw scores.
  const shares = MISTAKE_KIND_ORDER.map(kind => shownShare(scores[kind]));
  // Kinds with a score of 0 are left out, and 0.42 is told as "42%". The length of this list also
  // decides whether petals are drawn: with fewer than three kinds the outline alone would enclose
  // hardly any area.
  const told = MISTAKE_KIND_ORDER.filter(kind => scores[kind] > 0).map(
    kind => `${MISTAKE_KINDS[kind].label} ${Math.round(scores[kind] * 100)}%`,
  );
  // The svg is hidden from screen readers because the label on the wrapper already tells its
  // content. With initial set to false, the moving shapes start at their current place and glide
  // only when the scores change later.
  return (
    <div role="img" aria-label={`Your signature: ${told.join(', ')}`} className="relative mx-auto my-6 w-[300px]">
      <svg viewBox={`0 0 ${RADAR.size} ${RADAR.size}`} width={RADAR.size} height={RADAR.size} aria-hidden>
        {GRID.map(share => (
          <polygon
            key={share}
            points={radarPolygonPoints(MISTAKE_KIND_ORDER.map(() => share))}
            className="fill-none stroke-line-strong"
          />
        ))}
        {MISTAKE_KIND_ORDER.map((kind, axis) => {
          const { x, y } = radarPoint(axis, 1);
          const isHovered = kind === hoveredFamily;
          return (
            <line
              key={kind}
              x1={RADAR.center}
              y1={RADAR.center}
              x2={x}
              y2={y}
              className={isHovered ? 'stroke-accent' : 'stroke-line-strong'}
              strokeWidth={isHovered ? 1.5 : 1}
            />
          );
        })}
        {told.length < 3 &&
          MISTAKE_KIND_ORDER.map((kind, axis) => (
            <polygon key={kind} points={petalPoints(axis, scores[kind])} className="fill-accent/20" />
          ))}
        <motion.polygon
          initial={false}
          animate={{ points: radarPolygonPoints(shares) }}
          transition={{ duration: 0.6 }}
          className="fill-accent/15 stroke-accent"
          strokeWidth="1.5"
          strokeLinejoin="round"
        />
        {MISTAKE_KIND_ORDER.map((kind, axis) => {
          // The same axis and share as in the outline put each dot on its corner.
          const { x, y } = radarPoint(axis, shares[axis]!);
          const isHovered = kind === hoveredFamily;
          return (
            <motion.circle
              key={kind}
              initial={false}
              animate={{ cx: x, cy: y, r: isHovered ? 4.5 : 2.5 }}
              transition={{ duration: 0.45 }}
              className={isHovered ? 'fill-accent' : 'fill-text-2'}
            />
          );
        })}
      </svg>
      {MISTAKE_KIND_ORDER.map((kind, axis) => {
        // The labels are HTML laid over the svg, and their left and top are pixels. This fits
        // because the svg is drawn at the size of its viewBox, so one chart unit is one pixel.
        const { x, y } = radarPoint(axis, RADAR.labelShare);
        return (
          <span
            key={kind}
            style={{ left: x, top: y }}
            className={classes(
              '-translate-x-1/2 -translate-y-1/2 type-caption absolute flex w-[76px] flex-col items-center text-center transition',
              kind === hoveredFamily ? 'text-accent' : scores[kind] > 0 ? 'text-text' : 'text-text-2',
            )}
          >
            <MistakeKindIcon kind={kind} size={18} />
            {MISTAKE_KINDS[kind].label}
          </span>
        );
      })}
    </div>
  );
}
