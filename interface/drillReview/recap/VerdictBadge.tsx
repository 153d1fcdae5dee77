import type { ReactNode } from 'react';
import { classes } from '../../look';

/** What a hand was worth, or what it drilled, in a word. */
export const VerdictBadge = ({ color, children }: { color?: string; children: ReactNode }) => (
  <span
    className={classes(
      'type-badge inline-block truncate rounded-[5px] px-1.5 text-[12px] leading-[18px] tracking-[0.03em]',
      color ? 'shrink-0 text-ground' : 'min-w-0 bg-white/8 text-text-2',
    )}
    style={{ background: color }}
  >
    {children}
  </span>
);
