/*
 * Runs the study of sitting 3 against a faked page bridge, faked service reads and a fake clock.
 * Before each test a fresh study is created and followed. A test then sets what the bridge and the
 * service answer, sends study events through the bridge or moves the clock, and reads the result
 * from the study's store. The last two tests need none of this and call plain functions on plain
 * values.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { StudyHandSyncResult } from '../../bridge/requests/analysis';
import { selectStudyHands } from '../../study/selectStudyHands';
import { givePageBridge } from '../../testing/pageBridge';
import { apiClient } from '../service';
import { StudyApiError } from '../solves/solverClient';
import { studyClient } from '../solves/studyClient';
import { createSessionStudy } from './createSessionStudy';
import { skippedHandsText } from './sessionStudy';

vi.spyOn(console, 'warn').mockReturnValue();

const COUNTS = { total: 2, ready: 1, failed: 0, unsupported: 0 };
const running = { status: 'running' as const, counts: COUNTS, hands: [] };
const done = { ...running, status: 'done' as const };
const bridge = {
  getServerSession: vi.fn(),
  followStudy: vi.fn(async () => ({ success: true as const, remoteSessionId: '5' })),
  syncStudyHand: vi.fn(async (_container: unknown, remoteHandId: string) => ({
    success: true as const,
    localHandId: 7,
    remoteHandId,
    analysis: null,
  })),
  analyzeSitting: vi.fn(),
};
const onHandSynced = vi.fn<(hand: StudyHandSyncResult) => void>();
/**
 * By default no hand counts as complete, so none is passed over when hands are stored.
 */
const isHandComplete = vi.fn((_id: string) => false);
const found = (session: object, grown = false) =>
  bridge.getServerSession.mockResolvedValue({ session, grown, isReachable: true });
const readStatus = vi.spyOn(studyClient, 'sessionStatus');

let study: ReturnType<typeof createSessionStudy>;
let stop: () => void;
let send: ReturnType<typeof givePageBridge>['send'];
// The fake clock and the bridge are in place before the study is created and followed, so whatever
// it schedules or asks for meets the fakes. Clearing the mocks forgets their calls but not their
// answers, which is why the session and the status are set again here.
beforeEach(() => {
  vi.useFakeTimers();
  vi.clearAllMocks();
  ({ send } = givePageBridge({ analysis: bridge as never }));
  found({});
  readStatus.mockResolvedValue(running);
  study = createSessionStudy({ kind: 'sitting', id: 3 }, { onHandSynced, isHandComplete });
  stop = study.follow();
});
// The study is stopped while the fake clock still runs, so timers it has set are ended on the
// clock they belong to.
afterEach(() => {
  stop();
  vi.useRealTimers();
});

/**
 * Moving the clock by 0 ms lets waiting promises and timers that are due now finish, without
 * reaching a later poll.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);
const shown = () => study.store.getState();
/**
 * The origin is spread after the default ids, so a test can send an event that belongs to another
 * container.
 */
const tell = (type: string, data: object, origin = {}) =>
  send('analysis:studyEvent', {
    localSessionId: 3,
    containerKind: 'sitting',
    remoteSessionId: '5',
    ...origin,
    type,
    data,
  } as never);

test('a new upload is read, studied and done, and can be studied again when it has grown', async () => {
  bridge.analyzeSitting.mockResolvedValue({ success: true, remoteSessionId: '5', handCount: 2, reused: false });
  // Not awaited at first, so the state in between can be seen. A second start during that time
  // answers null.
  const start = study.start();
  expect(shown()).toMatchObject({ starting: true, started: false });
  expect(await study.start()).toBeNull();
  await start;
  expect(shown()).toMatchObject({ starting: false, parsing: true, remoteSessionId: '5' });

  tell('started', running, { containerKind: 'session' }); // the session with the same number
  expect(shown().started).toBe(false);
  tell('started', running);
  expect(shown()).toMatchObject({ parsing: false, status: { status: 'running', counts: COUNTS } });
  // The counts of the event replace the earlier ones, so ready goes from 1 to 2. The synced event
  // after it brings only the session's analysis and leaves the status as it is.
  tell('done', { counts: { ...COUNTS, ready: 2 } });
  tell('synced', { sessionAnalysis: { sessionScore: 70 } });
  expect(shown()).toMatchObject({
    status: { status: 'done', counts: { ready: 2 } },
    sessionAnalysis: { sessionScore: 70 },
  });

  // hearStart reports parsing only when there is no live study. The finished one must therefore be
  // dropped before this answer is taken in, or the new upload would still look done.
  bridge.analyzeSitting.mockResolvedValue({ success: true, remoteSessionId: '6', handCount: 3, reused: false });
  await study.start();
  expect(shown()).toMatchObject({ parsing: true, started: false, status: null, remoteSessionId: '6' });
});

