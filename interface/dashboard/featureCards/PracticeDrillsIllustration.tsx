/*
 * Draws the playing card between two arcs, with a tick badge that makes a full turn and chips that
 * spring outward. It is passive: the motion element around it decides between `rest` and `hover`.
 */
import { motion } from 'motion/react';
import { IllustrationFrame, moving, SuitSignAt, springing } from './IllustrationFrame';

/**
 * The upper arc runs from left to right and the lower from right to left, so both grow clockwise
 * from 0.7 to their full length. The path text is the key.
 */
const ARCS = ['M36 76A58 58 0 0 1 144 76', 'M144 116A58 58 0 0 1 36 116'];
/**
 * Centre and shift on hover: the first chip goes from 26, 116 to 18, 121. `x` is the key and must
 * differ.
 */
const CHIPS = [
  { x: 26, y: 116, awayX: -8, awayY: 5 },
  { x: 152, y: 128, awayX: 8, awayY: 6 },
  { x: 40, y: 46, awayX: -6, awayY: -7 },
];

/** A card in the middle of a target. */
export const PracticeDrillsIllustration = () => (
  <IllustrationFrame color="#4BDE80">
    <g fill="none" stroke="#4BDE80" strokeWidth="5" strokeLinecap="round">
      {ARCS.map(arc => (
        <motion.path key={arc} d={arc} {...moving({ pathLength: 0.7 }, { pathLength: 1 })} />
      ))}
    </g>
    <motion.g {...moving({ rotate: -8 }, { rotate: -14 })}>
      <rect x="62" y="56" width="56" height="78" rx="9" fill="#F4F8F3" />
      <SuitSignAt suit="spade" x={90} y={109} fontSize={38} fill="#14351F" />
      <SuitSignAt suit="spade" x={73} y={74} fontSize={13} fill="#14351F" />
    </motion.g>
    <motion.g {...moving({ scale: 1, rotate: 0 }, { scale: 1.15, rotate: 360 }, 0.7)}>
      <circle cx="132" cy="54" r="15" fill="#2FB864" />
      <path
        d="m125 54 5 5 9-10"
        fill="none"
        stroke="#fff"
        strokeWidth="3.5"
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </motion.g>
    {CHIPS.map(({ x, y, awayX, awayY }) => (
      <motion.circle
        key={x}
        cx={x}
        cy={y}
        r="5"
        fill="#4BDE80"
        {...springing({ x: 0, y: 0 }, { x: awayX, y: awayY })}
      />
    ))}
  </IllustrationFrame>
);
