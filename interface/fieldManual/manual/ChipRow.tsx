/*
 * Draws a row of filter buttons of which one at a time can be reached by Tab, while moveByArrows
 * handles the keys within the row. The component keeps no choice of its own and reports each
 * press, even on the chosen chip.
 */
import type { ReactNode } from 'react';
import { classes } from '../../look/classes';
import { moveByArrows } from '../../pieces/chooseByArrows';

type ChipRowProps = {
  title: string;
  /**
   * Must hold at least one entry, and the values must be distinct, since they serve as keys and
   * identify the chosen chip.
   */
  options: readonly { value: string; label: string; mark?: ReactNode }[];
  chosen: string | null;
  onChoose: (value: string) => void;
};

/** Filters side by side. The row is one stop for Tab, arrows lead through it, and the chosen one can be pressed again. */
export function ChipRow({ title, options, chosen, onChoose }: ChipRowProps) {
  // The chip that Tab enters. When chosen is null or not among the options, the first one takes
  // over; otherwise all chips would have a tabIndex of -1 and the row could not be reached by
  // keyboard.
  const entered = options.some(({ value }) => value === chosen) ? chosen : options[0]!.value;
  return (
    <div role="toolbar" aria-label={title} onKeyDown={moveByArrows} className="flex flex-wrap gap-1">
      {options.map(({ value, label, mark }) => {
        const isChosen = value === chosen;
        return (
          <button
            key={value}
            type="button"
            aria-pressed={isChosen}
            tabIndex={value === entered ? 0 : -1}
            onClick={() => onChoose(value)}
            className={classes(
              'inline-flex h-8 items-center gap-2 whitespace-nowrap rounded-lg px-2.5 font-mono text-[12px] transition',
              isChosen ? 'bg-white/10 font-semibold text-text' : 'text-text-2 hover:bg-white/6 hover:text-text',
            )}
          >
            {mark}
            {label}
          </button>
        );
      })}
    </div>
  );
}
