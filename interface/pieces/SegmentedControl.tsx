/*
 * Shows options as a row of buttons that act as a radio group. The caller owns the value: a press
 * reports the option through `onChange`, and the mark moves once the new `value` comes back. Key
 * presses anywhere in the group go to `chooseByArrows`.
 */
import type { LucideIcon } from 'lucide-react';
import { classes } from '../look';
import { chooseByArrows } from './chooseByArrows';

type SegmentedControlProps<Value extends string> = {
  label: string;
  /** Where the options don't tell what is chosen. */
  isLabelShown?: boolean;
  /**
   * Has to match one of the options: only the chosen button has tabIndex 0, so without a match Tab
   * passes the whole group by.
   */
  value: Value;
  /**
   * Also called when the chosen option is pressed again.
   */
  onChange: (value: Value) => void;
  /**
   * The values serve as React keys and must differ. An option with an icon but no hint shows its
   * label as the title.
   */
  options: readonly { value: Value; label: string; icon?: LucideIcon; hint?: string }[];
  className?: string;
};

/** A choice among a few short words that changes what is shown beside it. */
export function SegmentedControl<Value extends string>({
  label,
  isLabelShown,
  value,
  onChange,
  options,
  className,
}: SegmentedControlProps<Value>) {
  return (
    <div
      role="radiogroup"
      aria-label={label}
      onKeyDown={chooseByArrows}
      className={classes('inline-flex rounded-control border border-line bg-card p-px', className)}
    >
      {isLabelShown && (
        <span className="type-small mr-1 ml-3 self-center text-text-2" aria-hidden>
          {label}
        </span>
      )}
      {options.map(option => {
        const isChosen = option.value === value;
        return (
          // biome-ignore lint/a11y/useSemanticElements: buttons, so that a press on the chosen one is heard too
          <button
            key={option.value}
            type="button"
            role="radio"
            aria-checked={isChosen}
            tabIndex={isChosen ? 0 : -1}
            title={option.hint ?? (option.icon && option.label)}
            onClick={() => onChange(option.value)}
            className={classes(
              'inline-flex h-8 items-center gap-1.5 rounded-lg px-3 font-mono text-[11px] uppercase tracking-wide transition',
              isChosen ? 'bg-white/10 text-text shadow-sm' : 'text-text-2 hover:text-text',
            )}
          >
            {option.icon && <option.icon size={12} strokeWidth={1.75} aria-hidden />}
            <span>{option.label}</span>
          </button>
        );
      })}
    </div>
  );
}
