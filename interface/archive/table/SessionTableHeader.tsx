/*
 * Draws the head of the session table, with a box for the whole selection and a sort button above
 * each of the other columns. It keeps no state: the selection is read from and written to the
 * archive visit, the sort key to the view state. A click therefore only changes a store, and the
 * rows come back in their new order through the props of the table.
 */
import { ArrowDown, ArrowUp } from 'lucide-react';
import { classes } from '../../look/classes';
import { SelectBox } from '../../pieces/SelectBox';
import { select, useArchiveVisit } from '../archiveVisit';
import type { SessionGroup } from '../sessionGroups';
import { nextSortKey, readSortKey, SESSION_SORT_COLUMNS, type SortColumn } from '../sessionSort';
import { sessionsViewState, useSessionsView } from '../sessionsViewState';
import { HEAD_HEIGHT, TABLE_COLUMNS } from './tableColumns';

/** Stays in view while the list scrolls below it. */
export function SessionTableHeader({ rows }: { rows: SessionGroup[] }) {
  const selected = useArchiveVisit(visit => visit.selectedKeys.size);
  // Counts are compared, not keys. With 3 of 12 rows selected the box is unchecked and a click
  // selects all 12; with 12 of 12 a click clears them, and the box goes away with the last one.
  const isAllSelected = selected === rows.length;
  return (
    <thead className="sticky top-0 z-10 block rounded-lg bg-raised">
      <tr style={{ height: HEAD_HEIGHT }} className={TABLE_COLUMNS}>
        <th>
          {selected > 0 && (
            <SelectBox
              label="Select all"
              isChecked={isAllSelected}
              onToggle={() => select(isAllSelected ? [] : rows.map(row => row.key))}
            />
          )}
        </th>
        <SessionSortHeader column="session" />
        <SessionSortHeader column="date" className="justify-end" />
        <SessionSortHeader column="stakes" className="justify-end" />
        <SessionSortHeader column="hands" className="justify-end" />
        <SessionSortHeader column="status" className="justify-center" />
        <SessionSortHeader column="score" className="justify-end" />
        <SessionSortHeader column="profit" className="justify-end" />
      </tr>
    </thead>
  );
}

function SessionSortHeader({ column, className }: { column: SortColumn; className?: string }) {
  const sortBy = useSessionsView(settings => settings.sortBy);
  const { label } = SESSION_SORT_COLUMNS[column];
  // One sort key holds both the column and the direction, so a single value in the store decides
  // the arrow, the title and aria-sort of each head.
  const { column: sorted, isAscending } = readSortKey(sortBy);
  const isSorted = sorted === column;
  // Chosen for every column, but drawn only in the sorted one.
  const Arrow = isAscending ? ArrowUp : ArrowDown;
  return (
    <th
      aria-sort={!isSorted ? 'none' : isAscending ? 'ascending' : 'descending'}
      className={classes('flex', className)}
    >
      <button
        type="button"
        title={isSorted ? 'Click to reverse the order' : `Sort by ${label.toLowerCase()}`}
        onClick={() => sessionsViewState.setState({ sortBy: nextSortKey(sortBy, column) })}
        className={classes(
          'type-caption inline-flex h-8 items-center gap-1 rounded-lg transition hover:text-text',
          isSorted ? 'text-text' : 'text-text-2',
        )}
      >
        {label}
        {isSorted && <Arrow size={12} strokeWidth={2} aria-hidden />}
      </button>
    </th>
  );
}
