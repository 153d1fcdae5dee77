import { SearchX } from 'lucide-react';
import { Button } from '../pieces/Button';
import { EmptyState } from '../pieces/EmptyState';
import { hasFilters } from './sessionFilters';
import { NO_FILTERS, sessionsViewState, useSessionsView } from './sessionsViewState';

/** Stands in the list's place when nothing passes. The marks and the search are not cleared: they stay in sight. */
export function NoMatches() {
  const isFiltered = useSessionsView(hasFilters);
  return (
    <EmptyState
      picture={<SearchX size={20} strokeWidth={1.75} aria-hidden />}
      title="No matches"
      text="Try adjusting your filters"
      action={isFiltered && <Button onClick={() => sessionsViewState.setState(NO_FILTERS)}>Clear filters</Button>}
      className="py-16!"
    />
  );
}