test.each([
  [{ success: false, error: 'Sign in first', code: null }, 'Sign in first'],
  [{ success: false, error: '', code: null }, 'Could not start Study.'],
])('a start that answers %o can be tried again', async (answer, error) => {
  bridge.analyzeSitting.mockResolvedValue(answer);
  await study.start();
  expect(shown()).toMatchObject({ starting: false, error });
  // An error event without a message gets the default text, which replaces the error of the failed
  // start.
  tell('error', {});
  expect(shown().error).toBe('Study could not start.');
});

test('who comes back in the middle of a study sees how far its hands are', async () => {
  found({ status: 'processed', study: running });
  // One fake serves both reads of a hand: a path that ends in /spot gets the spot, any other path
  // the snapshots.
  vi.spyOn(apiClient, 'get').mockImplementation((async (path: string) => {
    const spot = { line: 'BTN opens', library: { result: 'new' } };
    const snapshots = [
      { street: 'preflop', status: 'unsupported' },
      { street: 'flop', status: 'ready' },
      { street: 'turn', status: 'running' },
    ];
    return { data: path.endsWith('/spot') ? { spot } : { snapshots } };
  }) as never);
  // No step event is sent in this test, so the steps of hand a can come only from these reads. The
  // snapshot status running has to show as solving.
  readStatus.mockResolvedValue({ ...running, hands: [{ handId: 'a', status: 'running' }] });
  study.setRemoteSession('5');
  await settle();
  expect(shown().steps.a).toMatchObject({
    spot: { line: 'BTN opens' },
    library: { result: 'new' },
    streets: { streets: { flop: 'ready', turn: 'solving' } },
  });
});

test('a hand is known as soon as its study begins, and is stored once for each stage that nobody else stores', async () => {
  // The remote id is the second argument of each call. Repeated and failed calls are counted too.
  const syncedHands = () => bridge.syncStudyHand.mock.calls.map(([, id]) => id);
  // A running hand gives the key a:begun, which leads to the first call.
  tell('hand', { handId: 'a', phase: 'prepared', status: 'running' });
  await settle();
  expect(onHandSynced).toHaveBeenCalledWith({ localHandId: 7, remoteHandId: 'a', analysis: null });
  tell('step', { handId: 'a', step: 'library', result: 'new' });
  // The key a:scored is marked as handled without a call, and it later makes a:final needless too.
  // The narrating event after it changes only the narration, so the phase stays scored.
  tell('hand', { handId: 'a', phase: 'scored', status: 'ready' });
  tell('hand', { handId: 'a', phase: 'narrating', status: 'ready' });
  expect(shown().status!.live.a).toMatchObject({ status: 'ready', phase: 'scored', narration: 'running' });
  expect(shown().steps.a).toMatchObject({ library: { result: 'new' }, scoredAt: expect.any(Number) });
  tell('comment', { handId: 'a', snapshotIndex: 1, streetComment: 'Fold.' });
  expect(shown().status!.live.a!.comments).toMatchObject({ 1: { streetComment: 'Fold.' } });

  // Only the first call for b fails. Its key b:refused has to be tried again later.
  bridge.syncStudyHand.mockRejectedValueOnce(new Error('Gone'));
  tell('hand', { handId: 'b', phase: 'prepared', status: 'unsupported' });
  await settle();
  expect(syncedHands()).toEqual(['a', 'b']);
  // Hand c is known only from this list. Being ready without a phase gives c:prepared, and the end
  // of the study gives c:final, so it is stored twice. Hand b is tried once more, and a needs
  // nothing.
  readStatus.mockResolvedValue({ ...done, hands: [{ handId: 'c', status: 'ready' }] });
  await vi.advanceTimersByTimeAsync(8000);
  // The one that failed, and the one whose events were lost.
  expect(syncedHands()).toEqual(['a', 'b', 'b', 'c', 'c']);
});

