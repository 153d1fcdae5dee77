/*
 * Lets the user choose a date filter, either with one press or through a small form. All time,
 * Today and Yesterday need no day and go to onChoose at once. The other modes only change local
 * state, which opens the form, and nothing reaches the caller until that is submitted.
 */
import { type FormEvent, useState } from 'react';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { Field } from '../../pieces/Field';
import type { DateFilter } from './libraryFilters';

const MODES = [
  { mode: 'all', label: 'All time' },
  { mode: 'today', label: 'Today' },
  { mode: 'yesterday', label: 'Yesterday' },
  { mode: 'exact', label: 'Exact date', field: 'Date' },
  { mode: 'since', label: 'Since date', field: 'Since' },
  { mode: 'between', label: 'Between dates', field: 'From' },
] as const;

type DateChoiceProps = { date: DateFilter; onChoose: (date: DateFilter) => void };

/** Days are applied with a button, so that no half-typed date reads hands. */
export function DateChoice({ date, onChoose }: DateChoiceProps) {
  const [mode, setMode] = useState<DateFilter['mode']>(date.mode);
  // The modes without days have no such key, so the field starts empty for them. The date given is
  // read only at mounting, and a later one doesn't change the fields.
  const [from, setFrom] = useState('from' in date ? date.from : '');
  const [to, setTo] = useState('to' in date ? date.to : '');
  // Modes without a field yield an empty list: "between" gives "From", while "today" gives
  // undefined, which hides the form.
  const fieldLabel = MODES.flatMap(each => (each.mode === mode && 'field' in each ? each.field : []))[0];

  function apply(event: FormEvent) {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    if (mode === 'between') {
      // Days written as year, month and day sort as text in calendar order. If 2026-03-08 and
      // 2026-03-01 are entered the wrong way round, the range still runs from the 1st to the 8th.
      const [first, last] = [from, to].sort() as [string, string];
      onChoose({ mode, from: first, to: last });
    } else if (mode === 'exact' || mode === 'since') onChoose({ mode, from });
  }

  return (
    <>
      {MODES.map(each => (
        <button
          key={each.mode}
          type="button"
          aria-pressed={each.mode === mode}
          onClick={() => {
            if (each.mode === 'all' || each.mode === 'today' || each.mode === 'yesterday')
              onChoose({ mode: each.mode });
            else setMode(each.mode);
          }}
          className={classes(
            'type-small flex h-9 w-full items-center rounded-lg px-3 text-left',
            each.mode === mode ? 'bg-white/10' : 'hover:bg-white/8',
          )}
        >
          {each.label}
        </button>
      ))}
      {fieldLabel && (
        <form onSubmit={apply} className="space-y-3 border-line border-t p-3 [color-scheme:dark]">
          <Field label={fieldLabel} type="date" value={from} onChange={event => setFrom(event.target.value)} />
          {mode === 'between' && (
            <Field label="To" type="date" value={to} onChange={event => setTo(event.target.value)} />
          )}
          <Button type="submit" look="main" className="w-full" disabled={!from || (mode === 'between' && !to)}>
            Apply
          </Button>
        </form>
      )}
    </>
  );
}
