/*
 * Draws a hand's score as a square that keeps its size in each state: loading, no score, or the
 * number in the colour of its band.
 */
import { motion } from 'motion/react';
import { classes } from '../../look/classes';

const SQUARE = 'grid size-9 shrink-0 place-items-center rounded-lg border border-line-strong bg-raised font-semibold';

/** How well a hand was played, from 1 to 100. */
export function HandScoreBadge({ score, isLoading = false }: { score?: number | null; isLoading?: boolean }) {
  if (isLoading) return <span role="status" aria-label="Loading" className={`${SQUARE} animate-loading`} />;
  // Zero counts as no score here, so the badge colours only numbers above it.
  if (!score || score <= 0) return <span className={`${SQUARE} text-text-2`}>--</span>;
  return (
    <motion.span
      initial={{ opacity: 0, scale: 0.8 }}
      animate={{ opacity: 1, scale: 1 }}
      className={classes(SQUARE, scoreColor(score))}
    >
      {score}
    </motion.span>
  );
}

export function scoreColor(score: number) {
  // Each bound belongs to the better band: 80 is good and 79 plain, 40 is caution and 39 bad.
  if (score >= 80) return 'text-good';
  if (score >= 60) return 'text-text';
  return score >= 40 ? 'text-caution' : 'text-bad';
}
