import type { KeyboardEvent, PointerEvent } from 'react';
import { takeKey } from '../kit';

const KEY_STEP_PX = 20;

type WidthHandleProps = {
  /** "Resize the hand list" */
  label: string;
  widthPx: number;
  /** What a double-click brings back. */
  defaultPx: number;
  minPx: number;
  maxPx: number;
  /** With every step. */
  onChange: (px: number) => void;
  /** Once it stays so. */
  onKeep?: (px: number) => void;
  onDrag?: (isDragged: boolean) => void;
};

/** The right edge of what it lies in, which can be drawn. */
export function WidthHandle(props: WidthHandleProps) {
  const { label, widthPx, defaultPx, minPx, maxPx, onChange, onKeep, onDrag } = props;
  const clamped = (px: number) => Math.min(maxPx, Math.max(minPx, Math.round(px)));

  function keep(px: number) {
    onChange(px);
    onKeep?.(px);
  }

  function drag({ clientX: startX, currentTarget: handle, pointerId }: PointerEvent<HTMLElement>) {
    let dragged = widthPx;
    const onMove = ({ clientX }: { clientX: number }) => {
      dragged = clamped(widthPx + clientX - startX);
      onChange(dragged);
    };
    const onEnd = () => {
      handle.removeEventListener('pointermove', onMove);
      onDrag?.(false);
      keep(dragged);
    };
    handle.setPointerCapture(pointerId); // keeps the cursor, and selects no text
    handle.addEventListener('pointermove', onMove);
    handle.addEventListener('lostpointercapture', onEnd, { once: true });
    onDrag?.(true);
  }

  function onKeyDown(event: KeyboardEvent) {
    const step = { ArrowLeft: -KEY_STEP_PX, ArrowRight: KEY_STEP_PX }[event.key];
    if (!step) return;
    takeKey(event); // the replay steps with these keys
    keep(clamped(widthPx + step));
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a line can't be drawn
    <div
      role="separator"
      tabIndex={0}
      aria-label={label}
      aria-orientation="vertical"
      aria-valuemin={minPx}
      aria-valuemax={maxPx}
      aria-valuenow={widthPx}
      title="Drag to resize. Double-click to reset."
      onPointerDown={drag}
      onDoubleClick={() => keep(defaultPx)}
      onKeyDown={onKeyDown}
      className="-outline-offset-2 absolute inset-y-0 right-0 w-2 cursor-col-resize touch-none transition hover:bg-white/8 active:bg-white/12"
    />
  );
}
