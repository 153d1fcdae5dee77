/*
 * Draws four slanted hexagons above each other, with a dot over them, and lets a glow run through
 * them from the lowest up. The corners are worked out once when the module loads, and rendering
 * only adds color and motion. With reduced motion asked for, the same picture stands still.
 */
import { motion, useReducedMotion } from 'motion/react';

const CENTER = { x: 130, y: 74 };
/** Seen at a slant. */
const SQUASH = 0.4;
/**
 * Shared by the rings and the dot, so that their cycles keep the same length.
 */
const CYCLE_SECONDS = 4.6;

/** From the lowest ring to the one on top. */
const RINGS = [
  { radius: 96, offset: 30, twist: 0, opacity: 0.8 },
  { radius: 72, offset: 11, twist: 11, opacity: 0.9 },
  { radius: 48, offset: -8, twist: 22, opacity: 1 },
  { radius: 26, offset: -26, twist: 33, opacity: 1 },
].map(ring => ({ ...ring, corners: cornersOf(ring) }));

/**
 * Corner 0 is at the top and the others follow clockwise, so 2 to 4 are the lower ones. For radius
 * 96, offset 30 and no twist, corner 0 lies at x 130 and y 74 + 30 - 96 * 0.4 = 65.6. RINGS calls
 * this while the module loads: the function is hoisted, but CENTER and SQUASH have to stay above
 * RINGS.
 */
function cornersOf({ radius, offset, twist }: { radius: number; offset: number; twist: number }) {
  return Array.from({ length: 6 }, (_, corner) => {
    const angle = (Math.PI * 2 * corner) / 6 - Math.PI / 2 + (twist * Math.PI) / 180;
    const x = CENTER.x + radius * Math.cos(angle);
    const y = CENTER.y + offset + radius * SQUASH * Math.sin(angle);
    return [x.toFixed(1), y.toFixed(1)] as const;
  });
}

/** Rings that light up one after the other: what comes back in many hands. */
export function PatternsArt({ width = 240, className }: { width?: number; className?: string }) {
  const isCalm = useReducedMotion();
  // Each ring starts from its own opacity, peaks at 24% of the cycle, about 1.1 seconds in, and is
  // back by 52%. A place further up begins 0.34 seconds later, so the fourth ring starts after
  // 1.02 seconds.
  const glow = (opacity: number, place: number) =>
    isCalm
      ? {}
      : {
          animate: { opacity: [opacity, opacity, 1, opacity] },
          transition: {
            duration: CYCLE_SECONDS,
            times: [0, 0.12, 0.24, 0.52],
            delay: place * 0.34,
            repeat: Number.POSITIVE_INFINITY,
          },
        };
  return (
    <svg viewBox="0 0 260 160" width={width} height={(width * 160) / 260} className={className} aria-hidden>
      <defs>
        <radialGradient id="patterns-glow">
          <stop offset="0" stopColor="var(--color-accent)" stopOpacity="0.35" />
          <stop offset="1" stopColor="var(--color-accent)" stopOpacity="0" />
        </radialGradient>
      </defs>
      <ellipse cx={CENTER.x} cy="132" rx="104" ry="20" className="fill-black/40" />
      <ellipse cx={CENTER.x} cy="108" rx="120" ry="40" fill="url(#patterns-glow)" opacity="0.4" />
      {RINGS.map(({ radius, corners, opacity }, place) => (
        <motion.polygon
          key={radius}
          points={corners.join(' ')}
          className={place === 0 ? 'fill-white/3 stroke-text-3' : 'fill-none stroke-text-3'}
          strokeWidth="1.25"
          opacity={opacity}
          {...glow(opacity, place)}
        />
      ))}
      {RINGS[0]!.corners.slice(2, 5).map(([x, y]) => (
        <circle key={x} cx={x} cy={y} r="2" className="fill-text-2" />
      ))}
      <circle cx={CENTER.x} cy="48" r="16" fill="url(#patterns-glow)" />
      <motion.circle
        cx={CENTER.x}
        cy="48"
        r="3.5"
        className="fill-accent"
        {...(!isCalm && {
          animate: { opacity: [0.7, 1, 0.7] },
          transition: { duration: CYCLE_SECONDS, repeat: Number.POSITIVE_INFINITY },
        })}
      />
    </svg>
  );
}
