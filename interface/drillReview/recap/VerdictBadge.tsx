/*
 * Draws a short word on a coloured ground, where the tone decides both the colours and whether the
 * badge may shrink.
 */
import type { ReactNode } from 'react';
import type { VerdictTone } from '../../drillPlay/grading/handScore';
import { classes } from '../../look';

const QUIET = 'bg-white/8 text-text-2';
/**
 * The Record names each tone, so a new VerdictTone doesn't compile until it has its colours here.
 */
const HAND_SCORE_VERDICT_TONES: Record<VerdictTone | 'neutral', string> = {
  great: 'bg-good text-ground',
  solid: 'bg-text text-ground',
  leak: 'bg-accent text-on-accent',
  marginal: QUIET,
  neutral: QUIET,
};

/** What a hand was worth, or what it drilled, in a word. */
export const VerdictBadge = ({
  tone = 'neutral',
  children,
}: {
  /**
   * Without a tone the badge gives way and is cut off when the row is tight, while a verdict keeps
   * its width, even a marginal one with the same colours.
   */
  tone?: keyof typeof HAND_SCORE_VERDICT_TONES;
  children: ReactNode;
}) => (
  <span
    className={classes(
      'type-badge inline-block truncate rounded-[5px] px-1.5 text-[12px] leading-[18px] tracking-[0.03em]',
      tone === 'neutral' ? 'min-w-0' : 'shrink-0',
      HAND_SCORE_VERDICT_TONES[tone],
    )}
  >
    {children}
  </span>
);
