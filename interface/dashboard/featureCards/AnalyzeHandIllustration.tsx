/*
 * Draws the eye inside the common frame, with lids that part, a pupil that shrinks and small
 * pieces that fly outward. The parts name only their `rest` and `hover` looks; which one applies
 * comes from the motion element around the drawing, so it does not move by itself.
 */
import { motion } from 'motion/react';
import { IllustrationFrame, moving, SuitSignAt, springing } from './IllustrationFrame';

/**
 * Each line starts at its end nearer the eye, so growing from half to full length makes it shoot
 * outward. `x1` is also the React key and must differ.
 */
const SPARKS = [
  { x1: 90, y1: 26, x2: 90, y2: 14 },
  { x1: 126, y1: 36, x2: 134, y2: 26 },
  { x1: 54, y1: 36, x2: 46, y2: 26 },
];
/**
 * `x` and `y` are the centre, `awayX` and `awayY` the shift on hover: the first goes from 24, 62
 * to 17, 57. The squares are 8 wide, hence the 4 taken off when drawn, and turned by 45 degrees in
 * both states. `x` is the key as well.
 */
const DIAMONDS = [
  { x: 24, y: 62, awayX: -7, awayY: -5 },
  { x: 156, y: 66, awayX: 7, awayY: -4 },
  { x: 142, y: 140, awayX: 6, awayY: 7 },
];

/** An eye that opens on a hand. */
export const AnalyzeHandIllustration = () => (
  <IllustrationFrame color="#EE9A30">
    <motion.path
      d="M18 92C42 54 66 40 90 40s48 14 72 52c-24-16-46-24-72-24s-48 8-72 24Z"
      fill="#F3A63C"
      {...moving({ y: 0 }, { y: -4 })}
    />
    <motion.path
      d="M18 96c24 38 48 52 72 52s48-14 72-52c-24 16-46 24-72 24s-48-8-72-24Z"
      fill="#D9691F"
      {...moving({ y: 0 }, { y: 4 })}
    />
    <SuitSignAt suit="spade" x={90} y={142} fontSize={16} fill="#fff" opacity={0.35} />
    <motion.rect
      x="72"
      y="76"
      width="36"
      height="36"
      rx="5"
      fill="#17120D"
      {...moving({ rotate: 45, scale: 1 }, { rotate: 45, scale: 0.78 })}
    />
    <motion.rect
      x="70"
      y="74"
      width="40"
      height="40"
      rx="6"
      fill="none"
      stroke="#FFE3B8"
      strokeWidth="2"
      {...moving({ rotate: 45 }, { rotate: 75 })}
    />
    <motion.circle
      cx="90"
      cy="94"
      r="7"
      fill="#FFC36B"
      className="[filter:drop-shadow(0_0_6px_#FFB04A)]"
      {...moving({ scale: 1 }, { scale: 1.4 })}
    />
    <g stroke="#FFC98A" strokeWidth="3" strokeLinecap="round">
      {SPARKS.map(spark => (
        <motion.line key={spark.x1} {...spark} {...moving({ pathLength: 0.5 }, { pathLength: 1 })} />
      ))}
    </g>
    {DIAMONDS.map(({ x, y, awayX, awayY }) => (
      <motion.rect
        key={x}
        x={x - 4}
        y={y - 4}
        width="8"
        height="8"
        rx="1.5"
        fill="#F3A63C"
        {...springing({ x: 0, y: 0, rotate: 45 }, { x: awayX, y: awayY, rotate: 45 })}
      />
    ))}
  </IllustrationFrame>
);
