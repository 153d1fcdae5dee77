/*
 * Draws a decorative picture of overlapping blocks as inline SVG, hidden from screen readers. The
 * variant sets size, colour and the number of marks, and two of the variants add a part of their
 * own: a slash or a glow. Nearly all shapes take `currentColor`, so the one text colour class
 * tints the picture.
 */
import { useId } from 'react';
import { classes } from '../look';

/**
 * `marks` counts from the start of `MARKS`, so the order there decides which ones the smaller
 * variants show.
 */
const VARIANTS = {
  navigate: { size: 144, color: 'text-accent', marks: 4 },
  unavailable: { size: 144, color: 'text-text-3', marks: 4 },
  dashboard: { size: 224, color: 'text-accent', marks: 6 },
};

/** Diamonds and dots around the blocks. */
const MARKS = [
  { x: 112, y: 34, size: 7 },
  { x: 26, y: 88, size: 5 },
  { x: 118, y: 100, size: 4, isDot: true },
  { x: 76, y: 20, size: 4, isDot: true },
  { x: 40, y: 118, size: 4, isDot: true },
  { x: 132, y: 60, size: 5 },
];

type StateIllustrationProps = { variant?: keyof typeof VARIANTS; className?: string };

/** An ornament for places that are empty, wait for something or can't be shown. */
export function StateIllustration({ variant = 'navigate', className }: StateIllustrationProps) {
  // Ids hold for the whole page. With fixed ones, a second illustration would refer to the
  // gradients of the first.
  const id = useId();
  const { size, color, marks } = VARIANTS[variant];
  // Drawn twice: first shifted by 6 and 7 as a faint shadow, then with the gradient on top.
  const blocks = (
    <>
      <rect x="94" y="62" width="32" height="14" rx="3" opacity="0.7" />
      <rect x="62" y="102" width="18" height="18" rx="3" opacity="0.6" />
      <rect x="44" y="42" width="56" height="56" rx="6" />
      <rect x="30" y="30" width="28" height="28" rx="4" opacity="0.85" />
    </>
  );
  // All coordinates are in a square of 144 units, whatever the size; at 224 pixels a unit is about
  // 1.56 pixels. Each mark is centred on its point before it turns: size 7 at x = 112 begins at
  // 108.5. Half the side as corner radius makes a dot, on which the turn by 45 degrees doesn't
  // show.
  return (
    <svg viewBox="0 0 144 144" width={size} height={size} className={classes(color, className)} aria-hidden>
      <defs>
        <linearGradient id={`${id}-shade`} x1="0" y1="0" x2="1" y2="1">
          <stop stopColor="currentColor" />
          <stop offset="1" stopColor="currentColor" stopOpacity="0.25" />
        </linearGradient>
        <radialGradient id={`${id}-glow`}>
          <stop stopColor="currentColor" stopOpacity="0.22" />
          <stop offset="1" stopColor="currentColor" stopOpacity="0" />
        </radialGradient>
      </defs>
      {variant === 'dashboard' && <circle cx="72" cy="72" r="72" fill={`url(#${id}-glow)`} />}
      <g fill="currentColor" opacity="0.12" transform="translate(6 7)">
        {blocks}
      </g>
      <g fill={`url(#${id}-shade)`}>{blocks}</g>
      <rect x="64" y="62" width="18" height="18" rx="3" fill="var(--color-ground)" />
      <rect x="64" y="49" width="28" height="3" rx="1.5" fill="#fff" opacity="0.45" />
      {variant === 'unavailable' && (
        <path d="M26 122 122 26" stroke="var(--color-text-2)" strokeWidth="1.5" strokeLinecap="round" />
      )}
      <g fill="currentColor" opacity="0.55">
        {MARKS.slice(0, marks).map(({ x, y, size: side, isDot }) => (
          <rect
            key={`${x} ${y}`}
            x={x - side / 2}
            y={y - side / 2}
            width={side}
            height={side}
            rx={isDot ? side / 2 : 1}
            transform={`rotate(45 ${x} ${y})`}
          />
        ))}
      </g>
    </svg>
  );
}
