import type { ReactNode } from 'react';
import { classes } from '../../look';

type PanelHeadingProps = {
  title: string;
  eyebrow: string;
  /** Controls at the right end of the first line. */
  beside?: ReactNode;
  /** The second line: what the colours mean. */
  children?: ReactNode;
};

/** Above every chart. Low, since the chart has what it leaves. */
export const PanelHeading = ({ title, eyebrow, beside, children }: PanelHeadingProps) => (
  <header className="@container pb-2 low:pb-1.5">
    <div className="flex h-8 items-center gap-2">
      <h3 className="shrink-0 font-semibold text-[15px]">{title}</h3>
      <p
        className={classes(
          'min-w-0 shrink-[999] truncate text-[13px] text-text-2',
          Boolean(beside) && '@max-[430px]:sr-only',
        )}
        title={eyebrow}
      >
        {eyebrow}
      </p>
      {beside && <div className="ml-auto flex min-w-0 items-center">{beside}</div>}
    </div>
    {children && <div className="flex min-h-6 items-start gap-x-2.5 pt-0.5 leading-4">{children}</div>}
  </header>
);
