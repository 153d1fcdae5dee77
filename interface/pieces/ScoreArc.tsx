import type { ReactNode } from 'react';
import { classes } from '../look';

type ScoreArcProps = {
  /** From 0 to 100. Null leaves the ring open. */
  score: number | null;
  /** In pixels, like all that follows. */
  size: number;
  stroke: number;
  /** Up to the middle of the line. Without it the ring fills its square. */
  radius?: number;
  /** How long the arc takes to another length. */
  durationMs?: number;
  /** It takes as long when it is first shown. */
  drawsIn?: boolean;
  /** The arc has the colour of the text. */
  className?: string;
  color?: string;
  /** Stands in the middle. */
  children?: ReactNode;
};

/** A ring that closes with a score, from the top on clockwise. */
export function ScoreArc({
  score,
  size,
  stroke,
  radius = (size - stroke) / 2,
  durationMs = 700,
  drawsIn = false,
  className,
  color,
  children,
}: ScoreArcProps) {
  const circle = { cx: size / 2, cy: size / 2, r: radius, pathLength: 100 };
  const shown = Math.min(100, Math.max(0, score ?? 0));
  return (
    <span
      className={classes('relative inline-grid shrink-0 place-items-center', className)}
      style={{ width: size, height: size, color }}
    >
      <svg
        viewBox={`0 0 ${size} ${size}`}
        className="-rotate-90 absolute inset-0"
        fill="none"
        strokeWidth={stroke}
        aria-hidden
      >
        <circle {...circle} className="stroke-white/10" />
        {shown > 0 && (
          <circle
            {...circle}
            strokeLinecap="round"
            strokeDasharray={`${shown} 100`}
            className={classes(
              'stroke-current transition-[stroke-dasharray] ease-calm motion-reduce:transition-none',
              drawsIn && 'starting:[stroke-dasharray:0_100]',
            )}
            style={{ transitionDuration: `${durationMs}ms` }}
          />
        )}
      </svg>
      {children}
    </span>
  );
}
