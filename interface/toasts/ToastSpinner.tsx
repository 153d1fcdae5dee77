/*
 * Draws a faint full ring and over it an arc of the same geometry, whose dash length stands for
 * the progress.
 */
import { classes } from '../look';

/** A ring that fills with the progress, from 0 to 1, or turns while nobody knows how far it is. */
export function ToastSpinner({
  progress,
  size = 24,
  stroke = 2.5,
}: {
  progress?: number;
  size?: number;
  stroke?: number;
}) {
  // Half the stroke lies outside the path: 24 and 2.5 give a radius of 10.75, so the outer edge
  // just reaches 12.
  const radius = (size - stroke) / 2;
  const circumference = 2 * Math.PI * radius;
  // A progress of 0 is counted and does not turn. Values above 1 are drawn as a full ring, and an
  // unknown progress as three quarters of one.
  const isCounted = progress !== undefined;
  const circle = { cx: size / 2, cy: size / 2, r: radius, fill: 'none', stroke: 'currentColor', strokeWidth: stroke };
  return (
    <svg
      width={size}
      height={size}
      className={classes('-rotate-90 shrink-0 overflow-visible text-accent', !isCounted && 'animate-spin')}
      style={{ filter: 'drop-shadow(0 0 4px rgb(238 123 48 / 45%))' }}
      aria-hidden
    >
      <circle {...circle} opacity={0.15} />
      <circle
        {...circle}
        strokeLinecap="round"
        strokeDasharray={`${circumference * (isCounted ? Math.min(progress, 1) : 0.75)} ${circumference}`}
        className="transition-[stroke-dasharray] duration-400"
      />
    </svg>
  );
}
