import type { ReactNode } from 'react';

type InlineStatProps = { label?: string; tone?: string; title?: string; children: ReactNode };

/** A figure within a line, after its name. `tone` is a class of text colour. */
export const InlineStat = ({ label, tone = 'text-white/80', title, children }: InlineStatProps) => (
  <span className="inline-flex items-baseline gap-1.5 whitespace-nowrap" title={title}>
    {label && (
      <span className="font-badge font-semibold text-[12px] text-white/30 uppercase tracking-wide">{label}</span>
    )}
    <span className={`font-medium text-[13px] ${tone}`}>{children}</span>
  </span>
);
