import type { CSSProperties } from 'react';
import { classes } from '../../look';

/** What a view begins with rises into its place a little after what stands above it. Half orders come in between. */
export const staggerEntrance = (order: number, className?: string): { className: string; style: CSSProperties } => ({
  className: classes('animate-[arrive-from-below_0.35s_var(--ease-calm)_backwards] motion-reduce:delay-0!', className),
  style: { animationDelay: `${order * 60}ms` },
});
