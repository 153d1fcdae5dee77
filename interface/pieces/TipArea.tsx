import { type PointerEvent, type ReactNode, useEffect, useState } from 'react';
import { createPortal } from 'react-dom';

type Tip = { text: string; left: number; top: number; width: number; transform?: string };

const WIDTH = 300;
const GAP = 9;
const MARGIN = 12;
/** Closer to the upper edge a tip has no room above. */
const ROOM_ABOVE = 96;

/**
 * Shows the words in `data-tip` above what the pointer is on, or at its left with `data-tip-side`, where a list would be
 * covered. One for a whole list: its rows need no listeners of their own, as they would with `Tooltip`. The keyboard doesn't
 * find it, so it only explains what can also be read elsewhere.
 */
export function TipArea({ children, className }: { children: ReactNode; className?: string }) {
  const [tip, setTip] = useState<Tip | null>(null);
  const isShown = tip !== null;
  useEffect(() => {
    if (!isShown) return;
    const hide = () => setTip(null);
    const events = ['scroll', 'keydown', 'pointerdown'];
    for (const event of events) addEventListener(event, hide, true);
    return () => {
      for (const event of events) removeEventListener(event, hide, true);
    };
  }, [isShown]);

  function show({ target }: PointerEvent) {
    const element = (target as Element).closest<HTMLElement>('[data-tip]');
    setTip(element?.dataset.tip ? placeTip(element.dataset, element.getBoundingClientRect()) : null);
  }
  return (
    <div className={className} onPointerOver={show} onPointerLeave={() => setTip(null)}>
      {children}
      {tip &&
        createPortal(
          <p
            role="tooltip"
            className="type-small pointer-events-none fixed z-50 w-max rounded-xl border border-line-strong bg-raised-2 px-3 py-2 text-left text-text shadow-raised transition-opacity starting:opacity-0"
            style={{
              maxWidth: tip.width,
              left: tip.left,
              top: tip.top,
              transform: tip.transform,
            }}
          >
            {tip.text}
          </p>,
          document.body,
        )}
    </div>
  );
}

function placeTip({ tip: text = '', tipSide }: DOMStringMap, { left, top, bottom, height }: DOMRect): Tip {
  if (tipSide) {
    const width = Math.min(WIDTH, left - GAP - MARGIN);
    return { text, left: left - GAP, top: top + height / 2, width, transform: 'translate(-100%, -50%)' };
  }
  const isAbove = top > ROOM_ABOVE;
  return {
    text,
    width: WIDTH,
    top: isAbove ? top - GAP : bottom + GAP,
    left: Math.max(MARGIN, Math.min(left, innerWidth - WIDTH - MARGIN)),
    transform: isAbove ? 'translateY(-100%)' : undefined,
  };
}
