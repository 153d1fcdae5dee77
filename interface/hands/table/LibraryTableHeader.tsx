/*
 * Heads the list with a box that selects all hands and one cell for each entry of LIBRARY_COLUMNS.
 * Columns that name a sort get a button, the others plain text or nothing. Both the selection and
 * the sort live in the library store: the header reads them from there and sends clicks back
 * through select and sortBy.
 */
import { ArrowDown, ArrowUp } from 'lucide-react';
import type { LibraryHandRow } from '../../../bridge/rows';
import { classes } from '../../look/classes';
import { SelectBox } from '../../pieces/SelectBox';
import { select, sortBy, useLibrary } from '../library';
import type { LibraryColumn } from '../librarySort';
import { HEAD_HEIGHT, LIBRARY_COLUMNS, ROW } from './libraryColumns';

/** Stays in view while the list scrolls below it. */
export function LibraryTableHeader({ hands }: { hands: LibraryHandRow[] }) {
  const selected = useLibrary(library => library.selectedIds.size);
  // Without the first test an empty list would count as all selected, since 0 equals 0. With 3 of
  // 50 selected the box is mixed and a click selects all 50; with 50 of 50 a click clears the
  // selection.
  const isAllSelected = selected > 0 && selected === hands.length;
  return (
    <thead className="sticky top-0 z-10 block rounded-lg bg-raised">
      <tr style={{ height: HEAD_HEIGHT }} className={ROW}>
        <th className="-mr-1 w-8 shrink-0">
          <SelectBox
            label="Select all"
            isChecked={isAllSelected || (selected > 0 && 'mixed')}
            onToggle={() => select(isAllSelected ? [] : hands.map(hand => hand.id))}
          />
        </th>
        {LIBRARY_COLUMNS.map(column => (
          <th key={column.id} className={classes('shrink-0 text-left', column.className)}>
            {'sort' in column ? (
              <SortHeader column={column.sort} label={column.label} />
            ) : (
              <span
                className={classes('type-caption text-text-2', column.id === 'room' && 'hidden @min-[1100px]:inline')}
              >
                {'label' in column ? column.label : null}
              </span>
            )}
          </th>
        ))}
      </tr>
    </thead>
  );
}

/**
 * The sorted column shows an arrow and speaks its direction in the label; the others offer to
 * sort. The label has to carry this because the arrow is hidden from assistive technology.
 */
function SortHeader({ column, label }: { column: LibraryColumn; label: string }) {
  const sort = useLibrary(library => library.sort);
  const isSorted = sort.column === column;
  const Arrow = sort.isAscending ? ArrowUp : ArrowDown;
  return (
    <button
      type="button"
      aria-label={isSorted ? `${label}, ${sort.isAscending ? 'ascending' : 'descending'}` : `Sort by ${label}`}
      onClick={() => sortBy(column)}
      className={classes(
        'type-caption relative inline-flex h-8 items-center transition hover:text-text',
        isSorted ? 'text-text' : 'text-text-2',
      )}
    >
      {label}
      {/* Beside the word, so that it stands in line with the column. */}
      {isSorted && <Arrow size={11} strokeWidth={2} className="absolute left-full ml-px" aria-hidden />}
    </button>
  );
}
