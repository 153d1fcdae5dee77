/*
 * Draws the session groups as a virtualized table in which only the rows near the view are
 * mounted, plus the one row that takes Tab. That row is remembered in one state by key and by
 * index, and from it come the row kept mounted, the tab index of each row and the place stored for
 * the next mount. Keys move it from the table, and a row that gets the focus reports itself
 * through the same setter. At least one row is required, since the row at the stop is read without
 * a check.
 */
import { defaultRangeExtractor, type Range, useVirtualizer } from '@tanstack/react-virtual';
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useHeldPlace } from '../../kit/heldPlace';
import { takeKey } from '../../kit/keys';
import { enterMainList, MAIN_LIST, useMainList } from '../../kit/mainList';
import { rowByKey } from '../../kit/rows';
import { preview, useArchiveVisit } from '../archiveVisit';
import type { SessionGroup } from '../sessionGroups';
import { type KnownStatuses, statusOf } from '../sessionStatus';
import { archivePlace, useSessionsView } from '../sessionsViewState';
import { SessionTableHeader } from './SessionTableHeader';
import { SessionTableRow } from './SessionTableRow';
import { HEAD_HEIGHT, ROW_HEIGHT } from './tableColumns';

type SessionTableProps = {
  rows: SessionGroup[];
  previewedKey: string | undefined;
  statuses: KnownStatuses;
  /** What the table scrolls in. Only the rows in view are drawn. */
  scroller: HTMLElement;
  /** The summary is shown of the row that the keys have come to. */
  followsFocus: boolean;
};

export function SessionTable({ rows, previewedKey, statuses, scroller, followsFocus }: SessionTableProps) {
  const table = useRef<HTMLTableElement>(null);
  const settings = useSessionsView(state => state);
  const nightKey = useArchiveVisit(visit => visit.nightKey);
  // The one row that is reached with Tab. When it is gone, the row that has come to its place.
  const [stop, setStop] = useState({ key: previewedKey ?? archivePlace.rowKey, index: 0 });
  // From the search one comes to the first match.
  const [searched, setSearched] = useState(settings.searchQuery);
  // Setting state during the render makes React start the render over before it draws, so the old
  // stop is never seen with the new search. The search must be stored here too, or the render
  // would repeat without end.
  if (searched !== settings.searchQuery) {
    setSearched(settings.searchQuery);
    setStop({ key: rows[0]!.key, index: 0 });
  }
  // The key counts before the index, so the stop follows its row through a new sort order. With
  // the key gone, a stop at index 9 in a list of 8 rows falls to index 7.
  const found = rows.findIndex(row => row.key === stop.key);
  const stopIndex = found >= 0 ? found : Math.min(stop.index, rows.length - 1);

  // The table is not mounted in the first render, so the offset is then the head alone, 40. The
  // virtualizer counts it into each start, which is why it is taken off again for the rows.
  const offset = (table.current?.offsetTop ?? 0) + HEAD_HEIGHT;
  const list = useVirtualizer({
    count: rows.length,
    getScrollElement: () => scroller,
    getItemKey: index => rows[index]!.key,
    estimateSize: () => ROW_HEIGHT,
    overscan: 8,
    scrollMargin: offset,
    // The row with the focus stays, however far the list is scrolled.
    rangeExtractor: (range: Range) => [...new Set([...defaultRangeExtractor(range), stopIndex])].sort((a, b) => a - b),
  });

  useHeldPlace({
    items: rows,
    keyOf: row => row.key,
    rowHeight: ROW_HEIGHT,
    getScroller: () => scroller,
    view: JSON.stringify([settings, nightKey]),
  });
  const drawn = list.getVirtualItems();
  useMainList(drawn.length > 0);
  const stopKey = rows[stopIndex]!.key;
  useEffect(() => {
    archivePlace.rowKey = stopKey;
  }, [stopKey]);

  function moveByKeys(event: KeyboardEvent) {
    const index = rowByKey(event.key, stopIndex, rows.length);
    if (index === null) return;
    takeKey(event);
    const { key } = rows[index]!;
    // The new stop must be rendered before the focus moves, because a row far out of view is
    // mounted only once it is the stop.
    flushSync(() => setStop({ key, index }));
    enterMainList();
    if (followsFocus) preview(key);
  }

  return (
    <table
      ref={table}
      aria-label="Sessions"
      aria-rowcount={rows.length + 1}
      className="block"
      onKeyDown={moveByKeys}
      {...MAIN_LIST}
    >
      <SessionTableHeader rows={rows} />
      <tbody className="relative block" style={{ height: list.getTotalSize() }}>
        {drawn.map(({ key, index, start }) => (
          <SessionTableRow
            key={key}
            group={rows[index]!}
            index={index}
            top={start - offset}
            isTabStop={index === stopIndex}
            isPreviewed={key === previewedKey}
            status={statusOf(rows[index]!, statuses)}
            onFocus={setStop}
          />
        ))}
      </tbody>
    </table>
  );
}
