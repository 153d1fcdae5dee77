/*
 * Draws the search box of the archive. What is typed goes straight to searchQuery in the view
 * state, which the list is filtered by. The ref is handed on to the field so that the page can
 * focus it.
 */
import { Search } from 'lucide-react';
import type { KeyboardEvent, Ref } from 'react';
import { enterMainList } from '../kit/mainList';
import { classes } from '../look/classes';
import { Field } from '../pieces/Field';
import { sessionsViewState, useSessionsView } from './sessionsViewState';

/** Looks for a text in the names of sessions. Arrow down leads to what was found. */
export function SearchField({ ref, className }: { ref: Ref<HTMLInputElement>; className?: string }) {
  const searchQuery = useSessionsView(settings => settings.searchQuery);
  // Other keys keep their usual effect. For arrow down that effect is prevented, as the press is
  // used to enter the list.
  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'ArrowDown') return;
    event.preventDefault();
    enterMainList();
  }
  return (
    <Field
      ref={ref}
      label="Search sessions"
      isLabelHidden
      icon={Search}
      placeholder="Search..."
      value={searchQuery}
      onChange={event => sessionsViewState.setState({ searchQuery: event.target.value })}
      onKeyDown={onKeyDown}
      className={classes('min-w-0', className)}
    />
  );
}
