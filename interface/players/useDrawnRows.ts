import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual';
import { type RefObject, useLayoutEffect, useRef, useState } from 'react';

type DrawnRows = {
  count: number;
  rowHeight: number;
  /** What the list scrolls in, together with all that stands above it. */
  scroller: RefObject<HTMLElement | null>;
  /** The row that the keyboard has come to. It stays drawn, however far away. */
  stopIndex: number;
};

/** Of a long list, only the rows in view are drawn: the others would cost a second at every letter of a search. */
export function useDrawnRows<List extends HTMLElement>({ count, rowHeight, scroller, stopIndex }: DrawnRows) {
  const list = useRef<List>(null);
  const [offset, setOffset] = useState(0);
  // What stands above the list comes and goes.
  useLayoutEffect(() => {
    const { top } = list.current!.getBoundingClientRect();
    setOffset(top - scroller.current!.getBoundingClientRect().top + scroller.current!.scrollTop);
  });
  const rows = useVirtualizer({
    count,
    getScrollElement: () => scroller.current,
    estimateSize: () => rowHeight,
    overscan: 3,
    scrollMargin: offset,
    initialRect: { width: 0, height: innerHeight },
    rangeExtractor: range =>
      [...new Set([...defaultRangeExtractor(range), Math.min(stopIndex, count - 1)])].sort((a, b) => a - b),
  });
  useLayoutEffect(() => {
    if (rowHeight > 0) rows.measure();
  }, [rows, rowHeight]);
  return {
    list,
    height: rows.getTotalSize(),
    drawn: rows.getVirtualItems().map(({ index, start }) => ({ index, top: start - offset })),
  };
}
