/*
 * Drives the hydration on fake timers and a stubbed fetch, so that the pause before a question and
 * the 500 ms before its answer pass only as a test moves the clock. The stub notes the hand ids in
 * `asked` and takes its replies from `answer`, which a test may replace before it opens a replay.
 * The cache and the requests under way belong to the hydrating module and outlive a test, so the
 * replay tests take their ids from `newHand`. The cache itself is tried at the end on a small one
 * of its own.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../../testing/pageBridge';
import { createReplay, type HandAnalysisRecord } from '../../replay';
import { outside } from '../../service';
import { hydrateSolverData, lacksSolverData } from './hydrateSolverData';
import { createSolverDataCache } from './solverDataCache';

const SOLVED = { optimalStrategy: { recommendedAction: { action: 'Check' } } };
/**
 * A reference without a solver block is what counts as lacking. The index is the same as that of
 * the answered snapshot.
 */
const apart = (): HandAnalysisRecord => ({ snapshots: [{ index: 4, street: 'FLOP', solverRef: { version: 'v2' } }] });

let asked: string[];
/** What is answered, a moment after the question. */
let answer: (handId: string) => object;
/**
 * Not set back between tests: an id used twice would be answered from the shared cache, and no
 * question would be seen.
 */
let hands = 0;
/** A hand that nobody has asked for yet. */
const newHand = () => `hand${hands++}`;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  givePageBridge({ auth: { getToken: async () => ({ success: true, token: 'secret' }) } });
  outside.serviceUrl = 'http://service.test';
  asked = [];
  answer = () => ({ status: 'success', data: { snapshots: [{ index: 4, solver: SOLVED }] } });
  vi.stubGlobal('fetch', ({ pathname }: URL, { signal }: RequestInit) => {
    // "/v1/hands/hand0/solver" splits into an empty piece, "v1", "hands", "hand0" and "solver", so
    // the id is at 3.
    const handId = pathname.split('/')[3]!;
    asked.push(handId);
    return new Promise((resolve, reject) => {
      // Rejecting with the signal's reason, as a real fetch does, is what lets a waiting reader
      // tell a request given up from one that failed.
      signal!.addEventListener('abort', () => reject(signal!.reason));
      setTimeout(() => resolve(Response.json(answer(handId))), 500);
    });
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

function open(handId: string, analysis = apart()) {
  const replay = createReplay();
  const show = (_id: string, record = apart()) => replay.getState().initializeWithHand({ _id }, [], record);
  show(handId, analysis);
  const solver = () => replay.getState().analysisData?.snapshots?.[0]?.solver;
  return { replay, show, solver, stop: hydrateSolverData(replay) };
}

test('only the hand on which the player stays is asked for, and only once', async () => {
  const [first, second] = [newHand(), newHand()];
  const { show, solver } = open(first);
  // 100 ms is short of the 120 that count as staying, so the first hand is dropped unasked and the
  // wait begins anew for the second. After 119 ms still nothing is asked; the next 600 cover the
  // last one and the 500 of the answer.
  await vi.advanceTimersByTimeAsync(100);
  show(second);
  await vi.advanceTimersByTimeAsync(119);
  expect(asked).toEqual([]);
  await vi.advanceTimersByTimeAsync(600);
  expect([asked, solver()]).toEqual([[second], SOLVED]);

  // A new record of the same hand lacks the solver again. It is filled from the cache within this
  // call, so the clock need not move.
  show(second, { ...apart(), tlDr: 'A comment has arrived' });
  expect([asked, solver()]).toEqual([[second], SOLVED]);
});

test('who waits for the request of another asks himself when that one is given up', async () => {
  const handId = newHand();
  const left = open(handId);
  const waiting = open(handId);
  // Both waits end at 120 ms, but the second finds the request of the first under way and joins
  // it.
  await vi.advanceTimersByTimeAsync(200);
  expect(asked).toEqual([handId]);
  left.stop();
  await vi.advanceTimersByTimeAsync(600);
  expect([asked, waiting.solver(), left.solver()]).toEqual([[handId, handId], SOLVED, undefined]);
});

test.each<[string, object, string | undefined]>([
  ['a study', { version: 'v3', snapshots: [] }, undefined],
  ['a refusal', { status: 'error' }, 'Failed to fetch solver data'],
  ['data that lacks the decision', { status: 'success', data: { snapshots: [] } }, undefined],
])('%s changes nothing, and is not asked for again', async (_name, body, failure) => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  answer = () => body;
  const { solver } = open(newHand());
  await vi.advanceTimersByTimeAsync(5000);
  expect([asked.length, solver()]).toEqual([1, undefined]);
  expect(log.mock.calls[0]?.[1]?.message).toBe(failure);
});

test.each<[string, HandAnalysisRecord, boolean]>([
  ['an empty solver block', { snapshots: [{ solverRef: { version: 'v2' }, solver: {} }] }, true],
  ['one with content', { snapshots: [{ solverRef: { version: 'v2' }, solver: SOLVED }] }, false],
  ['no reference', { snapshots: [{}] }, false],
  ['ranges kept apart', { playerRangeRefs: { BTN: 'x' }, playerRanges: {} }, true],
  ['a study', { snapshots: [{ solverRef: { version: 'v3' } }] }, false],
])('%s: does it lack solver data?', (_name, analysis, lacks) => expect(lacksSolverData(analysis)).toBe(lacks));

test('hands are held for a while, and the oldest leave when there is no room', () => {
  const data = (text: string) => ({ playerRanges: text });
  const size = JSON.stringify(data('12345')).length;
  const cache = createSolverDataCache({ mostHeld: 2 * size, lastsMs: 1000 });
  const held = () => ['a', 'b', 'c'].filter(id => cache.get(id));
  // Setting 'a' again moves it behind 'b'. Two entries fill the cache exactly, so 'c' pushes out
  // 'b', by then the oldest.
  for (const id of ['a', 'b', 'a', 'c']) cache.set(id, data('12345'));
  expect(held()).toEqual(['a', 'c']);
  vi.advanceTimersByTime(1001);
  expect(held()).toEqual([]);
  cache.set('b', data('12345'));
  cache.set('a', data('x'.repeat(3 * size)));
  expect(held()).toEqual(['a']);
});
