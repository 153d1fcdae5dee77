/*
 * Measures an element in a layout effect and again whenever it is resized, and gives the result as
 * state.
 */
import { type RefObject, useLayoutEffect, useState } from 'react';

const NOT_MEASURED = { widthPx: 0, heightPx: 0 };

/** How large an element is drawn, known before it is first painted. */
export function useSize(element: RefObject<HTMLElement | null>) {
  const [size, setSize] = useState(NOT_MEASURED);
  useLayoutEffect(() => {
    const measure = () => {
      const { clientWidth: widthPx, clientHeight: heightPx } = element.current!;
      // Returning the same object lets React skip a render when nothing changed.
      setSize(last => (last.widthPx === widthPx && last.heightPx === heightPx ? last : { widthPx, heightPx }));
    };
    measure();
    const observer = new ResizeObserver(measure);
    // The element must be mounted by now.
    observer.observe(element.current!);
    return () => observer.disconnect();
  }, [element]);
  return size;
}
