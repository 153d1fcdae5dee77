/*
 * Draws how often a mistake came back lately as a row of bars, with a sentence in the tooltip.
 * What is lit is a count filled from the left: 3 hits in 10 light bars 0 to 2.
 */
import { motion } from 'motion/react';
import { classes } from '../look';
import { Tooltip } from '../pieces/Tooltip';
import type { LeakPattern } from './leakPattern';
import { PATTERN_HEALTH_TONES, patternHealthOf } from './patternHealth';

const USUAL_WINDOW = 10;

/** A bar for each of the last playing days, with those lit on which the mistake came back. */
export function PatternHealthBars({ pattern, showLabel = true }: { pattern: LeakPattern; showLabel?: boolean }) {
  const state = patternHealthOf(pattern);
  if (!state) return null;
  const { health, label, tone, sentence } = state;
  // A missing, unreadable or zero window falls back to 10, 7.9 becomes 7, and a negative one is
  // lifted to 1, so there is at least one bar.
  const days = Math.max(1, Math.floor(Number(health.recentWindow)) || USUAL_WINDOW);
  // No more hits than bars: 12 in a window of 10 count as 10, and a missing figure as 0.
  const hits = Math.min(days, Number(health.recentSessionHits) || 0);
  const { lit, unlit, text } = PATTERN_HEALTH_TONES[tone];
  return (
    <Tooltip text={sentence(health)}>
      <span className="inline-flex items-center gap-2">
        <span className="flex h-3.25 items-end gap-0.5" aria-hidden>
          {Array.from({ length: days }, (_, day) => (
            <motion.span
              // biome-ignore lint/suspicious/noArrayIndexKey: the bars never change places
              key={day}
              initial={{ height: 4, opacity: 0 }}
              animate={{ height: day < hits ? 13 : 5, opacity: 1 }}
              transition={{ duration: 0.4, delay: day * 0.02 }}
              className={classes('w-0.75 rounded-full', day < hits ? lit : unlit)}
            />
          ))}
        </span>
        {showLabel && <span className={`type-caption ${text}`}>{label}</span>}
      </span>
    </Tooltip>
  );
}
