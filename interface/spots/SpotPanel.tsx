/*
 * A titled card around whatever children it is given, with the title and the optional note pushed
 * to opposite ends of one heading row.
 */
import type { ReactNode } from 'react';

type SpotPanelProps = {
  title: string;
  /** Stands at the right end of the title. */
  note?: ReactNode;
  children: ReactNode;
};

export const SpotPanel = ({ title, note, children }: SpotPanelProps) => (
  <section className="min-w-0 rounded-card border border-line bg-card px-5 py-4">
    <h2 className="type-caption mb-2 flex items-center justify-between text-text-2">
      {title}
      {note}
    </h2>
    {children}
  </section>
);
