import type { KeyboardEvent, MouseEvent } from 'react';
import { takeKey } from './keys';

type RowDeeds = {
  open: () => void;
  /** Shows the row beside the list. Without it a click opens. */
  preview?: () => void;
  select?: () => void;
};

/**
 * Rows are used in the same way in every list: a click previews, a double-click and Enter open, Space selects. Controls in the
 * row keep their own clicks and keys.
 */
export function rowHandlers({ open, preview = open, select }: RowDeeds) {
  const keys: Record<string, (() => void) | undefined> = { Enter: open, ' ': select };
  return {
    onClick({ target, detail }: MouseEvent) {
      if (detail > 1 || isControl(target)) return;
      preview();
      if (preview !== open) openBySecondClick(open);
    },
    onKeyDown(event: KeyboardEvent) {
      const deed = keys[event.key];
      if (!deed || event.target !== event.currentTarget) return;
      takeKey(event);
      deed();
    },
  };
}

/** In a narrow window the preview lies over the row already, so the row itself would not hear of the second click. */
function openBySecondClick(open: () => void) {
  const onRelease = ({ detail }: globalThis.MouseEvent) => detail === 2 && open();
  addEventListener('mouseup', onRelease, { capture: true, once: true });
}

const isControl = (target: EventTarget) => (target as Element).closest('button, a, input, select') !== null;

const STEPS: Record<string, number> = {
  ArrowDown: 1,
  ArrowUp: -1,
  PageDown: 10,
  PageUp: -10,
  End: Number.POSITIVE_INFINITY,
  Home: Number.NEGATIVE_INFINITY,
};

/** The row that a key leads to, from the row at `index` of `count`. Null when it leads nowhere. */
export function rowByKey(key: string, index: number, count: number): number | null {
  const step = STEPS[key];
  return step && count > 0 ? Math.max(0, Math.min(count - 1, index + step)) : null;
}
