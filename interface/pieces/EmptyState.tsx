import type { ReactNode } from 'react';
import { classes } from '../look';

type EmptyStateProps = {
  /** An icon or an illustration. */
  picture?: ReactNode;
  title: string;
  text?: string;
  /** The one step towards what will stand here. */
  action?: ReactNode;
  className?: string;
};

/** Stands where nothing is yet, and says what will be there. */
export function EmptyState({ picture, title, text, action, className }: EmptyStateProps) {
  return (
    <div className={classes('mx-auto flex max-w-sm flex-col items-center px-4 py-8 text-center', className)}>
      {picture && <div className="mb-4 text-text-3">{picture}</div>}
      <p className="font-semibold">{title}</p>
      {text && <p className="type-small mt-1 text-text-2">{text}</p>}
      {action && <div className="mt-4">{action}</div>}
    </div>
  );
}
