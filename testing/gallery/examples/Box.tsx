import type { ReactNode } from 'react';

type BoxProps = { name: string; className?: string; children: ReactNode };

/** The surface of a card that opens over the page, here always open. */
export const Box = ({ name, className = 'w-[380px]', children }: BoxProps) => (
  <section aria-label={name} className={`rounded-xl border border-line-strong bg-raised-2 p-4 ${className}`}>
    {children}
  </section>
);
