/*
 * Joins a button to a panel with a heading, for the pickers of the input bar. `useOpenPanel` ties
 * the two together: its ref and props go on the button, and the same object goes to `OpenPanel`.
 * The content comes as functions that receive `close`, so a picker can shut the panel after a
 * choice without holding that state itself.
 */
import type { LucideIcon } from 'lucide-react';
import { motion } from 'motion/react';
import type { ReactNode } from 'react';
import { appear, classes } from '../../look';
import { OpenPanel, useOpenPanel } from '../../pieces/OpenPanel';
import { Tooltip } from '../../pieces/Tooltip';

type OptionPanelProps = {
  icon: LucideIcon;
  /** What is chosen. */
  label: string;
  /**
   * Greys the text, as when nothing is chosen yet.
   */
  isDimmed?: boolean;
  tooltip?: string;
  /**
   * Heads the panel and also starts the spoken name of the button, as in "Your Stake: NL50".
   */
  title: string;
  /** Stands beside the title. */
  action?: (close: () => void) => ReactNode;
  /**
   * Called on each render of `OptionPanel`, even while the panel is closed, so it must only build
   * elements and have no side effects.
   */
  children: (close: () => void) => ReactNode;
};

/** A small button in the input bar that opens a choice above itself. */
export function OptionPanel({ icon: Icon, label, isDimmed, tooltip, title, action, children }: OptionPanelProps) {
  const panel = useOpenPanel({ placement: 'top-start', gapPx: 12 });

  // Built once for use with or without a tooltip. The panel's props are spread last and win over
  // those above, so a handler set here could be replaced.
  const button = (
    <button
      ref={panel.refs.setReference}
      type="button"
      aria-label={`${title}: ${label}`}
      className={classes(OPTION_BUTTON, isDimmed && 'text-text-2')}
      {...panel.getReferenceProps()}
    >
      <Icon size={16} strokeWidth={1.75} aria-hidden />
      <span className="max-sm:sr-only">{label}</span>
    </button>
  );
  return (
    <>
      {tooltip ? <Tooltip text={tooltip}>{button}</Tooltip> : button}
      <OpenPanel panel={panel} label={title}>
        <motion.div
          {...appear}
          className="max-h-(--room) w-[280px] overflow-y-auto rounded-xl border border-line-strong bg-raised p-3 shadow-raised"
        >
          <header className="mb-2 flex h-6 items-center justify-between px-1">
            <h3 className="type-caption text-text-2">{title}</h3>
            {action?.(panel.close)}
          </header>
          {children(panel.close)}
        </motion.div>
      </OpenPanel>
    </>
  );
}

/** The look of all that stands in the input bar. */
export const OPTION_BUTTON = classes(
  'type-small inline-flex h-8 shrink-0 items-center gap-1.5 rounded-control px-2 font-medium transition',
  'hover:bg-card-hover hover:text-text disabled:pointer-events-none disabled:opacity-40',
);
