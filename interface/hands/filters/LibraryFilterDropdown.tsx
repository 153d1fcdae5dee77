/*
 * A button that opens a panel with the values of one filter, and that shows by its colour and a
 * number whether the filter is in use. The open state belongs to useOpenPanel, whose result ties
 * the button and the panel together. What is chosen stays with the caller, who passes the count
 * and the content.
 */
import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { classes } from '../../look/classes';
import { OpenMark } from '../../pieces/OpenMark';
import { OpenPanel, useOpenPanel } from '../../pieces/OpenPanel';

type LibraryFilterDropdownProps = {
  icon?: LucideIcon;
  /**
   * May change with the choice, as the date filter's does from "Date" to "Today".
   */
  label: string;
  /** How many values are chosen. */
  activeCount?: number;
  /**
   * The function form is for content that closes the panel itself after a choice. Plain nodes get
   * no such means.
   */
  children: ReactNode | ((close: () => void) => ReactNode);
};

/** A filter whose values stand in a panel below its button. A press elsewhere closes it. */
export function LibraryFilterDropdown({ icon: Icon, label, activeCount = 0, children }: LibraryFilterDropdownProps) {
  const panel = useOpenPanel({ placement: 'bottom-start', gapPx: 4 });

  return (
    <>
      <button
        ref={panel.refs.setReference}
        type="button"
        className={classes(
          'type-small inline-flex h-9 items-center gap-2 rounded-control border px-3 low:px-2.5 transition hover:bg-card-hover',
          activeCount > 0 ? 'border-accent/50 bg-accent/10' : 'border-line-strong',
        )}
        {...panel.getReferenceProps()}
      >
        {Icon && <Icon size={16} strokeWidth={1.75} aria-hidden />}
        {label}
        {activeCount > 0 && (
          <span className="grid h-[18px] min-w-[18px] place-items-center rounded-full bg-accent px-1 font-semibold text-[11px] text-on-accent">
            {activeCount}
          </span>
        )}
        <OpenMark isOpen={panel.isOpen} size={14} />
      </button>
      <OpenPanel panel={panel}>
        <div className="max-h-[min(460px,var(--room))] min-w-[220px] overflow-y-auto rounded-xl border border-line-strong bg-raised p-1 shadow-raised">
          {typeof children === 'function' ? children(panel.close) : children}
        </div>
      </OpenPanel>
    </>
  );
}
