/*
 * Shows the short generated explanation of a spot, fading in; the result panel uses it where the
 * coach has written nothing.
 */
import { motion } from 'motion/react';
import type { DrillSpot } from '../../../drills/drillSpot';
import { quickTakeText } from './quickTakeText';

export function QuickTake({ spot }: { spot: DrillSpot }) {
  const text = quickTakeText(spot);
  // Without a text the heading and the border go too.
  if (!text) return null;
  return (
    <motion.section
      initial={{ opacity: 0 }}
      animate={{ opacity: 1 }}
      transition={{ duration: 0.2, delay: 0.1 }}
      className="border-line border-t pt-4"
    >
      <h3 className="type-caption mb-2 text-text-2">Quick Take</h3>
      <p className="type-small">{text}</p>
    </motion.section>
  );
}
