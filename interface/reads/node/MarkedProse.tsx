import { type ReactNode, useEffect, useState } from 'react';
import type { HandRefs } from '../../../reads/wholeRange/handRefs';
import { useHandLight } from '../handLight';

type MarkedProseProps = { handsOf: (claim: string, phrase: string) => HandRefs | null; children: ReactNode };

const markAt = (target: EventTarget) => (target as Element).closest<HTMLElement>('[data-range-link]');

/** The coach's words. Those that he has marked as hands of a range light them, and a press keeps them. */
export function MarkedProse({ handsOf, children }: MarkedProseProps) {
  const light = useHandLight();
  const [mark, setMark] = useState<HTMLElement | null>(null);
  useEffect(() => {
    if (!mark || !light) return;
    const named = { claim: mark.dataset.claim!, phrase: mark.textContent };
    light.show(handsOf(named.claim, named.phrase), named);
    return () => light.show(null);
  }, [mark, light, handsOf]);
  const keep = (pressed: HTMLElement | null) => {
    const refs = pressed && handsOf(pressed.dataset.claim!, pressed.textContent);
    if (refs) light?.keep(refs);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: only shows words that can be read, too
    <div
      onPointerOver={({ target }) => setMark(markAt(target))}
      onPointerLeave={() => setMark(null)}
      onClick={({ target }) => keep(markAt(target))}
    >
      {children}
    </div>
  );
}
