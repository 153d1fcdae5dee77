import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, useEffect, useRef } from 'react';
import { useHeldPlace } from '../kit';
import { classes } from '../look';

type VirtualListProps<Item> = {
  label: string;
  items: readonly Item[];
  keyOf: (item: Item) => string | number;
  rowHeight: number;
  renderRow: (item: Item, index: number) => ReactNode;
  /** Another value says that these rows were waited for, and may move others. */
  view?: string;
  /** The row that is scrolled into view, such as the chosen one. It stays drawn, so that it can keep the focus. */
  activeIndex?: number;
  className?: string;
};

/**
 * A list of any length that scrolls by itself. Only the rows in view are drawn, so give it a height. Rows that come by themselves
 * move none in view; when the player asks for others, give the list another `key`.
 */
export function VirtualList<Item>({
  label,
  items,
  keyOf,
  rowHeight,
  renderRow,
  view,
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
  useHeldPlace({ items, keyOf, rowHeight, getScroller: () => scroller.current, view });
  // Not when other rows only give it another place: then the list stays where the player has scrolled it.
  const activeKey = items[activeIndex] && keyOf(items[activeIndex]);
  const latestIndex = useRef(activeIndex);
  latestIndex.current = activeIndex;
  useEffect(() => {
    if (activeKey !== undefined) rows.scrollToIndex(latestIndex.current);
  }, [activeKey, rows]);

  return (
    <div ref={scroller} className={classes('overflow-y-auto [overflow-anchor:none]', className)}>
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
