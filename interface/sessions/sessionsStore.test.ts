/*
 * Runs the session lists, the count of unanalysed sessions and the title queue against a page
 * bridge made for the test. The first test calls the plain filter with a fixed time. The other two
 * set up the bridge, import the stores afresh, start following, and then send events while fake
 * timers stand in for the waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SessionRow, SittingRow } from '../../bridge/rows';
import { givePageBridge } from '../../testing/pageBridge';
import { unanalyzedSessionIds } from './unanalyzedSessions';

const session = (id: number, changes: Partial<SessionRow> = {}) =>
  ({
    id,
    title: null,
    session_end: null,
    session_start: null,
    created_at: '2026-03-10T12:00:00Z',
    analysis_complete: 0,
    sitting_id: null,
    vpip_hands: 3,
    ...changes,
  }) as SessionRow;

// Session 3 ended exactly 7 days ago and still counts, while one minute more drops session 2. An
// unreadable time drops session 4. Session 6 falls away with its analysed sitting, session 7 stays
// with its open one. Zero hands drop session 8, but an unknown number counts as played.
test('a recent session counts until it is analysed, alone or with its sitting', () => {
  const nowMs = Date.parse('2026-03-12T12:00:00Z');
  const sessions = [
    session(1),
    session(2, { session_end: '2026-03-05T11:59:00Z' }), // 7 days and a minute
    session(3, { session_end: '2026-03-05T12:00:00Z' }),
    session(4, { created_at: 'unknown' }),
    session(5, { analysis_complete: 1 }),
    session(6, { sitting_id: 60 }),
    session(7, { sitting_id: 70 }),
    session(8, { vpip_hands: 0 }),
    session(9, { vpip_hands: undefined }),
    session(10), // being played
  ];
  const sittings = [
    { id: 60, analysis_complete: 1 },
    { id: 70, analysis_complete: 0 },
  ] as SittingRow[];
  expect(unanalyzedSessionIds(sessions, sittings, [10], nowMs)).toEqual([1, 3, 7, 9]);
});

let stored: SessionRow[];
const getSessions = vi.fn(async () => stored);

beforeEach(() => {
  // The stores keep their state in module variables, such as what was asked already. Each test
  // therefore imports them anew inside its body.
  vi.resetModules();
  vi.useFakeTimers({ now: Date.parse('2026-03-12T12:00:00Z') });
  getSessions.mockClear();
  // Never empty here: `readLists` asks for the dashboard figures as well when no session comes
  // back.
  stored = [session(1)];
});
afterEach(() => void vi.useRealTimers());

const openBridge = (members: Parameters<typeof givePageBridge>[0] = {}) =>
  givePageBridge({
    db: { getSessions, getSittings: async () => [], getSessionSittingLinks: async () => [] },
    sessions: { getLive: async () => [] },
    ...members,
  });

test('the lists are read once for all, and again only after a change', async () => {
  const { send } = openBridge();
  const { sessionLists } = await import('./sessionsStore');
  const { startUnanalyzedSessionsWatch, unanalyzedSessionsStore } = await import('./unanalyzedSessionsStore');
  startUnanalyzedSessionsWatch();
  startUnanalyzedSessionsWatch();
  await Promise.all([sessionLists.load(), sessionLists.load()]);
  expect(getSessions).toHaveBeenCalledTimes(1);
  expect(unanalyzedSessionsStore.getState().ids).toEqual([1]);

  stored = [session(2), session(1)];
  // Three changes within the settling time of 1500 ms bring one new read, not three.
  for (const id of [1, 2, 3]) send('sessions:analysis-changed', { kind: 'session', id });
  await vi.advanceTimersByTimeAsync(1499);
  expect(getSessions).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(getSessions).toHaveBeenCalledTimes(2);
  expect(unanalyzedSessionsStore.getState().ids).toEqual([2, 1]);
  // The same array, so `load` answered from what is kept.
  expect((await sessionLists.load())!.sessions).toBe(stored);
  expect(getSessions).toHaveBeenCalledTimes(2);
});

test('titles are asked for once each, three at a time', async () => {
  stored = [1, 2, 3, 4, 5, 6].map(id => session(id, { title: id === 6 ? 'Known' : null }));
  // Session 1 gets its title at once and frees its slot. A pending answer holds the slot until the
  // title is sent or 10 seconds have passed.
  const detectTitle = vi.fn(async (id: number) =>
    id === 1
      ? { success: true as const, title: 'Kept', cached: true as const }
      : { success: true as const, pending: true as const },
  );
  const { send } = openBridge({ watcher: { detectTitle } });
  const { followSessions, knownSessions, sessionLists } = await import('./sessionsStore');
  const { detectTitles } = await import('./titleDetection');
  followSessions();
  await sessionLists.load();
  detectTitles(stored);
  detectTitles(stored);
  await vi.advanceTimersByTimeAsync(0);
  expect(detectTitle.mock.calls.flat()).toEqual([1, 2, 3, 4]); // the first was answered at once

  // This both puts the title into the list and frees a slot, so that 5 follows. Session 6 has a
  // title and is never asked for.
  send('watcher:session-title-detected', { sessionId: 3, title: 'Found', confidence: 1 });
  await vi.advanceTimersByTimeAsync(0);
  expect(detectTitle.mock.calls.flat()).toEqual([1, 2, 3, 4, 5]);
  expect(knownSessions().sessions.map(({ title }) => title)).toEqual(['Kept', null, 'Found', null, null, 'Known']);
});
