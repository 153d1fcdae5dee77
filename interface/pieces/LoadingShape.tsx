import { classes } from '../look';

/**
 * The shape of what is still loading: give it the size that the content will have, so that nothing jumps. What loads quickly
 * never shows it.
 */
export const LoadingShape = ({ className }: { className?: string }) => (
  <div className={classes('animate-loading rounded-lg bg-white/6', className)} aria-hidden />
);
