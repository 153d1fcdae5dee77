import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, useEffect, useRef } from 'react';
import { classes } from '../look';

type VirtualListProps<Item> = {
  label: string;
  items: readonly Item[];
  keyOf: (item: Item) => string | number;
  rowHeight: number;
  renderRow: (item: Item, index: number) => ReactNode;
  /** The row that is scrolled into view, such as the chosen one. It stays drawn, so that it can keep the focus. */
  activeIndex?: number;
  className?: string;
};

/** A list of any length that scrolls by itself. Only the rows in view are drawn, so give it a height. */
export function VirtualList<Item>({
  label,
  items,
  keyOf,
  rowHeight,
  renderRow,
  activeIndex = -1,
  className,
}: VirtualListProps<Item>) {
  const scroller = useRef<HTMLDivElement>(null);
  const rows = useVirtualizer({
    count: items.length,
    getScrollElement: () => scroller.current,
    getItemKey: index => keyOf(items[index]!),
    estimateSize: () => rowHeight,
    overscan: 8,
    // Until the list is measured: rows are there from the first drawing on, and can take the focus.
    initialRect: { width: 0, height: innerHeight },
    rangeExtractor: range => {
      const drawn = defaultRangeExtractor(range);
      if (activeIndex < 0 || activeIndex >= items.length || drawn.includes(activeIndex)) return drawn;
      return [...drawn, activeIndex].sort((a, b) => a - b);
    },
  });
  useEffect(() => {
    if (activeIndex >= 0) rows.scrollToIndex(activeIndex);
  }, [activeIndex, rows]);

  return (
    <div ref={scroller} className={classes('overflow-y-auto', className)}>
      <ul aria-label={label} className="relative" style={{ height: rows.getTotalSize() }}>
        {rows.getVirtualItems().map(({ key, index, start }) => (
          <li
            key={key}
            aria-setsize={items.length}
            aria-posinset={index + 1}
            className="absolute inset-x-0 top-0"
            style={{ height: rowHeight, transform: `translateY(${start}px)` }}
          >
            {renderRow(items[index]!, index)}
          </li>
        ))}
      </ul>
    </div>
  );
}
