import type { ReactNode } from 'react';
import { classes } from '../look';

type ReadPanelProps = { className?: string; children: ReactNode };

/** A section of a read. */
export const ReadPanel = ({ className, children }: ReadPanelProps) => (
  <section className={classes('rounded-2xl bg-white/2 p-4', className)}>{children}</section>
);

type MoreHandTypesToggleProps = { all: boolean; setAll: (all: boolean) => void; n: number };

export const MoreHandTypesToggle = ({ all, setAll, n }: MoreHandTypesToggleProps) => (
  <button
    type="button"
    aria-expanded={all}
    className="min-h-8 text-[13px] text-text-2 hover:text-text"
    onClick={() => setAll(!all)}
  >
    {all ? 'less ▴' : `+ ${n} more hand types ▾`}
  </button>
);
