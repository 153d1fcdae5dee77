import { useEffect } from 'react';
import type { SessionRow } from '../../bridge/rows';
import { updateSession } from './sessionsStore';

type Untitled = Pick<SessionRow, 'id' | 'title'>;

// Each title is a request to the service. A first import may bring thousands of sessions.
const AT_ONCE = 3;
// Nobody tells when no title could be found.
const GIVE_UP_MS = 10_000;

const asked = new Set<number>();
const waiting: number[] = [];
let running = 0;

/** Asks once for the title of each session without one, a few at a time. The session list then takes the titles up. */
export function detectTitles(sessions: Untitled[]) {
  for (const { id, title } of sessions) {
    if (title || asked.has(id)) continue;
    asked.add(id);
    waiting.push(id);
  }
  detectNext();
}

/** Also tells `onTitle` of each title that is found, for a screen with a list of its own. */
export function useSessionTitleDetection(sessions: Untitled[], onTitle?: (sessionId: number, title: string) => void) {
  useEffect(() => detectTitles(sessions), [sessions]);
  useEffect(() => {
    if (!onTitle) return;
    return window.ostelvan.on('watcher:session-title-detected', ({ sessionId, title }) => onTitle(sessionId, title));
  }, [onTitle]);
}

function detectNext() {
  while (running < AT_ONCE && waiting.length > 0) {
    running += 1;
    detectTitle(waiting.shift()!).finally(() => {
      running -= 1;
      detectNext();
    });
  }
}

async function detectTitle(sessionId: number) {
  const found = titleFound(sessionId);
  try {
    const answer = await window.ostelvan.watcher.detectTitle(sessionId);
    if (answer.success && 'title' in answer) updateSession(sessionId, { title: answer.title });
    if (answer.success && 'pending' in answer) await found.promise;
  } catch (error) {
    console.warn(`[Sessions] No title for session ${sessionId} (non-fatal):`, error);
  } finally {
    found.stop();
  }
}

/** Waits for the title of one session, but not for ever. */
function titleFound(sessionId: number) {
  let stop = () => {};
  const promise = new Promise<void>(resolve => {
    const timer = setTimeout(resolve, GIVE_UP_MS);
    const unsubscribe = window.ostelvan.on('watcher:session-title-detected', found => {
      if (found.sessionId === sessionId) resolve();
    });
    stop = () => {
      clearTimeout(timer);
      unsubscribe();
    };
  });
  return { promise, stop };
}
