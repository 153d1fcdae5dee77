/*
 * Shows a row of tabs of which the parent holds the chosen one: a click reports the lens's value,
 * and the look changes once `value` does.
 */
import { classes } from '../look';
import { chooseByArrows } from '../pieces/chooseByArrows';

type LensTabsProps<Value extends string> = {
  label: string;
  value: Value;
  onChange: (value: Value) => void;
  lenses: readonly { value: Value; label: string }[];
};

/** The lines that a section can follow. They wrap where a column is narrow. */
export const LensTabs = <Value extends string>({ label, value, onChange, lenses }: LensTabsProps<Value>) => (
  <div role="tablist" aria-label={label} onKeyDown={chooseByArrows} className="-mx-1 flex flex-wrap gap-1">
    {lenses.map(lens => {
      // Just the chosen tab can be reached with the Tab key, and the arrow keys are left to
      // `chooseByArrows`. So `value` has to be among the lenses, or Tab would skip the whole row.
      const isChosen = lens.value === value;
      return (
        <button
          key={lens.value}
          type="button"
          role="tab"
          aria-selected={isChosen}
          tabIndex={isChosen ? 0 : -1}
          onClick={() => onChange(lens.value)}
          className={classes(
            'type-small min-h-8 rounded-full px-3 transition',
            isChosen ? 'bg-white/10 text-text' : 'text-text-2 hover:text-text',
          )}
        >
          {lens.label}
        </button>
      );
    })}
  </div>
);
