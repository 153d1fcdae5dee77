/*
 * Plays 24 minutes on a faked clock and measures the pauses between two reads of a session, which
 * createRounds decides.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { createSessionStudies } from './sessionStudies';

afterEach(() => void vi.useRealTimers());

test.each([
  ['a file that is being read', { status: 'processing' }, [4, 4, 4], 4],
  ['a study under way', { status: 'processed', study: { status: 'running' } }, [4, 6, 9], 60],
])('the pauses between two looks at %s', async (_name, session, firstS, laterS) => {
  vi.useFakeTimers();
  const askedAtMs: number[] = [];
  const readServerSession = async () => {
    askedAtMs.push(Date.now());
    return session;
  };
  const studies = createSessionStudies({
    containers: {
      db: () => ({ getDueStudies: () => [{ container: {}, remoteSessionId: '5' }], getAbandonedStudies: () => [] }),
    },
    uploads: { readServerSession },
    realtime: { initialize: async () => {} },
    events: { follow: () => '', tellStatus: () => {} },
  } as never);
  const pausesS = () => askedAtMs.slice(1).map((atMs, index) => (atMs - askedAtMs[index]!) / 1000);

  studies.lookAfterStudies();
  await vi.advanceTimersByTimeAsync(14 * 60_000);
  expect(pausesS().slice(0, 3)).toEqual(firstS);
  expect(pausesS().at(-1)).toBe(laterS);
  // At 14 minutes the file is still within the 15 in which it counts as due soon, so each pause is
  // 4 s. After that they grow by half each time, 6, 9, 13.5 and so on, up to 60.
  await vi.advanceTimersByTimeAsync(10 * 60_000); // a file that isn't read by now may never be
  expect(pausesS().at(-1)).toBe(60);
  studies.endRounds();
});
