/*
 * Shows the drill filters in a layout that depends on the window. Values and options come from the
 * parent, and changes go back to it by key. The only state here is whether the player unfolded the
 * filters, which matters in a low window alone. The summary, the reset button and both layouts
 * read the same `values`, so they agree after each change.
 */
import { RotateCcw } from 'lucide-react';
import { useState } from 'react';
import { classes, useIsLow } from '../../look';
import { useMediaQuery } from '../../look/useMediaQuery';
import { Button } from '../../pieces';
import { Filter } from '../../pieces/Filter';
import { OpenMark } from '../../pieces/OpenMark';
import { SegmentedControl } from '../../pieces/SegmentedControl';
import { DRILL_FILTER_LABELS, type FilterKey, type FilterOption } from './drillFilters';
import { Section } from './Section';

type DrillFiltersSectionProps = {
  values: Record<FilterKey, string>;
  options: Record<FilterKey, FilterOption[]>;
  onChange: (key: FilterKey, value: string) => void;
  onReset: () => void;
};

const KEYS = Object.keys(DRILL_FILTER_LABELS) as FilterKey[];
/**
 * The order of the labels decides the places: the first four filters fill the left column, and the
 * rest go to the right.
 */
const COLUMNS = [KEYS.slice(0, 4), KEYS.slice(4)];

/** What the dealt spots have in common. In a low window it is one line that opens, so that the concepts come first. */
export function DrillFiltersSection({ values, options, onChange, onReset }: DrillFiltersSectionProps) {
  const isLow = useIsLow();
  const isNarrow = useMediaQuery('(max-width: 1279px)');
  const [isOpened, setOpened] = useState(false);
  // A window that isn't low shows the filters whatever the player pressed. His choice is kept, and
  // counts again once the window is low.
  const isOpen = isOpened || !isLow;
  // 'all' stands for no restriction. When each filter has it, this is empty, the reset button is
  // disabled and the summary reads "Any spot".
  const set = KEYS.filter(key => values[key] !== 'all');
  // A value that isn't among its options gives undefined, which `join` writes as an empty text.
  const labelOf = (key: FilterKey) => options[key].find(({ value }) => value === values[key])?.label;
  const reset = (
    <Button look="quiet" icon={RotateCcw} disabled={set.length === 0} onClick={onReset} className="-mr-2 h-8! px-2!">
      Reset
    </Button>
  );
  const summary = isLow && (
    <button
      type="button"
      aria-expanded={isOpen}
      onClick={() => setOpened(!isOpened)}
      className="type-small flex h-8 min-w-0 flex-1 items-center gap-2 rounded-lg text-left text-text-2 hover:text-text"
    >
      <span className="truncate">{set.map(labelOf).join(' · ') || 'Any spot'}</span>
      <OpenMark isOpen={isOpen} />
    </button>
  );
  // Ties the key to `onChange`, so that both kinds of control can report a bare value.
  const propsOf = (key: FilterKey) => ({
    label: DRILL_FILTER_LABELS[key],
    value: values[key],
    options: options[key],
    onChange: (value: string) => onChange(key, value),
  });
  // Three outcomes: low and folded shows the summary line alone, low and unfolded or at most
  // 1279px wide shows the compact grid, and a larger window shows the two columns. The two
  // conditions never hold together.
  return (
    <Section number={1} title="Filters" beside={summary} action={reset}>
      {isOpen && (isLow || isNarrow) && (
        <div className="grid grid-cols-[repeat(auto-fill,minmax(150px,1fr))] gap-2">
          {KEYS.map(key => (
            <Filter key={key} {...propsOf(key)} isFolded />
          ))}
        </div>
      )}
      {!isLow && !isNarrow && (
        <div className="grid grid-cols-2 gap-x-12 rounded-card border border-line bg-card px-5 py-3">
          {COLUMNS.map(keys => (
            <div key={keys[0]}>
              {keys.map((key, place) => (
                <div
                  key={key}
                  className={classes('flex min-h-12 items-center gap-4', place > 0 && 'border-line border-t')}
                >
                  <span className="type-small w-20 shrink-0 text-text-2">{DRILL_FILTER_LABELS[key]}</span>
                  <SegmentedControl {...propsOf(key)} />
                </div>
              ))}
            </div>
          ))}
        </div>
      )}
    </Section>
  );
}
