import { type RefObject, useEffect, useState } from 'react';

const waiting = new Map<Element, () => void>();
let observer: IntersectionObserver | undefined;

/** One for the whole page: a list may wait with a thousand rows. */
function watch(element: Element, seen: () => void) {
  observer ??= new IntersectionObserver(
    entries => {
      for (const { target, isIntersecting } of entries) if (isIntersecting) waiting.get(target)?.();
    },
    { rootMargin: '200px' },
  );
  waiting.set(element, seen);
  observer.observe(element);
  return () => {
    waiting.delete(element);
    observer?.unobserve(element);
  };
}

/** Whether an element has come into view yet, or nearly so. For what takes time to draw. */
export function useSeen(element: RefObject<Element | null>): boolean {
  const [isSeen, setIsSeen] = useState(false);
  useEffect(() => (isSeen ? undefined : watch(element.current!, () => setIsSeen(true))), [element, isSeen]);
  return isSeen;
}
