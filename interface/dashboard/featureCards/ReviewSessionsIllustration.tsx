/*
 * Draws three fanned cards with a rising line over them. SVG paints later elements on top, so the
 * order of `CARDS` is the order of depth, and only the last one carries the label and the suit. On
 * hover the fan spreads, the line completes itself and the points light up in turn.
 */
import { motion } from 'motion/react';
import { IllustrationFrame, moving, SuitSignAt, springing } from './IllustrationFrame';

/** From the back of the stack to its front. */
const CARDS = [
  { fill: '#7C2F45', rest: 14, hover: 24 },
  { fill: '#A63F5B', rest: 5, hover: 8 },
  { fill: '#D5607B', rest: -5, hover: -10 },
];
/**
 * These lie on corners of the line drawn below, so both must be changed together. Their order sets
 * the delays of 0, 0.12 and 0.24 seconds, and the last one glows.
 */
const POINTS = [
  { cx: 48, cy: 128 },
  { cx: 88, cy: 102 },
  { cx: 138, cy: 62 },
];

/** A stack of sessions, and how they went. */
export const ReviewSessionsIllustration = () => (
  <IllustrationFrame color="#E8627F">
    {CARDS.map(({ fill, rest, hover }, place) => (
      <motion.g key={fill} {...springing({ rotate: rest }, { rotate: hover })}>
        <rect x="54" y="48" width="72" height="92" rx="10" fill={fill} />
        {place === CARDS.length - 1 && (
          <>
            <rect x="62" y="56" width="26" height="15" rx="4" fill="#fff" fillOpacity="0.9" />
            <text x="75" y="67.5" textAnchor="middle" fontSize="11" fontWeight="700" fill="#7C2F45">
              12
            </text>
            <SuitSignAt suit="club" x={90} y={128} fontSize={34} fill="#fff" opacity={0.3} />
          </>
        )}
      </motion.g>
    ))}
    <motion.path
      d="M48 128 88 102 108 108 138 62"
      fill="none"
      stroke="#F5C451"
      strokeWidth="4"
      strokeLinecap="round"
      strokeLinejoin="round"
      {...moving({ pathLength: 0.78 }, { pathLength: 1 })}
    />
    {POINTS.map((point, place) => (
      <motion.circle
        key={point.cx}
        {...point}
        r="5"
        fill="#FFE08A"
        className={place === POINTS.length - 1 ? '[filter:drop-shadow(0_0_6px_#F5C451)]' : undefined}
        variants={{ rest: { scale: 0.8, opacity: 0.7 }, hover: { scale: 1.25, opacity: 1 } }}
        transition={{ delay: place * 0.12 }}
      />
    ))}
  </IllustrationFrame>
);
