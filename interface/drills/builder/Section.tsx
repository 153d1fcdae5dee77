/*
 * Frames one numbered step with a heading row above its content. The title also names the region
 * for screen readers.
 */
import type { ReactNode } from 'react';

type SectionProps = {
  /**
   * Written after a fixed 0, so 2 reads 02. Meant for a single digit.
   */
  number: number;
  title: string;
  /** Follows the title. */
  beside?: ReactNode;
  action?: ReactNode;
  children: ReactNode;
};

/** A step of putting a drill together. */
export const Section = ({ number, title, beside, action, children }: SectionProps) => (
  <section aria-label={title}>
    <header className="mb-3 flex h-8 items-center gap-3 low:mb-1.5">
      <span className="type-small font-mono text-accent" aria-hidden>
        0{number}
      </span>
      <h2 className="font-semibold text-[17px]">{title}</h2>
      {beside}
      <span className="ml-auto">{action}</span>
    </header>
    {children}
  </section>
);
