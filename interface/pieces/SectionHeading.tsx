/*
 * Lays out the heading of a section: title, accent word and punctuation in one `h2`, a badge
 * beside it, `meta` at the far end and further content below. Optional parts leave no empty
 * wrapper behind.
 */
import type { ReactNode } from 'react';

type SectionHeadingProps = {
  /** For the section that this heading names. */
  id?: string;
  title: string;
  /** The last word, in the accent colour. */
  accent?: string;
  /**
   * A full stop unless given; an empty string leaves it out.
   */
  punctuation?: string;
  badge?: ReactNode;
  /** Stands at the right end of the row. */
  meta?: ReactNode;
  children?: ReactNode;
  /**
   * Replaces the default bottom margin rather than adding to it.
   */
  className?: string;
};

export function SectionHeading({
  id,
  title,
  accent,
  punctuation = '.',
  badge,
  meta,
  children,
  className = 'mb-5',
}: SectionHeadingProps) {
  return (
    <header className={className}>
      <div className="flex items-baseline justify-between gap-4">
        <div className="flex min-w-0 items-baseline gap-3">
          <h2
            id={id}
            className="whitespace-nowrap font-bold text-[26px] leading-[34px] tracking-[-0.02em] lg:text-[28px]"
          >
            {title}
            {accent && <em className="text-accent not-italic"> {accent}</em>}
            <span className="text-accent">{punctuation}</span>
          </h2>
          {badge}
        </div>
        {meta && <div className="shrink-0">{meta}</div>}
      </div>
      {children && <div className="mt-3">{children}</div>}
    </header>
  );
}
