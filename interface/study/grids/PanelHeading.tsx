import type { ReactNode } from 'react';

type PanelHeadingProps = {
  eyebrow: string;
  title: string;
  beside?: ReactNode;
  right?: ReactNode;
  children?: ReactNode;
};

/** Above every grid. Place grids beside each other at their lower ends: these can have more lines. */
export const PanelHeading = ({ eyebrow, title, beside, right, children }: PanelHeadingProps) => (
  <header className="mb-3">
    <div className="flex h-8 items-center gap-2">
      <p className="type-caption truncate text-text-2">{eyebrow}</p>
      {beside}
    </div>
    <div className="flex min-h-8 flex-wrap items-center justify-between gap-x-4 gap-y-1">
      <h3 className="font-semibold text-[17px] leading-6">{title}</h3>
      {right}
    </div>
    {children}
  </header>
);
