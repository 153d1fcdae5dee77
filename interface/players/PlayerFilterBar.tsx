/*
 * Draws the search field and the pickers for order and least hands above a list of players. It
 * keeps no state: each control shows its value from `filters` and hands `change` an object with
 * just the field that was altered, so the owner has to merge it into the rest. From the search
 * field the keyboard can go on into the list.
 */
import { Search } from 'lucide-react';
import type { KeyboardEvent, ReactNode } from 'react';
import { enterMainList } from '../kit/mainList';
import { Field } from '../pieces/Field';
import { Select } from '../pieces/Select';
import { MIN_HANDS_OPTIONS, PLAYER_SORT_OPTIONS, type PlayerFilters } from './playersList';

type PlayerFilterBarProps = {
  placeholder: string;
  filters: PlayerFilters;
  change: (changes: Partial<PlayerFilters>) => void;
  children?: ReactNode;
};

/** Whom the list shows, and in which order. It stays in view while the list scrolls below it. */
export function PlayerFilterBar({ placeholder, filters, change, children }: PlayerFilterBarProps) {
  // Arrow down leaves the field for the list. Its default is prevented so that the key doesn't
  // also move the caret; other keys reach the field untouched.
  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'ArrowDown') return;
    event.preventDefault();
    enterMainList();
  }
  return (
    <search className="sticky top-0 z-20 flex flex-wrap items-center gap-2 bg-ground py-3 low:py-1.5">
      <Field
        label="Search players"
        isLabelHidden
        icon={Search}
        placeholder={placeholder}
        value={filters.search}
        onChange={event => change({ search: event.target.value })}
        onKeyDown={onKeyDown}
        className="min-w-0 flex-1 basis-56"
      />
      <Select
        label="Order"
        isLabelHidden
        value={filters.sort}
        onChange={sort => change({ sort })}
        options={PLAYER_SORT_OPTIONS}
      />
      <Select
        label="Least hands"
        isLabelHidden
        value={filters.minHands}
        onChange={minHands => change({ minHands })}
        options={MIN_HANDS_OPTIONS}
      />
      {children}
    </search>
  );
}
