/*
 * Small pieces that rows and headers of patterns are put together from: pills, tags, a column
 * heading and the count of reviewed hands. They keep no state, and only the count works something
 * out from a pattern.
 */
import { CircleCheck } from 'lucide-react';
import type { ReactNode } from 'react';
import { classes } from '../look';
import { ToneBadge } from '../pieces/ToneBadge';
import { type LeakPattern, patternReviewProgress } from './leakPattern';

/**
 * The keys are also the tones PatternPill accepts, so removing one breaks its callers at compile
 * time. street and hot look alike but can be changed apart.
 */
const PILL_TONES = {
  street: 'bg-white/90 text-ground font-bold',
  hot: 'bg-white/90 text-ground font-bold',
  neutral: 'bg-white/8 text-text-2',
};

/** The street or the kind of pot of a pattern. */
export const PatternPill = ({ tone = 'neutral', text }: { tone?: keyof typeof PILL_TONES; text: string }) => (
  <span
    className={classes(
      'type-badge inline-block shrink-0 rounded px-1.5 py-0.5 text-[12px] leading-4',
      PILL_TONES[tone],
    )}
  >
    {text}
  </span>
);

/** Draws nothing before the first hand was looked at. */
export function PatternReviewedCount({ pattern }: { pattern: LeakPattern }) {
  // Both figures must be above 0: 3 of 8 reads "3/8 reviewed", while 0 of 8 or a total of 0 draws
  // nothing.
  const { reviewed, total } = patternReviewProgress(pattern);
  if (reviewed <= 0 || total <= 0) return null;
  return (
    <span className="type-small inline-flex items-center gap-1 text-text-2 tabular-nums">
      <CircleCheck size={14} strokeWidth={1.75} className="text-good" aria-hidden />
      {reviewed}/{total} reviewed
    </span>
  );
}

export const BetaTag = () => (
  <span className="rounded bg-white/6 px-1.5 py-0.5 font-semibold text-[11px] text-text-2 leading-4">Beta</span>
);

export const PracticeTag = () => <ToneBadge size="sm">Practice</ToneBadge>;

export const PatternColumnHeading = ({ isRight = false, children }: { isRight?: boolean; children: ReactNode }) => (
  <span className={classes('type-caption block text-text-2', isRight && 'text-right')}>{children}</span>
);
