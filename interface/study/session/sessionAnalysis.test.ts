/*
 * Drives the session analysis through a mocked page bridge and checks three paths: loading what is
 * stored, taking in live events, and starting an analysis. Each case builds its own store, while
 * the mocks and the replay store are shared, so the shared moments are emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../../testing/pageBridge';
import { replayStore } from '../../table';
import { createSessionAnalysis } from './useSessionAnalysis';

const MOMENT = { handId: 'b', handIndex: 7 };
const stored = {
  isSessionAnalyzed: vi.fn(async () => ({ success: true, isAnalyzed: true })),
  getMilestones: vi.fn(async () => ({ success: true, milestones: [MOMENT] })),
  getSessionAnalysis: vi.fn(async () => ({ success: true, analysis: { sessionScore: 80 } })),
  analyzeSession: vi.fn(async () => ({ success: true, handCount: 12 })),
  analyzeSitting: vi.fn(async () => ({ success: false, error: 'Sign in first', code: 'AUTH' })),
};
let send: (channel: string, event: object) => void;
beforeEach(() => {
  send = givePageBridge({ analysis: stored } as never).send as never;
  replayStore.getState().setMilestones([]);
});

test('what is stored is shown, unless another session is shown by then', async () => {
  const session = createSessionAnalysis(5, false);
  const stop = session.follow()!;
  await vi.waitFor(() => expect(session.store.getState().sessionAnalysis).toEqual({ sessionScore: 80 }));
  expect(session.store.getState()).toMatchObject({ status: 'complete', isAnalyzed: true, milestones: [MOMENT] });
  expect(replayStore.getState().milestones).toEqual([MOMENT]);
  stop();

  // The second half leaves at once: `follow()` starts the load, and the function it gives is
  // called before any answer is in.
  replayStore.getState().setMilestones([]);
  const left = createSessionAnalysis(6, true);
  left.follow()!();
  // A dropped load still runs through its calls, so the second call of the last one shows that the
  // earlier answers have come and were ignored.
  await vi.waitFor(() => expect(stored.getSessionAnalysis).toHaveBeenCalledTimes(2));
  expect(stored.isSessionAnalyzed).toHaveBeenLastCalledWith({ kind: 'sitting', id: 6 });
  expect([left.store.getState().status, replayStore.getState().milestones]).toEqual(['idle', []]);
});

test('hands are listed as they come, each once', () => {
  const { store, follow } = createSessionAnalysis(5, false);
  // This starts a load, too, but nothing below is awaited, so its answers are not in when the
  // checks run and `status` is still 'idle'.
  follow();
  const hand = {
    localSessionId: 5,
    handId: 'a',
    total: 3,
    progress: 1,
    analysis: { headline: 'A fold too many', tlDr: 'Call.' },
    milestone: { handId: 'a', handIndex: 2, details: 'AhKd from BTN, 3-bet pot' },
  };
  // Sent twice, the hand counts twice in `progress` and `completedHands` but is listed once. The
  // event of session 6 is dropped before it reaches the state.
  send('analysis:handComplete', hand);
  send('analysis:handComplete', hand);
  send('analysis:handComplete', { ...hand, localSessionId: 6, handId: 'other' });
  send('analysis:sessionStatus', { localSessionId: 5, status: 'complete', study: true }); // the study has its own state
  expect(store.getState()).toMatchObject({
    status: 'idle',
    progress: { current: 2, total: 3 },
    completedHands: [1, 1],
  });
  expect(store.getState().streamingHands).toEqual([
    expect.objectContaining({ handId: 'a', tldr: 'Call.', heroCards: ['Ah', 'Kd'], heroPos: 'BTN' }),
  ]);
  expect(store.getState().milestones).toHaveLength(1);
});

test('starting an analysis says how it went', async () => {
  const session = createSessionAnalysis(5, false);
  // Nothing follows this store, so the total of 12 can only come from `handCount` in the answer.
  await session.startAnalysis();
  expect(session.store.getState()).toMatchObject({ status: 'analyzing', progress: { total: 12 } });
  const sitting = createSessionAnalysis(5, true);
  await sitting.startAnalysis();
  expect(sitting.store.getState()).toMatchObject({ status: 'error', error: 'Sign in first', errorCode: 'AUTH' });
});
