import { motion, type Variants } from 'motion/react';
import { type ReactNode, useId } from 'react';
import { appear } from '../../look/motion';

const { ease } = appear.transition;

/** How a part of a drawing looks at rest, and while the pointer is on its card. */
export const moving = (rest: Variants[string], hover: Variants[string], duration = 0.5) => ({
  variants: { rest, hover },
  transition: { duration, ease },
});

/** The same, on a spring. */
export const springing = (rest: Variants[string], hover: Variants[string]) => ({
  variants: { rest, hover },
  transition: { type: 'spring' as const, stiffness: 180, damping: 14 },
});

/** What the drawings of all cards have in common: a glow, a square behind the motif, and a row of bars below it. */
export function IllustrationFrame({ color, children }: { color: string; children: ReactNode }) {
  const id = useId();
  return (
    <svg viewBox="0 0 180 200" className="size-full overflow-visible" aria-hidden>
      <radialGradient id={id}>
        <stop stopColor={color} stopOpacity="0.34" />
        <stop offset="1" stopColor={color} stopOpacity="0" />
      </radialGradient>
      <circle cx="90" cy="94" r="90" fill={`url(#${id})`} />
      <motion.rect
        x="44"
        y="48"
        width="92"
        height="92"
        rx="16"
        fill={color}
        fillOpacity="0.07"
        stroke={color}
        strokeOpacity="0.2"
        {...moving({ rotate: 45 }, { rotate: 52 })}
      />
      <g className="[filter:drop-shadow(0_8px_10px_rgb(0_0_0/45%))]">{children}</g>
      <g fill={color}>
        <motion.rect x="62" y="182" height="4" rx="2" {...moving({ width: 16 }, { width: 26 })} />
        <motion.rect y="182" width="12" height="4" rx="2" opacity="0.5" {...moving({ x: 84 }, { x: 94 })} />
        <motion.rect y="182" width="8" height="4" rx="2" opacity="0.25" {...moving({ x: 102 }, { x: 112 })} />
      </g>
    </svg>
  );
}

const SIGNS = { spade: '♠', club: '♣' };

/** A suit, as high as its letters. */
export const SuitSignAt = ({
  suit,
  ...place
}: {
  suit: keyof typeof SIGNS;
  x: number;
  y: number;
  fontSize: number;
  fill: string;
  opacity?: number;
}) => (
  <text textAnchor="middle" className="font-sans" {...place}>
    {SIGNS[suit]}
  </text>
);
