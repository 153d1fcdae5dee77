import { motion } from 'motion/react';
import type { ArchetypePack } from '../../../insights/archetypes/archetypeTables';
import { ARCHETYPE_EASE } from './displayPieces';

const SIZE = 260;
const CENTRE = SIZE / 2;
const RADIUS = CENTRE - 38;
const LABEL_GAP = 20;
/** So that the smallest value still has a shape. */
const INNERMOST = 0.08;

/** The style of a kind of player as a shape. */
export function ArchetypeRadar({ axes, color }: { axes: ArchetypePack['radar']; color: string }) {
  const at = (place: number, radius: number) => {
    const angle = (2 * Math.PI * place) / axes.length - Math.PI / 2;
    return { x: CENTRE + Math.cos(angle) * radius, y: CENTRE + Math.sin(angle) * radius };
  };
  const outline = (radiusOf: (place: number) => number) =>
    axes
      .map((_, place) => at(place, radiusOf(place)))
      .map(({ x, y }) => `${x},${y}`)
      .join(' ');
  const valueRadius = (place: number) => RADIUS * (INNERMOST + (1 - INNERMOST) * axes[place]!.value);
  const words = axes.map(({ axis, value }) => `${axis} ${Math.round(value * 100)}`).join(', ');
  return (
    <svg
      viewBox={`-36 0 ${SIZE + 72} ${SIZE}`}
      role="img"
      aria-label={words}
      className="mx-auto block w-full max-w-[332px]"
    >
      <g fill="none" stroke="rgb(255 255 255 / 9%)">
        {[0.25, 0.5, 0.75, 1].map(part => (
          <polygon key={part} points={outline(() => RADIUS * part)} />
        ))}
        {axes.map(({ axis }, place) => {
          const { x, y } = at(place, RADIUS);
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
          points={outline(valueRadius)}
          fill={color}
          fillOpacity={0.18}
          stroke={color}
          strokeWidth={2}
          strokeLinejoin="round"
        />
        {axes.map(({ axis }, place) => {
          const { x, y } = at(place, valueRadius(place));
          return <circle key={axis} cx={x} cy={y} r={3} fill={color} />;
        })}
      </motion.g>
      {axes.map(({ axis }, place) => {
        const { x, y } = at(place, RADIUS + LABEL_GAP);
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
