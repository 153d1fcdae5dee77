/*
 * Draws the search field and the filter controls of the hand library. Each control shows its value
 * from the store's filters and hands a change to changeFilters, which merges it with the others
 * and reads the hands again. No choice is kept here, so clearing is just another change that sets
 * every field back. The switches and most of the lists are built from the tables in filterOptions.
 */
import { Calendar, Search, Tag, X } from 'lucide-react';
import type { RefObject } from 'react';
import { allHandTags } from '../../handTags/handTags';
import { enterMainList } from '../../kit/mainList';
import { Button } from '../../pieces/Button';
import { Field } from '../../pieces/Field';
import { Filter } from '../../pieces/Filter';
import { IconButton } from '../../pieces/IconButton';
import { SegmentedControl } from '../../pieces/SegmentedControl';
import { changeFilters, useLibrary } from '../library';
import { DateChoice } from './DateChoice';
import { LIST_FILTERS, RESULTS, SWITCH_FILTERS, YES_NO } from './filterOptions';
import { LibraryFilterDropdown } from './LibraryFilterDropdown';
import { dateLabel, hasFilters, NO_FILTERS } from './libraryFilters';
import { TickRows, ToggleGrid } from './OptionChoice';

/** Which hands the library shows. */
export function FilterBar({ search }: { search: RefObject<HTMLInputElement | null> }) {
  // Each typed character changes these filters and starts a new read. The library drops answers
  // that a later read has overtaken, so the typing needs no delay here.
  const filters = useLibrary(library => library.filters);
  return (
    <search className="mb-4 low:mb-2 flex flex-wrap items-center gap-2 low:gap-1.5">
      <div className="relative min-w-0 flex-1 basis-56">
        <Field
          ref={search}
          label="Search hands"
          isLabelHidden
          icon={Search}
          placeholder="AK, QQ, JTs..."
          value={filters.search}
          onChange={event => changeFilters({ search: event.target.value })}
          onKeyDown={event => {
            // Arrow down leads from the text into the list of hands. Other keys keep their usual
            // meaning in the field.
            if (event.key !== 'ArrowDown') return;
            event.preventDefault();
            enterMainList();
          }}
        />
        {filters.search && (
          <IconButton
            icon={X}
            label="Clear search"
            onClick={() => {
              // This button disappears together with the text, so the focus is put back into the
              // field and doesn't get lost.
              changeFilters({ search: '' });
              search.current?.focus();
            }}
            className="absolute top-0.5 right-0.5"
          />
        )}
      </div>
      <SegmentedControl
        label="Result"
        value={filters.result}
        onChange={result => changeFilters({ result })}
        options={RESULTS}
      />
      {SWITCH_FILTERS.map(({ name, label }) => (
        <Filter
          key={name}
          label={label}
          value={filters[name]}
          onChange={choice => changeFilters({ [name]: choice })}
          options={YES_NO}
          isFolded
        />
      ))}
      <LibraryFilterDropdown
        icon={Calendar}
        label={dateLabel(filters.date)}
        activeCount={filters.date.mode === 'all' ? 0 : 1}
      >
        {close => (
          <DateChoice
            date={filters.date}
            onChoose={date => {
              // The day is complete once it arrives here, so the panel can close. The lists below
              // stay open, because several values may be ticked in a row.
              changeFilters({ date });
              close();
            }}
          />
        )}
      </LibraryFilterDropdown>
      {LIST_FILTERS.map(({ name, label, options }) => {
        // The same props fit both ways of showing a list, so the branch below decides only about
        // the look.
        const choice = {
          options,
          chosen: filters[name],
          // The whole new list replaces the old one under its name. The computed key is checked
          // only loosely by TypeScript, so it is the type of LIST_FILTERS that ensures that the
          // name belongs to a list of strings.
          onChange: (chosen: string[]) => changeFilters({ [name]: chosen }),
        };
        // Short labels go into a grid: the 8 positions fill two rows of 4, and the 13 ranks take
        // three rows of 5, 5 and 3.
        return (
          <LibraryFilterDropdown key={name} label={label} activeCount={filters[name].length}>
            {name === 'positions' || name === 'highCards' ? (
              <ToggleGrid columns={name === 'positions' ? 4 : 5} {...choice} />
            ) : (
              <TickRows {...choice} />
            )}
          </LibraryFilterDropdown>
        );
      })}
      <LibraryFilterDropdown icon={Tag} label="Tags" activeCount={filters.tags.length}>
        <TickRows
          options={allHandTags().map(({ id, icon, label }) => ({ value: id, label: `${icon} ${label}` }))}
          chosen={filters.tags}
          onChange={tags => changeFilters({ tags })}
        />
      </LibraryFilterDropdown>
      <Button look="quiet" disabled={!hasFilters(filters)} onClick={() => changeFilters(NO_FILTERS)}>
        Clear
      </Button>
    </search>
  );
}
