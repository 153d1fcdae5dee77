import type { ReactNode } from 'react';
import { CoachMascot } from '../coach/CoachMascot';

type StepHeadingProps = StepTitleProps & { mascotSize: number; overline?: string; children: ReactNode };

/** The coach, and what he asks. Nobody has met him before. */
export const StepHeading = ({ mascotSize, overline = 'Tovo, your coach', children, ...title }: StepHeadingProps) => (
  <header className="flex flex-col items-center text-center">
    <CoachMascot variant="compact" tone="dark" size={mascotSize} />
    <p className="type-caption mb-1 text-text-2">{overline}</p>
    <StepTitle {...title} />
    <p className="mt-1 text-balance text-text-2">{children}</p>
  </header>
);

type StepTitleProps = {
  title: string;
  /** What of its end stands in the accent colour. */
  accent?: string;
};

export const StepTitle = ({ title, accent = title.split(' ').at(-1)! }: StepTitleProps) => (
  <h1 className="type-heading text-balance">
    {title.slice(0, -accent.length)}
    <em className="text-accent not-italic">{accent}</em>
  </h1>
);
