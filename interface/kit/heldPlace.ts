import { type RefObject, useLayoutEffect, useRef, useState } from 'react';

type HeldList<Item> = {
  items: readonly Item[];
  keyOf: (item: Item) => string | number;
  rowHeight: number | ((item: Item) => number);
  getScroller: () => HTMLElement | null;
  /** Another value says that the player himself has asked for other rows. */
  view?: string;
};

/**
 * Rows that come by themselves move none that is in view: somebody may be about to click it. Only at the top of the list, with
 * the pointer elsewhere, they come into view at once.
 */
export function useHeldPlace<Item>({ items, keyOf, rowHeight, getScroller, view }: HeldList<Item>) {
  const last = useRef({ items, view });
  useLayoutEffect(() => {
    const before = last.current;
    last.current = { items, view };
    const scroller = getScroller();
    if (!scroller || before.items === items || before.view !== view) return;
    if (scroller.scrollTop === 0 && !scroller.matches(':hover')) return;

    const topsOf = (list: readonly Item[]) => {
      let end = 0;
      return new Map(
        list.map(item => {
          const top = end;
          end += typeof rowHeight === 'number' ? rowHeight : rowHeight(item);
          return [keyOf(item), { top, end }];
        }),
      );
    };
    const tops = topsOf(items);
    for (const [key, { top, end }] of topsOf(before.items)) {
      if (end <= scroller.scrollTop || !tops.has(key)) continue;
      scroller.scrollTop += tops.get(key)!.top - top;
      return;
    }
  });
}

type HeldValue<Value> = {
  /** What may move with it. */
  around: RefObject<HTMLElement | null>;
  /** Whether nobody has asked for the next value. */
  comesByItself: (shown: Value, next: Value) => boolean;
};

/**
 * For what has no rows: a value that comes by itself is shown when the pointer is elsewhere. Another thing's value needs a
 * component of its own.
 */
export function useHeldValue<Value>(value: Value | null, { around, comesByItself }: HeldValue<Value>): Value | null {
  const [shown, setShown] = useState(value);
  useLayoutEffect(() => {
    const element = around.current;
    const show = () => setShown(value);
    const mayWait = shown !== null && value !== null && comesByItself(shown, value);
    if (!mayWait || !element?.matches(':hover')) return show();
    element.addEventListener('pointerleave', show, { once: true });
    return () => element.removeEventListener('pointerleave', show);
  }, [value, shown, around, comesByItself]);
  return shown ?? value;
}
