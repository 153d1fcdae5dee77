/*
 * Moves a number through state frame by frame, or sets it at once for those who prefer reduced
 * motion.
 */
import { animate, useReducedMotion } from 'motion/react';
import { useEffect, useState } from 'react';

export const COUNT_UP_MS = 1400;

/** A figure that runs up to `target` from 0. Null starts no run. */
export function useCountUp(target: number | null, durationMs = COUNT_UP_MS): number {
  const [value, setValue] = useState(0);
  const isStill = useReducedMotion();
  useEffect(() => {
    if (target === null) return;
    if (isStill) return setValue(target);
    const run = animate(0, target, {
      duration: durationMs / 1000,
      // Fast at first, then slowing: at half the time the figure is at 1 - 0.5³, or 87.5%.
      ease: share => 1 - (1 - share) ** 3,
      onUpdate: setValue,
    });
    return () => run.stop();
  }, [target, durationMs, isStill]);
  return value;
}
