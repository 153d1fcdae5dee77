import { Search } from 'lucide-react';
import { type RefObject, useMemo } from 'react';
import { Field } from '../pieces/Field';
import { SegmentedControl } from '../pieces/SegmentedControl';
import { Select } from '../pieces/Select';
import { GAME_TYPE_OPTIONS } from '../sessions/filterOptions';
import { useSessions } from '../sessions/sessionsStore';
import { FLAG_LOOKS, FLAG_NAMES } from './flagLooks';
import { RoomFilter } from './RoomFilter';
import { stakesChoices } from './sessionFilters';
import { sortChoices } from './sessionSort';
import { sessionsViewState, useSessionsView, type ViewSettings } from './sessionsViewState';

const DATE_RANGES = [
  { value: 'all', label: 'All Time' },
  { value: '7d', label: '7D' },
  { value: '30d', label: '30D' },
  { value: '90d', label: '90D' },
] as const;

const FLAGS = [
  { value: 'all' as const, label: 'All' },
  ...FLAG_NAMES.map(name => ({ value: name, label: FLAG_LOOKS[name].filter, icon: FLAG_LOOKS[name].icon })),
];

/** Which sessions the list shows, and in which order. */
export function ArchiveFilters({ search }: { search: RefObject<HTMLInputElement | null> }) {
  const settings = useSessionsView(state => state);
  const sessions = useSessions(state => state.sessions);
  const stakes = useMemo(() => stakesChoices(sessions), [sessions]);
  const set = (name: keyof ViewSettings) => (value: string) => sessionsViewState.setState({ [name]: value });

  return (
    <search className="my-4 flex flex-wrap items-center gap-2">
      <SegmentedControl
        label="Game type"
        value={settings.filterGameType}
        onChange={set('filterGameType')}
        options={GAME_TYPE_OPTIONS}
      />
      <SegmentedControl
        label="Date range"
        value={settings.filterDateRange}
        onChange={set('filterDateRange')}
        options={DATE_RANGES}
      />
      <SegmentedControl
        label="Marks"
        value={settings.filterFlag}
        onChange={set('filterFlag')}
        options={FLAGS}
        className="@max-[800px]:[&_svg+span]:sr-only"
      />
      <RoomFilter />
      <div className="flex min-w-80 flex-1 gap-2">
        <Field
          ref={search}
          label="Search sessions"
          isLabelHidden
          icon={Search}
          placeholder="Search..."
          value={settings.searchQuery}
          onChange={event => set('searchQuery')(event.target.value)}
          className="min-w-0 flex-1"
        />
        {stakes.length > 1 && (
          <Select
            label="Stakes"
            isLabelHidden
            value={settings.filterStakes}
            onChange={set('filterStakes')}
            options={[{ value: 'all', label: 'All Stakes' }, ...stakes.map(value => ({ value, label: value }))]}
          />
        )}
        <Select
          label="Order"
          isLabelHidden
          value={settings.sortBy}
          onChange={set('sortBy')}
          options={sortChoices(settings.sortBy)}
        />
      </div>
    </search>
  );
}
