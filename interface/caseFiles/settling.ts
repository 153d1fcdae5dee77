import type { TargetAndTransition } from 'motion/react';
import { drawer } from '../look/motion';

type Settling = { from: TargetAndTransition; to: TargetAndTransition; delay: number };

/** What is pinned to the board settles once, when it comes into view. Spread it over a `motion` element. */
export const settling = ({ from, to, delay }: Settling) => ({
  initial: { ...from, opacity: 0 },
  whileInView: { ...to, y: 0, opacity: 1 },
  viewport: { once: true, margin: '-60px' },
  transition: { duration: 0.55, delay, ease: drawer.ease },
});

/** Labels and figures of the board slide in as soon as any of them shows. */
export const slidingIn = ({ delay, y, duration = 0.4 }: { delay: number; y: number; duration?: number }) => ({
  initial: { opacity: 0, y },
  whileInView: { opacity: 1, y: 0 },
  viewport: { once: true },
  transition: { delay, duration },
});
