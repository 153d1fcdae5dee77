/*
 * Shows the hands as a virtual list: the virtualizer works out which rows are near the view, and
 * just these are drawn, each shifted to its place in a body as high as the whole list. The open
 * hand comes from the library store; it is scrolled into view, and the commands for the previous
 * and next hand step from it. Near the end of the scroller more hands are asked for, and the
 * footer tells how that stands.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { useEffect, useRef } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import type { LibraryHandRow } from '../../../bridge/rows';
import { useCommands } from '../../commands/useCommands';
import { useHeldPlace } from '../../kit/heldPlace';
import { MAIN_LIST, useMainList } from '../../kit/mainList';
import { Button } from '../../pieces/Button';
import { openHand, readMoreHands, useLibrary } from '../library';
import { LibraryHandRow as Row } from './LibraryHandRow';
import { LibraryTableHeader } from './LibraryTableHeader';
import { HEAD_HEIGHT, NOTED_ROW_HEIGHT, ROW_HEIGHT } from './libraryColumns';
import { notesExcerpt } from './libraryRow.view';

/** The next page is read when the end comes this near. */
const END_PX = 200;

type LibraryTableProps = {
  hands: LibraryHandRow[];
  /** What the table scrolls in. Only the rows in view are drawn. */
  scroller: HTMLElement;
};

export function LibraryTable({ hands, scroller }: LibraryTableProps) {
  const table = useRef<HTMLTableElement>(null);
  const openId = useLibrary(library => library.openId);
  // The row that Tab reaches.
  const lastOpenId = useRef<number | null>(null);
  // Keeps its value when the hand is closed, so that Tab comes back to the row that was open last.
  if (openId !== null) lastOpenId.current = openId;
  // findIndex gives -1 when no hand was opened yet or the hand has left the list. The first row is
  // the stop then, so the list can still be reached by Tab.
  const stopIndex = Math.max(
    0,
    hands.findIndex(hand => hand.id === lastOpenId.current),
  );

  // What lies above the first row. With the table 60px down and a header of 40px it is 100: the
  // virtualizer starts the first row at 100, and subtracting the offset again puts it at top 0 of
  // the body.
  const offset = (table.current?.offsetTop ?? 0) + HEAD_HEIGHT;
  const list = useVirtualizer({
    count: hands.length,
    getScrollElement: () => scroller,
    // Keyed by hand and not by index, so measured heights stay with their hands when the order
    // changes.
    getItemKey: index => hands[index]!.id,
    estimateSize: index => rowHeightOf(hands[index]!),
    overscan: 8,
    scrollMargin: offset,
  });
  useHeldPlace({
    items: hands,
    keyOf: hand => hand.id,
    rowHeight: rowHeightOf,
    getScroller: () => scroller,
    view: useLibrary(({ choice, sort }) => JSON.stringify([choice, sort])),
  });
  const drawn = list.getVirtualItems();
  useMainList(drawn.length > 0);
  useMoreHands(scroller, hands);

  useEffect(() => {
    // The hands are a dependency because sorting or reading more can move the open hand to another
    // index.
    if (openId !== null) list.scrollToIndex(hands.findIndex(hand => hand.id === openId));
  }, [openId, hands, list]);
  const openFrom = (step: 1 | -1) => () => {
    const openIndex = hands.findIndex(hand => hand.id === openId);
    // With no hand open the index is -1: a step forward gives 0, the first hand, and a step back
    // gives -2, where there is none. Past either end nothing happens.
    const next = hands[openIndex + step];
    if (next) openHand(next.id);
  };
  useCommands(COMMANDS.library, { openPrevious: openFrom(-1), openNext: openFrom(1) });

  return (
    <>
      <table ref={table} aria-label="Hands" aria-rowcount={hands.length + 1} className="block" {...MAIN_LIST}>
        <LibraryTableHeader hands={hands} />
        <tbody className="relative block" style={{ height: list.getTotalSize() }}>
          {drawn.map(({ key, index, start }) => (
            <Row
              key={key}
              ref={list.measureElement}
              hand={hands[index]!}
              index={index}
              top={start - offset}
              isTabStop={index === stopIndex}
            />
          ))}
        </tbody>
      </table>
      <ListEnd />
    </>
  );
}

/**
 * Uses the same test by which the row draws its notes, so the estimate fits what will be measured.
 */
const rowHeightOf = ({ notes }: LibraryHandRow) => (notesExcerpt(notes) ? NOTED_ROW_HEIGHT : ROW_HEIGHT);

/** As long as the end of the list is in view, there is more to read: whole pages may be hidden. */
function useMoreHands(scroller: HTMLElement, hands: LibraryHandRow[]) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: looks again whenever rows have come
  useEffect(() => {
    const look = () => {
      const { scrollHeight, scrollTop, clientHeight } = scroller;
      // With a scrollHeight of 5000, a scrollTop of 4000 and a clientHeight of 850, 150px are
      // left, which is below 200, so more is read.
      if (scrollHeight - scrollTop - clientHeight < END_PX) void readMoreHands();
    };
    // A list too short to scroll sends no scroll event, so the first look can't wait for one.
    look();
    scroller.addEventListener('scroll', look, { passive: true });
    return () => scroller.removeEventListener('scroll', look);
  }, [scroller, hands]);
}

/**
 * A failure goes before hasMore, or the footer would go on saying that hands are loading.
 */
function ListEnd() {
  const more = useLibrary(library => library.more);
  const hasMore = useLibrary(library => library.hasMore);
  return (
    <footer className="type-small flex h-14 items-center justify-center gap-3 text-text-2">
      {more === 'failed' ? (
        <>
          More hands can't be read right now.
          <Button onClick={readMoreHands}>Try again</Button>
        </>
      ) : (
        <span role="status">{hasMore ? 'Loading more...' : 'All hands loaded'}</span>
      )}
    </footer>
  );
}
