import { useLayoutEffect, useRef } from 'react';
import { ROW_HEIGHT } from './measures';
import type { SessionGroup } from './sessionGroups';
import { sessionsViewState } from './sessionsViewState';

/**
 * Keeps the rows in view where they are when others come or go above them. Another order or filter is another list. The first
 * row lies `offset` pixels below the beginning of what is scrolled.
 */
export function useKeptPlace(scroller: HTMLElement, offset: number, rows: SessionGroup[]) {
  const shown = useRef({ rows, settings: sessionsViewState.getState() });
  useLayoutEffect(() => {
    const before = shown.current;
    shown.current = { rows, settings: sessionsViewState.getState() };
    if (before.settings !== shown.current.settings) return;
    const firstInView = Math.floor((scroller.scrollTop - offset) / ROW_HEIGHT);
    const key = before.rows[firstInView]?.key;
    const index = rows.findIndex(row => row.key === key);
    if (index >= 0) scroller.scrollTop += (index - firstInView) * ROW_HEIGHT;
  }, [scroller, offset, rows]);
}
