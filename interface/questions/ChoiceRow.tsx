/*
 * Draws a wide button with an icon, a label, a hint and an arrow, for picking one answer among
 * several. Other button props, such as `onClick` or `disabled`, go straight to the button element.
 */
import { ArrowRight, type LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';

type ChoiceRowProps = ComponentProps<'button'> & { icon: LucideIcon; label: string; hint: string };

/** One of the answers that a dialog offers. More about it stands below the hint. */
export function ChoiceRow({ icon: Icon, label, hint, children, ...rest }: ChoiceRowProps) {
  // The spread stands after the row's own props, so a `className` from the caller replaces the
  // whole look instead of adding to it. `children` is taken out beforehand and lands in the text
  // column.
  return (
    <button
      type="button"
      className="group flex w-full items-center gap-4 rounded-xl border border-line bg-card p-4 text-left transition hover:border-line-strong hover:bg-card-hover"
      {...rest}
    >
      <span className="grid size-10 shrink-0 place-items-center rounded-control bg-white/5 text-text-2 transition group-hover:text-accent">
        <Icon size={20} strokeWidth={1.75} aria-hidden />
      </span>
      <span className="type-small min-w-0 flex-1">
        <span className="block font-semibold text-[15px]">{label}</span>
        <span className="block text-text-2">{hint}</span>
        {children}
      </span>
      <ArrowRight
        size={16}
        strokeWidth={1.75}
        className="shrink-0 text-text-3 transition group-hover:translate-x-0.5 group-hover:text-text"
        aria-hidden
      />
    </button>
  );
}
