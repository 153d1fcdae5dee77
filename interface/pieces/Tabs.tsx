/*
 * Draws a row of tab buttons for a value that the caller holds. A click hands the tab's value to
 * `onChange`, and the mark moves only once the caller passes that value back as `value`. Arrow
 * keys go through `chooseByArrows`, which focuses the next enabled button and clicks it, so keys
 * and pointer end in the same `onClick`.
 */
import { motion } from 'motion/react';
import { useId } from 'react';
import { giveKeysToScreen } from '../kit';
import { appear, classes } from '../look';
import { chooseByArrows } from './chooseByArrows';

type TabsProps<Value extends string> = {
  /** What the tabs divide, for screen readers. */
  label: string;
  value: Value;
  /**
   * Also hears a click on the tab that is already chosen, since the button doesn't compare first.
   */
  onChange: (value: Value) => void;
  /** With a `disabledHint` it can't be chosen, for this reason. */
  tabs: readonly { value: Value; label: string; count?: number; disabledHint?: string }[];
  /** Many tabs with long counts stand close together, so that all of them are seen. */
  isDense?: boolean;
  className?: string;
};

/** Divides a screen. The caller shows what belongs to `value`. */
export function Tabs<Value extends string>({ label, value, onChange, tabs, isDense, className }: TabsProps<Value>) {
  // Names the underline of this one row: motion slides it from the old tab to the new one, and two
  // rows on a screen don't fight over one mark.
  const id = useId();
  return (
    <div className={classes('border-line border-b', className)}>
      <div
        role="tablist"
        aria-label={label}
        onKeyDown={chooseByArrows}
        onMouseDown={giveKeysToScreen}
        className={classes('flex overflow-x-auto [scrollbar-width:none]', isDense ? '-mx-1.5' : '-mx-2 gap-2')}
      >
        {tabs.map(tab => {
          // If `value` matches no tab, no underline is drawn and each button gets `tabIndex` -1,
          // so Tab reaches none of them.
          const isChosen = tab.value === value;
          return (
            <button
              key={tab.value}
              type="button"
              role="tab"
              aria-selected={isChosen}
              disabled={tab.disabledHint !== undefined}
              title={tab.disabledHint}
              tabIndex={isChosen ? 0 : -1}
              onClick={() => onChange(tab.value)}
              className={classes(
                'type-small -outline-offset-2 relative h-10 shrink-0 rounded-lg font-medium transition',
                isDense ? 'px-1.5' : 'px-2',
                isChosen ? 'text-text' : 'text-text-2 enabled:hover:text-text disabled:opacity-60',
              )}
            >
              {tab.label}
              {tab.count !== undefined && <span className="ml-1.5 text-text-2">{tab.count.toLocaleString()}</span>}
              {isChosen && (
                <motion.span
                  layoutId={id}
                  transition={appear.transition}
                  className={classes(
                    'absolute bottom-0 h-0.5 rounded-full bg-accent',
                    isDense ? 'inset-x-1.5' : 'inset-x-2',
                  )}
                />
              )}
            </button>
          );
        })}
      </div>
    </div>
  );
}
