import type { ReactNode } from 'react';
import { classes } from '../look';

type LoadingShapeProps = {
  className?: string;
  /** What comes, with any figures: the shape takes its size from it, so that the two can't get out of step. */
  children?: ReactNode;
};

/**
 * The shape of what is still loading: give it the size that the content will have, so that nothing jumps. What loads quickly
 * never shows it.
 */
export const LoadingShape = ({ className, children }: LoadingShapeProps) => (
  <div className={classes('animate-loading rounded-lg bg-white/6', className)} aria-hidden>
    {children && <div className="invisible">{children}</div>}
  </div>
);