test('a study that goes on from an earlier run is followed, and ends with a list of the service when the event is lost', async () => {
  found({ study: running });
  study.setRemoteSession('5');
  await settle();
  expect(shown()).toMatchObject({ started: true, status: { status: 'running' } });
  expect(bridge.followStudy).toHaveBeenCalledWith({ kind: 'sitting', id: 3 });
  tell('progress', { counts: COUNTS });

  // Failed reads set progressError and leave error alone, because the study itself goes on and
  // stays started.
  readStatus.mockRejectedValue(new TypeError('Failed to fetch'));
  await vi.advanceTimersByTimeAsync(30_000);
  expect(shown()).toMatchObject({ progressError: 'Could not read Study progress.', error: null, started: true });
  const asked = readStatus.mock.calls.length;
  // The reads fall at 0, 1, 3, 7, 15 and 23 seconds. After another pause of 8 the next one would
  // come at 31, beyond the 30 seconds that have passed.
  expect(asked).toBe(6); // at once, and after pauses of 1, 2, 4, 8 and 8 seconds
  readStatus.mockResolvedValue(done);
  await vi.advanceTimersByTimeAsync(60_000);
  // One read that says done ends the polling: a whole minute brings no second one, although no
  // done event was sent.
  expect(readStatus).toHaveBeenCalledTimes(asked + 1);
  expect(shown()).toMatchObject({ progressError: null, status: { status: 'done' } });
});

test('a hand that was graded while the application was closed is stored as soon as its study is heard of', async () => {
  found({ study: running });
  isHandComplete.mockImplementation(id => id === 'stored');
  const graded = { status: 'ready' as const, phase: 'narrated' as const };
  // Both hands are past the prepared phase and no event told of them, so each gets a missed key.
  // For the hand named stored it is needless, since that hand is complete. The other is stored
  // once, however often the list is read in these 20 seconds.
  readStatus.mockResolvedValue({ ...running, hands: ['stored', 'new'].map(handId => ({ handId, ...graded })) });
  study.setRemoteSession('5');
  await vi.advanceTimersByTimeAsync(20_000);
  expect(bridge.syncStudyHand.mock.calls.map(([, id]) => id)).toEqual(['new']);
  // Put back by hand, because clearing the mocks before the next test would keep this
  // implementation.
  isHandComplete.mockReturnValue(false);
});

test('a study that is gone can be started anew', async () => {
  found({ study: running });
  // Unlike a lost connection, a 404 is final: the status is read once and not again within the
  // minute. The study no longer counts as started.
  readStatus.mockRejectedValue(new StudyApiError('No such study', 404, 'NO_STUDY'));
  study.setRemoteSession('5');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(readStatus).toHaveBeenCalledTimes(1);
  expect(shown()).toMatchObject({ started: false, progressError: 'Could not read Study progress.' });
});

// The columns are grown, started and the analysis shown. A finished study counts only while the
// session is as it was uploaded. Once it has grown, its score of 60 is withheld and the study can
// be started again.
test.each([
  [false, true, { sessionScore: 60 }],
  [true, false, null],
])('a study that is done, of a session that has grown: %s', async (grown, started, sessionAnalysis) => {
  found({ study: done, analysis: { sessionScore: 60 } }, grown);
  study.setRemoteSession('5');
  await settle();
  expect(shown()).toMatchObject({ grown, started, sessionAnalysis });
});

test('hands that were played for something are studied, or else all that were played', () => {
  const hand = (isVPIP: boolean, sawFlop: boolean, bb: number) => ({ info: { isVPIP, sawFlop }, totalPot: { bb } });
  const [worthwhile, small, checked, folded] = [
    hand(true, true, 5),
    hand(true, true, 4.9),
    hand(false, true, 9),
    hand(false, false, 9),
  ];
  // The pot limit includes 5 bb, so 4.9 falls just short. The checked hand has a pot of 9 but was
  // not played voluntarily.
  expect(selectStudyHands([small, checked, folded, worthwhile])).toEqual([worthwhile]);
  // With no hand that meets the full test, the small and the checked one are taken instead. The
  // folded one has neither flag and stays out.
  expect(selectStudyHands([small, checked, folded])).toEqual([small, checked]);
  // A locked hand is left out even though it equals the chosen one in everything else.
  const locked = { ...worthwhile, analysis: { studyLocked: true } };
  expect(selectStudyHands([small, locked, worthwhile])).toEqual([worthwhile]);
});

test('hands that were skipped are counted in words', () => {
  expect(skippedHandsText(1)).toMatch(/^1 hand in this upload .* and was skipped/);
  expect(skippedHandsText(3)).toMatch(/^3 hands in this upload .* and were skipped/);
});
