/*
 * Counts from 0, and later from the figure last reached, to the rounded value; the motion value
 * changes the text without a React render for each frame.
 */
import { animate, motion, useMotionValue, useReducedMotion, useTransform } from 'motion/react';
import { useEffect } from 'react';

/** A number that counts to its value. `duration` is in seconds. */
export function AnimatedInteger({ value, duration = 0.4 }: { value: number; duration?: number }) {
  const isStill = useReducedMotion();
  const shown = useMotionValue(0);
  const text = useTransform(shown, number => String(Math.round(number)));
  useEffect(() => {
    const target = Math.round(value);
    // `set` returns nothing, so a jump leaves no cleanup.
    if (isStill) return shown.set(target);
    return animate(shown, target, { duration, ease: share => 1 - (1 - share) ** 3 }).stop;
  }, [shown, value, duration, isStill]);
  return <motion.span>{text}</motion.span>;
}
