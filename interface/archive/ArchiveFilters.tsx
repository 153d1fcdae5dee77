/*
 * Draws the filter controls above the archive list. They take their values from sessionsViewState
 * and write each choice straight back; the filtering itself happens in Archive, which reads the
 * same settings. Rooms and stakes are offered from the imported sessions, the other filters from
 * fixed lists. A low window gets a select in place of the room chips and no select for the order.
 */
import { type RefObject, useMemo } from 'react';
import { useIsLow } from '../look/useMediaQuery';
import { Filter } from '../pieces/Filter';
import { Select } from '../pieces/Select';
import { GAME_TYPE_OPTIONS } from '../sessions/filterOptions';
import { roomName } from '../sessions/rooms';
import { useSessions } from '../sessions/sessionsStore';
import { FLAG_LOOKS, FLAG_NAMES } from './flagLooks';
import { RoomFilter } from './RoomFilter';
import { SearchField } from './SearchField';
import { roomChoices, stakesChoices } from './sessionFilters';
import { sortChoices } from './sessionSort';
import { sessionsViewState, useSessionsView, type ViewSettings } from './sessionsViewState';

/**
 * The value 'all' stands for no restriction, here and in the other filters.
 */
const DATE_RANGES = [
  { value: 'all', label: 'All Time' },
  { value: '7d', label: '7D' },
  { value: '30d', label: '30D' },
  { value: '90d', label: '90D' },
] as const;

/**
 * A session counts as analyzed through its sitting too. One that has gained hands since its
 * analysis counts as pending.
 */
const ANALYZED = [
  { value: 'all', label: 'All' },
  { value: 'yes', label: 'Analyzed' },
  { value: 'no', label: 'Pending' },
] as const;

/**
 * Built from FLAG_NAMES, so a flag added there is offered here as well. 'all' is asserted on its
 * own to keep its literal type beside them.
 */
const FLAGS = [
  { value: 'all' as const, label: 'All' },
  ...FLAG_NAMES.map(name => ({ value: name, label: FLAG_LOOKS[name].filter, icon: FLAG_LOOKS[name].icon })),
];

/** Which sessions the list shows, and in which order. */
export function ArchiveFilters({ search }: { search: RefObject<HTMLInputElement | null> }) {
  const settings = useSessionsView(state => state);
  const sessions = useSessions(state => state.sessions);
  const isLow = useIsLow();
  // Both lists of choices come from all sessions and not from the filtered ones, so choosing one
  // room does not make the others disappear. Stakes are offered from two different ones on.
  const rooms = useMemo(() => roomChoices(sessions), [sessions]);
  const stakes = useMemo(() => stakesChoices(sessions), [sessions]);
  // Makes the change handler for one setting: set('filterRoom')('ggpoker') merges { filterRoom:
  // 'ggpoker' } and leaves the other settings as they are. The value is typed as a plain string,
  // so the compiler does not notice options that don't belong to the named setting; the two must
  // be kept in step by hand.
  const set = (name: keyof ViewSettings) => (value: string) => sessionsViewState.setState({ [name]: value });

  return (
    <search className="my-4 flex flex-wrap items-center gap-2 low:my-2 low:gap-1 low:[&_select]:px-2 low:[&_select]:text-[12px]">
      <Filter
        label="Game"
        value={settings.filterGameType}
        onChange={set('filterGameType')}
        options={GAME_TYPE_OPTIONS}
      />
      <Filter label="Date" value={settings.filterDateRange} onChange={set('filterDateRange')} options={DATE_RANGES} />
      <Filter label="Analysis" value={settings.filterAnalyzed} onChange={set('filterAnalyzed')} options={ANALYZED} />
      <Filter label="Marks" value={settings.filterFlag} onChange={set('filterFlag')} options={FLAGS} />
      {isLow ? (
        <Select
          label="Room"
          isLabelHidden
          value={settings.filterRoom}
          onChange={set('filterRoom')}
          options={[{ value: 'all', label: 'All Rooms' }, ...rooms.map(value => ({ value, label: roomName(value) }))]}
        />
      ) : (
        <RoomFilter rooms={rooms} />
      )}
      {stakes.length > 1 && (
        <Select
          label="Stakes"
          isLabelHidden
          value={settings.filterStakes}
          onChange={set('filterStakes')}
          options={[{ value: 'all', label: 'All Stakes' }, ...stakes.map(value => ({ value, label: value }))]}
        />
      )}
      {/* In a low window the heads of the columns do the same without taking a row from the list. */}
      {!isLow && (
        <Select
          label="Order"
          isLabelHidden
          value={settings.sortBy}
          onChange={set('sortBy')}
          options={sortChoices(settings.sortBy)}
        />
      )}
      <SearchField ref={search} className="flex-1 basis-56 low:basis-20" />
    </search>
  );
}
