/*
 * Shows a percentage as a filled bar and reports the same value to screen readers.
 */
import { classes } from '../look';

type ProgressBarProps = { label: string; pct: number; className?: string };

/** How far something has come. Only for work whose end is known. */
export function ProgressBar({ label, pct, className }: ProgressBarProps) {
  // Keeps the fill inside the bar: 130 becomes 100 and -5 becomes 0. Only the spoken value is
  // rounded.
  const shown = Math.min(100, Math.max(0, pct));
  return (
    <div
      role="progressbar"
      aria-label={label}
      aria-valuenow={Math.round(shown)}
      aria-valuemin={0}
      aria-valuemax={100}
      className={classes('h-1 overflow-hidden rounded-full bg-white/10', className)}
    >
      <div className="h-full rounded-full bg-accent transition-[width] duration-300" style={{ width: `${shown}%` }} />
    </div>
  );
}
