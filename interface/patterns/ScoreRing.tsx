import { motion } from 'motion/react';
import type { CSSProperties } from 'react';
import { classes } from '../look';

type ScoreRingProps = {
  value?: number | null;
  size?: number;
  stroke?: number;
  numberStyle?: CSSProperties;
  className?: string;
};

/** A figure from 0 to 100 with a ring that closes with it. Draws nothing without one. */
export function ScoreRing({ value, size = 30, stroke = 2.5, numberStyle, className }: ScoreRingProps) {
  if (typeof value !== 'number' || !Number.isFinite(value)) return null;
  const circle = { cx: size / 2, cy: size / 2, r: (size - stroke) / 2, strokeWidth: stroke, fill: 'none' };
  const share = Math.min(100, Math.max(0, value)) / 100;
  return (
    <span
      className={classes('relative inline-grid shrink-0 place-items-center', className)}
      style={{ width: size, height: size }}
    >
      <svg width={size} height={size} className="-rotate-90 absolute inset-0" aria-hidden>
        <circle {...circle} className="stroke-white/10" />
        {share > 0 && (
          <motion.circle
            {...circle}
            className="stroke-current"
            strokeLinecap="round"
            initial={false}
            animate={{ pathLength: share }}
            transition={{ duration: 0.5 }}
          />
        )}
      </svg>
      <span className="font-semibold text-[11px] tabular-nums" style={numberStyle}>
        {Math.round(value)}
      </span>
    </span>
  );
}
