/*
 * Holds the plain building blocks of a read: a padded section, its heading with an optional icon
 * and hint, and a button that unfolds more hand types. None of them keeps state.
 */
import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { classes } from '../look';

type ReadPanelProps = { className?: string; children: ReactNode };

/** A section of a read. */
export const ReadPanel = ({ className, children }: ReadPanelProps) => (
  <section className={classes('rounded-2xl bg-white/2 p-4', className)}>{children}</section>
);

type SectionEyebrowProps = { label: string; icon?: LucideIcon; hint?: string | null };

/** What a section answers, and how its picture is read. */
export const SectionEyebrow = ({ label, icon: Icon, hint }: SectionEyebrowProps) => (
  <header className="mb-3 flex flex-wrap items-center gap-x-2 text-text-2">
    {Icon && <Icon size={16} strokeWidth={1.75} className="shrink-0" aria-hidden />}
    <h3 className="type-caption">{label}</h3>
    {hint && <p className="ml-auto text-[12px] leading-4">{hint}</p>}
  </header>
);

type MoreHandTypesToggleProps = { all: boolean; setAll: (all: boolean) => void; n: number };

/**
 * The parent owns `all` and gets its opposite on a click. It also decides which rows are shown,
 * and `n` is merely the number in the folded label, so both must be kept in step.
 */
export const MoreHandTypesToggle = ({ all, setAll, n }: MoreHandTypesToggleProps) => (
  <button
    type="button"
    aria-expanded={all}
    className="min-h-8 text-[13px] text-text-2 hover:text-text"
    onClick={() => setAll(!all)}
  >
    {all ? 'less ▴' : `+ ${n} more hand types ▾`}
  </button>
);
