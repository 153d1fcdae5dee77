import { useEffect, useRef } from 'react';
import { analytics } from '../analytics/analytics';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { importHands } from '../imports/importHands';
import { usePreparedNotes } from '../notes';
import { HandLibrary } from './HandLibrary';
import { visitLibrary } from './library';

/** Every stored hand, to be found by anything that one may remember of it. */
export function HandLibraryRoute() {
  const search = useRef<HTMLInputElement>(null);
  useEffect(visitLibrary, []);
  useEffect(() => analytics.openLibrary(), []);
  usePreparedNotes();
  useGlobalShortcuts({ onImport: importHands, onSearch: () => search.current?.focus() });
  return <HandLibrary search={search} />;
}
