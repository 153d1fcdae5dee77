/*
 * Gives the parts of the result panel a common border, heading and spacing.
 */
import type { ReactNode } from 'react';

export const Section = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="border-line border-t pt-4">
    <h3 className="type-caption mb-2 text-text-2">{title}</h3>
    {children}
  </section>
);
