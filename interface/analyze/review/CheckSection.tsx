/*
 * Sets a small caption heading above whatever content it is given.
 */
import type { ReactNode } from 'react';

export const CheckSection = ({ title, children }: { title: string; children: ReactNode }) => (
  <section>
    <h3 className="type-caption mb-2 text-text-2">{title}</h3>
    {children}
  </section>
);
