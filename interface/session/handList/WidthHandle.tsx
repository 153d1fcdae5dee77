/*
 * Lets the width of the hand list be changed by dragging or with the arrow keys, and reset by a
 * double-click. The width itself belongs to the parent, which gets new values through onChange and
 * learns from onDrag when a drag begins and ends. Moves only report the width; it is saved at the
 * end of a drag, and at each key step or reset.
 */
import type { KeyboardEvent, PointerEvent } from 'react';
import { clampWidth, DEFAULT_WIDTH_PX, MAX_PX, MIN_PX, saveHandListWidth } from './handListSize';

const KEY_STEP_PX = 20;

type WidthHandleProps = { widthPx: number; onChange: (px: number) => void; onDrag: (isDragged: boolean) => void };

/** The right edge of the list, which can be drawn. */
export function WidthHandle({ widthPx, onChange, onDrag }: WidthHandleProps) {
  function keep(px: number) {
    onChange(px);
    saveHandListWidth(px);
  }

  // Each move is measured from the width and the pointer at the start, not from the last move, so
  // the edge meets the cursor again after it was held at a limit. From 420 px, a pointer 80 px
  // further right gives 500.
  function drag({ clientX: startX, currentTarget: handle, pointerId }: PointerEvent<HTMLElement>) {
    let dragged = widthPx;
    const onMove = ({ clientX }: { clientX: number }) => {
      dragged = clampWidth(widthPx + clientX - startX);
      onChange(dragged);
    };
    // Runs on lostpointercapture, which follows a release as well as a cancelled pointer, so both
    // end the drag. Without a move it saves the width as it was.
    const onEnd = () => {
      handle.removeEventListener('pointermove', onMove);
      onDrag(false);
      keep(dragged);
    };
    handle.setPointerCapture(pointerId); // keeps the cursor, and selects no text
    handle.addEventListener('pointermove', onMove);
    handle.addEventListener('lostpointercapture', onEnd, { once: true });
    onDrag(true);
  }

  function onKeyDown(event: KeyboardEvent) {
    const step = { ArrowLeft: -KEY_STEP_PX, ArrowRight: KEY_STEP_PX }[event.key];
    // Other keys go on to whoever listens above.
    if (!step) return;
    event.stopPropagation(); // the replay steps with these keys
    keep(clampWidth(widthPx + step));
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a line can't be drawn
    <div
      role="separator"
      tabIndex={0}
      aria-label="Resize the hand list"
      aria-orientation="vertical"
      aria-valuemin={MIN_PX}
      aria-valuemax={MAX_PX}
      aria-valuenow={widthPx}
      title="Drag to resize. Double-click to reset."
      onPointerDown={drag}
      onDoubleClick={() => keep(DEFAULT_WIDTH_PX)}
      onKeyDown={onKeyDown}
      className="-outline-offset-2 absolute inset-y-0 right-0 w-2 cursor-col-resize touch-none transition hover:bg-white/8 active:bg-white/12"
    />
  );
}
