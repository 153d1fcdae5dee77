import { useLayoutEffect, useRef } from 'react';
import { useArchiveVisit } from '../archiveVisit';
import type { SessionGroup } from '../sessionGroups';
import { useSessionsView } from '../sessionsViewState';
import { ROW_HEIGHT } from './tableColumns';

/**
 * Sessions that come by themselves move no row that is in view: somebody may be about to click it. Only at the top of the list,
 * with the pointer elsewhere, they come into view at once.
 */
export function useHeldPlace(rows: SessionGroup[], scroller: HTMLElement) {
  const settings = useSessionsView(state => state);
  const nightKey = useArchiveVisit(visit => visit.nightKey);
  const last = useRef({ rows, settings, nightKey });

  useLayoutEffect(() => {
    const before = last.current;
    last.current = { rows, settings, nightKey };
    const hasAsked = before.settings !== settings || before.nightKey !== nightKey;
    if (before.rows === rows || hasAsked || (scroller.scrollTop === 0 && !scroller.matches(':hover'))) return;

    const places = new Map(rows.map((row, index) => [row.key, index]));
    for (let index = Math.floor(scroller.scrollTop / ROW_HEIGHT); index < before.rows.length; index++) {
      const place = places.get(before.rows[index]!.key);
      if (place === undefined) continue;
      scroller.scrollTop += (place - index) * ROW_HEIGHT;
      return;
    }
  }, [rows, settings, nightKey, scroller]);
}
