import type { ReactNode } from 'react';
import { classes } from '../../look';

type BarProps = {
  /** How far it is filled. */
  pct: number;
  /** Colour of the filled part. */
  color?: string;
  className?: string;
  /** What stands over it, such as a mark. */
  children?: ReactNode;
};

/** A share as a thin bar that grows when it appears. Whoever places it writes the figure beside it. */
export const Bar = ({ pct, color = 'bg-accent', className, children }: BarProps) => (
  <span aria-hidden className={classes('relative block h-1.5 rounded-full bg-white/8', className)}>
    <span
      className={classes(
        'block h-full origin-left rounded-full transition-transform duration-500 starting:scale-x-0 motion-reduce:transition-none',
        color,
      )}
      style={{ width: `${Math.min(100, Math.max(0, pct))}%` }}
    />
    {children}
  </span>
);

/** Stands across a bar. */
export const BarMark = ({ atPct }: { atPct: number }) => (
  <span
    className="absolute -inset-y-1 w-0.5 -translate-x-1/2 rounded-full bg-white"
    style={{ left: `${Math.min(100, Math.max(0, atPct))}%` }}
  />
);
