import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { startLocalService } from '../../localService/service';
import { requestsTo } from '../../testing/localService';
import type { Services } from '../services';
import { createTitleDetection } from './titleDetection';

for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
const rawHand = JSON.stringify({ header: { gametype: 'tournament' } });

test('titles are asked for three at a time, stored and told; one that fails holds up no other', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const service = await startLocalService({ folder, isTest: true });
  const updateSession = vi.fn();
  const send = vi.fn();
  const services = {
    outside: Promise.resolve({ serviceUrl: service.url }),
    db: { updateSession },
    window: { send },
  } as unknown as Services;

  // Has to come before the first detection, or requests would escape the count.
  const mostAtOnce = countRequests();
  const { detectInBackground } = createTitleDetection(services);
  // Session ids are index plus one, so the entry without a hand is session 2, the one that gets no
  // title.
  const hands = [rawHand, 'no hand', rawHand, rawHand, rawHand];
  // Each is asked for twice, as the import and the page do.
  for (const [index, hand] of [...hands.entries(), ...hands.entries()]) {
    // In the second round sessions 1 to 3 are already running and are skipped, while 4 and 5 only
    // replace their waiting entries. Ten calls thus make five requests.
    detectInBackground({ sessionId: index + 1, rawHand: hand, fileName: 'a' });
  }
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(4));
  expect(mostAtOnce()).toBe(3);
  expect(await requestsTo(service.url)).toHaveLength(5);
  // Sorted, because answers may arrive in another order than the questions.
  expect(updateSession.mock.calls.map(([id]) => id).sort()).toEqual([1, 3, 4, 5]);
  expect(send).toHaveBeenCalledWith('watcher:session-title-detected', {
    sessionId: 5,
    title: 'Tournament',
    confidence: 1,
  });
  await service.stop();
  rmSync(folder, { recursive: true });
});

test.each([
  ['is gone', undefined, [], { success: false, error: 'Session not found' }],
  ['has a title', { title: 'Sunday' }, [], { success: true, title: 'Sunday', cached: true }],
  ['has no hands', { title: null }, [], { success: false, error: 'No hands found for session' }],
  ['has hands', { title: null }, [{ raw_data: rawHand }], { success: true, pending: true }],
])('the title of a session that %s', (_name, session, hands, answer) => {
  // No service address is given, so the background request of the last case ends without asking
  // anyone.
  const db = { getSession: () => session, getHands: () => hands };
  expect(createTitleDetection({ db } as unknown as Services).detectTitle(1)).toEqual(answer);
});

/** Answers how many requests of this process were ever under way together. */
function countRequests() {
  // Taken before the spy replaces it; otherwise the mock would call itself without end.
  const { fetch } = globalThis;
  let running = 0;
  let most = 0;
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (...args) => {
    running += 1;
    most = Math.max(most, running);
    // Counts down after a failure too, so that a failed request doesn't seem to be still running.
    return fetch(...args).finally(() => {
      running -= 1;
    });
  });
  return () => most;
}
