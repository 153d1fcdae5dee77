/*
 * Provides the paper look of a case file: framed panels, titled sections and a decorated
 * background. A section puts its title into the shared heading and stacks its children below. The
 * backdrop is positioned absolutely, so it needs a positioned ancestor to fill, and it lets
 * pointer events through to what lies around it.
 */
import type { ReactNode } from 'react';
import { classes } from '../../look/classes';

/** A framed part of the file, with a short caption. */
export const DossierPanel = ({
  kicker,
  children,
  className,
}: {
  /**
   * Without a caption its paragraph is left out, margin included.
   */
  kicker?: string;
  children: ReactNode;
  /**
   * Added to the classes of the outer frame.
   */
  className?: string;
}) => (
  <div className={classes('rounded-md border border-ink/15 bg-[rgb(255_248_236/45%)] px-4 py-3', className)}>
    {kicker && <p className="mb-2 font-mono text-[11px] text-ink-2 uppercase leading-4 tracking-[0.08em]">{kicker}</p>}
    {children}
  </div>
);

/** A part with its title. */
export const DossierSection = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="mt-6">
    <DossierSectionHeading>{title}</DossierSectionHeading>
    <div className="flex flex-col gap-2">{children}</div>
  </section>
);

/**
 * The short line before the title is decoration, hence hidden from screen readers.
 */
export const DossierSectionHeading = ({ children }: { children: ReactNode }) => (
  <h3 className="mb-2.5 flex items-center gap-3 font-bold text-[16px]">
    <span className="h-0.5 w-5 bg-ink" aria-hidden />
    {children}
  </h3>
);

/** Warm paper with a faint pattern, and a stamp in its corner. */
export const CaseFileBackdrop = ({ stamp = 'Confidential' }: { stamp?: string }) => (
  <div className="pointer-events-none absolute inset-0 overflow-hidden" aria-hidden>
    <div className="absolute inset-0 bg-[radial-gradient(rgb(44_30_16/7%)_1px,transparent_1px)] [background-size:14px_14px]" />
    <div className="-right-24 absolute top-40 size-80 rounded-full border border-ink/8" />
    <div className="-left-28 absolute top-[720px] size-96 rounded-full border border-ink/8" />
    <p className="absolute top-7 right-7 rotate-[8deg] border-4 border-stamp/55 border-double px-3 py-1 font-black text-[15px] text-stamp/60 uppercase tracking-[0.2em]">
      {stamp}
    </p>
  </div>
);
