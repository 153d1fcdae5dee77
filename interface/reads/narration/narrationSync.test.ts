/*
 * Tests how the narration sync polls, with fake timers and a stubbed `fetch` that plays back a
 * list of statuses. Requests land in `asked` and callbacks in `told`, so a test compares both with
 * what it expects after moving the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../../testing/pageBridge';
import { outside } from '../../service';
import { createNarrationSync } from './narrationSync';

/** How the comments stand, each time that the service is asked. */
let answers: string[] = [];
let asked: string[] = [];
/**
 * Statuses and retry flags share one list, so that their order can be checked: true comes first
 * and false last.
 */
let told: (string | boolean | undefined)[] = [];
let handId = 0;

beforeEach(() => {
  vi.useFakeTimers();
  // A new id for each test keeps what is remembered about a hand from reaching the next one.
  // Within a test the id stays the same.
  handId += 1;
  [answers, asked, told] = [[], [], []];
  givePageBridge({ auth: { getToken: async () => ({ success: true, token: 'secret' }) } });
  outside.serviceUrl = 'http://service';
  vi.stubGlobal('fetch', async (_url: string | URL, { method = 'GET' } = {}) => {
    asked.push(method);
    // Each request uses up one answer. Once the list is empty the status is undefined.
    const narration = { status: answers.shift() };
    // The two methods answer in different shapes: a POST has the narration at the top, a GET has
    // it inside the analysis.
    return Response.json(method === 'POST' ? { narration } : { data: { analysis: { snapshots: [], narration } } });
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const sync = () =>
  createNarrationSync({
    handId: String(handId),
    sessionId: null as never,
    take: ({ narration }) => void told.push(narration?.status),
    shown: () => ({ snapshots: [] }) as never,
    tellRetrying: isRetrying => void told.push(isRetrying),
  });

// At 3.9 seconds only the POST has gone out. Over the next minute two GETs bring 'running' and
// 'ready', and the count of three shows that polling ends there.
test('comments that are written again are looked for every four seconds until they are there', async () => {
  answers = ['queued', 'running', 'ready'];
  void sync().retry();
  await vi.advanceTimersByTimeAsync(3900);
  expect([asked, told]).toEqual([['POST'], [true, 'queued']]);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(told).toEqual([true, 'queued', 'running', 'ready', false]);
  expect(asked).toHaveLength(3);
});

// `asked` is not emptied halfway, so the POST in the last check is the one from the first half.
// The two `lookOnce` calls come from separate syncs of one hand, yet only one GET may follow.
test('nobody asks for a hand any more that has left the view, nor twice for one without comments', async () => {
  answers = ['queued', 'queued'];
  const left = sync();
  void left.retry();
  await vi.advanceTimersByTimeAsync(100);
  left.stop();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(asked).toEqual(['POST']);

  answers = ['failed'];
  await sync().lookOnce();
  await sync().lookOnce();
  expect(asked).toEqual(['POST', 'GET']);
});
