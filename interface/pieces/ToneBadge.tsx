/*
 * Draws its children as a small coloured badge, and wraps that in a `Tooltip` when one is given.
 * The keys of the two class tables are also the allowed values of `tone` and `size`.
 */
import type { ReactNode } from 'react';
import { classes } from '../look';
import { Tooltip } from './Tooltip';

const TONES = {
  neutral: 'bg-white/8 text-text-2',
  plain: 'text-text-2 ring-1 ring-line-strong ring-inset',
  /** All-ins, mistakes, the biggest swing. */
  max: 'bg-text text-ground',
  /** The hero takes the initiative, or wins. */
  hero: 'bg-good/14 text-good',
  warning: 'bg-caution/14 text-caution',
};
const SIZES = { sm: 'h-[18px] px-1.5 text-[12px]', md: 'h-[22px] px-2 text-[14px]' };

type ToneBadgeProps = {
  tone?: keyof typeof TONES;
  size?: keyof typeof SIZES;
  className?: string;
  /**
   * The browser's own hint, set on the badge even when there is a `tooltip`.
   */
  title?: string;
  tooltip?: { title: string; body?: string };
  children: ReactNode;
};

/** A word that characterises a hand, a decision or a result. */
export function ToneBadge({ tone = 'neutral', size = 'md', className, title, tooltip, children }: ToneBadgeProps) {
  // A tone or size that the tables don't know gives `undefined`, and falls back to `neutral` or
  // `md`.
  const badge = (
    <span
      title={title}
      className={classes(
        'type-badge inline-flex shrink-0 items-center rounded-[5px] tracking-[0.03em]',
        TONES[tone] ?? TONES.neutral,
        SIZES[size] ?? SIZES.md,
        tooltip && 'cursor-help',
        className,
      )}
    >
      {children}
    </span>
  );
  // Opens without the 300 ms that `Tooltip` waits by default.
  if (!tooltip) return badge;
  return (
    <Tooltip title={tooltip.title} text={tooltip.body} openAfterMs={0}>
      {badge}
    </Tooltip>
  );
}
