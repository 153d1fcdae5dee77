/*
 * Turns the axis values of an archetype into a polygon over a grid of four rings. The geometry
 * comes from radar(), whose pointAt and outline work in shares of the radius, so rings, shape,
 * dots and names all go through the same scale. Only the shape and its dots are animated; grid and
 * names stand still.
 */
import { motion } from 'motion/react';
import type { ArchetypePack } from '../../../insights/archetypes/archetypeTables';
import { radar } from '../../charts/radar';
import { ARCHETYPE_EASE } from './displayPieces';

const SIZE = 260;
const CENTRE = SIZE / 2;
/**
 * Leaves 38 units around the outer ring for the names, which gives 130 - 38 = 92.
 */
const RADIUS = CENTRE - 38;
/** Of the radius: the names stand a little outside. */
const LABELS_AT = (RADIUS + 20) / RADIUS;
/** So that the smallest value still has a shape. */
const INNERMOST = 0.08;

/** The style of a kind of player as a shape. */
export function ArchetypeRadar({ axes, color }: { axes: ArchetypePack['radar']; color: string }) {
  const { pointAt, outline } = radar({ centre: CENTRE, radius: RADIUS, axes: axes.length });
  // Maps 0 to 1 onto 0.08 to 1: a value of 0 gives 0.08, 0.5 gives 0.54 and 1 stays 1. The order
  // of the axes is kept, which the dots below rely on when they read shares by place.
  const shares = axes.map(({ value }) => INNERMOST + (1 - INNERMOST) * value);
  // The spoken text uses the raw values, not the lifted shares, so a 0 is read as 0 and not as 8.
  const words = axes.map(({ axis, value }) => `${axis} ${Math.round(value * 100)}`).join(', ');
  // The view is 36 units wider on both sides than the drawing, as names at the left and right run
  // outwards. Its 332 units match the largest width in pixels.
  return (
    <svg
      viewBox={`-36 0 ${SIZE + 72} ${SIZE}`}
      role="img"
      aria-label={words}
      className="mx-auto block w-full max-w-[332px]"
    >
      <g fill="none" stroke="rgb(255 255 255 / 9%)">
        {[0.25, 0.5, 0.75, 1].map(share => (
          <polygon key={share} points={outline(axes.map(() => share))} />
        ))}
        {axes.map(({ axis }, place) => {
          const { x, y } = pointAt(place, 1);
          return <line key={axis} x1={CENTRE} y1={CENTRE} x2={x} y2={y} />;
        })}
      </g>
      <motion.g
        initial={{ scale: 0.6, opacity: 0 }}
        animate={{ scale: 1, opacity: 1 }}
        transition={{ duration: 0.6, ease: ARCHETYPE_EASE }}
        style={{ transformOrigin: `${CENTRE}px ${CENTRE}px` }}
      >
        <polygon
          points={outline(shares)}
          fill={color}
          fillOpacity={0.18}
          stroke={color}
          strokeWidth={2}
          strokeLinejoin="round"
        />
        {axes.map(({ axis }, place) => {
          const { x, y } = pointAt(place, shares[place]!);
          return <circle key={axis} cx={x} cy={y} r={3} fill={color} />;
        })}
      </motion.g>
      {axes.map(({ axis }, place) => {
        const { x, y } = pointAt(place, LABELS_AT);
        // Names near the vertical middle line are centred; others grow away from the shape so they
        // don't run into it. The 6 units of tolerance also absorb rounding in x, which may miss
        // the centre by a hair.
        const anchor = Math.abs(x - CENTRE) <= 6 ? 'middle' : x > CENTRE ? 'start' : 'end';
        return (
          <text
            key={axis}
            x={x}
            y={y}
            textAnchor={anchor}
            dominantBaseline="middle"
            className="fill-text-2 font-mono text-[11px] uppercase"
          >
            {axis}
          </text>
        );
      })}
    </svg>
  );
}
