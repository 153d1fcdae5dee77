/*
 * Provides the two kinds of paper that lie on the board beside the files. Both are placed
 * absolutely by the caller's style and animate once on coming into view: notes swing into their
 * tilt, labels only slide and fade, so a label's tilt belongs in its style.
 */
import { type MotionStyle, motion } from 'motion/react';
import type { CSSProperties, ReactNode } from 'react';
import { settling, slidingIn } from './settling';

type StickyNoteProps = {
  children: ReactNode;
  /**
   * Spread last, so it wins over `bg`, `color` and the default width.
   */
  style: CSSProperties;
  /**
   * In degrees. The note starts 4 less: -5 comes from -9.
   */
  rotate?: number;
  delay?: number;
  bg?: string;
  color?: string;
};

/** A thought beside the files. */
export const StickyNote = ({
  children,
  style,
  rotate = 0,
  delay = 0,
  bg = '#F6E89A',
  color = 'var(--color-ink)',
}: StickyNoteProps) => (
  <motion.div
    className="absolute w-[200px] p-4 shadow-[0_12px_28px_rgb(0_0_0/40%)]"
    style={{ background: bg, color, ...style }}
    {...settling({ from: { y: 14, rotate: rotate - 4, scale: 0.92 }, to: { rotate, scale: 1 }, delay })}
  >
    {children}
  </motion.div>
);

/** A label on the board itself. */
export const TapeLabel = ({ children, style, delay }: { children: ReactNode; style: MotionStyle; delay: number }) => (
  <motion.span
    className="absolute z-10 whitespace-nowrap bg-[rgb(232_213_192/70%)] px-3 py-1 font-mono text-[11px] text-ink-2 uppercase tracking-[0.1em] shadow-[0_2px_6px_rgb(0_0_0/35%)]"
    style={style}
    {...slidingIn({ delay, y: -6 })}
  >
    {children}
  </motion.span>
);
