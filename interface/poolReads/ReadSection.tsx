import { ChevronRight } from 'lucide-react';
import type { ReactNode } from 'react';

/** A part of a read with its caption. */
export const ReadSection = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="mt-5 border-(--read-line) border-t pt-3.5">
    <h4 className="type-caption mb-3 text-(--read-soft)">{title}</h4>
    {children}
  </section>
);

/** The same, for what can be folded away. */
export const FoldableSection = ({ title, children }: { title: string; children: ReactNode }) => (
  <details open className="group mt-5 border-(--read-line) border-t pt-2">
    <summary className="type-caption flex h-8 items-center gap-1.5 text-(--read-soft) [&::-webkit-details-marker]:hidden">
      <ChevronRight size={14} strokeWidth={2} className="transition group-open:rotate-90" aria-hidden />
      {title}
    </summary>
    <div className="pt-2">{children}</div>
  </details>
);
