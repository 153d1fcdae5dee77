/*
 * Runs the trainer against a stubbed service, storage and page bridge, and checks what it requests
 * and what its store holds afterwards. Most tests start a trainer, wait for a spot, then answer it
 * or go on. An answer already sends the request for the next spot, so the moment at which a test
 * swaps `deal` decides which request meets the new behaviour.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CoachChatRequest, DrillSpot } from '../../bridge/service';
import { SPOT_IN_WORK } from '../../drills/drillSpot';
import { givePageBridge } from '../../testing/pageBridge';
import { replayStore } from '../replay';
import { outside } from '../service';
import { isCoachNudgeEligible, markCoachAsked } from './coach/coachNudge';
import { suggestDrillQuestions } from './coach/suggestedQuestions';
import { drillWishes } from './SpotTrainerPage';
import { canAnswer, createTrainer, type Trainer } from './trainer';

const SPOT: DrillSpot = {
  _id: '',
  concept: 'cbet-ip',
  street: 'FLOP',
  board: ['Ks', '8h', '3d'],
  heroCards: 'Ah8c',
  heroPosition: 'BTN',
  villainPosition: 'BB',
  potType: 'SRP',
  gameType: 'cash',
  effectiveStackBB: 100,
  stackBB: 97.5,
  potBB: 5.5,
  actionHistory: ['check'],
  comboStrategy: {
    topActions: [
      { action: 'bet 18', freq: 70 },
      { action: 'check', freq: 30 },
    ],
  },
};

/** What the trainer has asked for, and what the service says to the next request for a spot. */
let asked: { path: string; query: Record<string, string>; body: unknown }[];
let deal: () => Response | Promise<Response>;
let trainer: Trainer;
/**
 * `afterEach` calls this without a check, so a test that starts no trainer sets an empty function.
 */
let stop: () => void;

beforeEach(() => {
  // Numbers each spot dealt, so that ids and boards show which request brought them.
  let dealt = 0;
  asked = [];
  deal = () => Response.json({ ...SPOT, _id: `spot${++dealt}`, boardSig: `board${dealt}` });
  outside.serviceUrl = 'http://service';
  // With the animation off all rows show at once, and a test can answer as soon as the spot is
  // there.
  const stored = new Map<string, string>([['drill-animate-decisions', 'false']]);
  const storage = {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => stored.set(key, text),
  };
  vi.stubGlobal('localStorage', storage);
  vi.stubGlobal('sessionStorage', storage);
  vi.stubGlobal('location', { hash: '#/drill', search: '' });
  vi.stubGlobal('fetch', async (address: URL, { body }: RequestInit) => {
    const path = address.pathname;
    asked.push({ path, query: Object.fromEntries(address.searchParams), body: body && JSON.parse(String(body)) });
    if (path === '/v1/drill/next') return deal();
    // The coach never replies, so a test sees the talk as it stands while an answer is pending.
    return path === '/v1/coach/chat' ? new Promise(() => {}) : Response.json({});
  });
  const preferences = { getPreference: async () => null, setPreference: async () => ({ success: true as const }) };
  givePageBridge({ auth: { getToken: async () => ({ success: true, token: 'secret' }) }, db: preferences });
  for (const method of ['error', 'debug', 'warn'] as const) vi.spyOn(console, method).mockImplementation(() => {});
  // Comes after the stubs, because creating the trainer already reads the animation setting from
  // storage.
  trainer = createTrainer();
});
afterEach(() => {
  stop();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const state = () => trainer.store.getState();
const until = (holds: () => unknown) => vi.waitFor(() => expect(holds()).toBeTruthy());
/**
 * The old spot stays in the state while the next one loads, so its id alone wouldn't show that
 * loading is over.
 */
const spotIs = (id: string) => until(() => state().spot?._id === id && !state().isLoading);
const askedFor = (path: string) => asked.filter(request => request.path === path);

test('the next spot is asked for while the player reads, without what he has had', async () => {
  stop = trainer.start({ concept: 'cbet-ip', stackDepth: '100bb' });
  await spotIs('spot1');
  expect(replayStore.getState().hand).toBeNull(); // the page's own replay is left alone

  trainer.next(); // he hasn't answered
  trainer.answer('Bet 18', 1.8);
  // Ignored, since the spot has its answer. That is why the total below is 1 and just one result
  // is submitted.
  trainer.answer('Check', null);
  expect(state()).toMatchObject({
    session: { total: 1, correct: 1, streak: 1, excludeIds: ['spot1'], excludeBoards: ['board1'] },
    answer: { action: 'Bet 18', sizingResult: 'correct' },
  });
  // This second request comes from `answer`, before anybody has called `next`.
  await until(() => askedFor('/v1/drill/next').length === 2);
  trainer.next();
  // Dropped, because the call before it has already set `isLoading`.
  trainer.next();
  await spotIs('spot2');
  // Two requests are enough for two spots: `next` builds the same query as the one sent ahead and
  // takes over its result.
  expect(askedFor('/v1/drill/next').map(({ query }) => query)).toEqual([
    { concept: 'cbet-ip', stackDepth: '100bb' },
    { concept: 'cbet-ip', stackDepth: '100bb', exclude: 'spot1', excludeBoards: 'board1' },
  ]);
  expect(askedFor('/v1/drill/spot1/submit').map(({ body }) => body)).toEqual([
    {
      selectedAction: 'Bet 18',
      selectedSizeBB: 1.8,
      sizingResult: 'correct',
      sizingDeviation: 0,
      sessionId: state().session.sessionId,
    },
  ]);
});

test('a spot that cannot be had leaves the answered one, says why, and can be asked for again', async () => {
  stop = trainer.start({ concept: 'random' });
  await spotIs('spot1');
  // Kept for its counter. The failures below bypass it, so the next spot it deals is spot2.
  const dealAgain = deal;
  // Set before the answer, so that the request sent ahead fails too. That failure is only logged;
  // the player reads about the one that follows when `next` asks again.
  deal = () => Promise.reject(new TypeError('fetch failed'));
  trainer.answer('Check', null);
  trainer.next();
  await until(() => state().failure);
  expect(state()).toMatchObject({
    spot: { _id: 'spot1' },
    answer: { action: 'Check' },
    failure: { text: "The service can't be reached. Try again in a moment.", isNothingLeft: false },
  });
  // The status 404 sets `isNothingLeft`, and the text shown is the service's own.
  deal = () => Response.json({ message: 'No spot is left' }, { status: 404 });
  trainer.next();
  await until(() => state().failure?.isNothingLeft);
  expect(state().failure!.text).toBe('No spot is left');
  deal = dealAgain;
  trainer.next();
  await spotIs('spot2');
  expect(state()).toMatchObject({ answer: null, failure: null });
});

test('while the service is at work on a spot the player reads so, and gets it without asking again', async () => {
  stop = trainer.start({});
  await spotIs('spot1');
  const dealNow = deal;
  const message = 'Your next spot is still being worked out';
  const inWork = () => Response.json({ message, code: SPOT_IN_WORK }, { status: 503 });
  // The trainer asks again right after such a refusal, so the 10 ms keep its loop from running
  // without a pause.
  deal = () => new Promise(resolve => setTimeout(() => resolve(inWork()), 10));
  trainer.answer('Check', null);
  trainer.next();
  await until(() => state().inWork === message && state().isLoading);
  // Nobody calls `next` again here; the loop that is still running picks up the spot.
  deal = dealNow;
  await spotIs('spot2');
  expect(state().failure).toBeNull();
});

test('a request that is lost is given up after a while, and the player reads so', async () => {
  stop = trainer.start({});
  await spotIs('spot1');
  const givenUp = new DOMException('No answer', 'TimeoutError');
  // Hands out a signal that has already timed out, so the test needn't wait, and checks on the way
  // that the limit asked for is at most 35 seconds.
  vi.spyOn(AbortSignal, 'timeout').mockImplementation(ms => {
    expect(ms).toBeLessThanOrEqual(35_000);
    return AbortSignal.abort(givenUp);
  });
  // Fails only through its signal. If the time limit didn't reach `fetch`, the request would hang
  // and no failure would show.
  vi.stubGlobal('fetch', (_: URL, { signal }: RequestInit) =>
    signal!.aborted ? Promise.reject(givenUp) : new Promise(() => {}),
  );
  trainer.answer('Check', null);
  trainer.next();
  await until(() => state().failure);
  expect(state()).toMatchObject({ isLoading: false, answer: { action: 'Check' } });
});

test('with other wishes, a spot that comes late for the old ones is dropped', async () => {
  let dealLate = (_answer: Response) => {};
  deal = () => new Promise(resolve => (dealLate = resolve));
  const stopOld = trainer.start({ concept: 'cbet-ip' });
  // Waits for the request to be out, because only then does `dealLate` hold its resolver.
  await until(() => askedFor('/v1/drill/next').length === 1);
  stopOld();
  deal = () => Response.json({ ...SPOT, _id: 'new' });
  stop = trainer.start({ concept: 'cbet-oop' });
  await spotIs('new');
  dealLate(Response.json({ ...SPOT, _id: 'late' }));
  // Nothing is supposed to change, so there is no state to wait for. The pause gives the late
  // answer time to get through.
  await new Promise(resolve => setTimeout(resolve, 20));
  expect(state().spot!._id).toBe('new');
});

test('the talk about a spot stays until the next one is there, and is then about that one', async () => {
  stop = trainer.start({});
  await spotIs('spot1');
  const messages = () => trainer.chat.store.getState().messages.map(({ text }) => text);
  trainer.answer('Check', null);
  trainer.askCoach('Why bet?');
  await until(() => askedFor('/v1/coach/chat').length === 1);
  let dealNow = () => {};
  await until(() => askedFor('/v1/drill/next').length === 2);
  // Swapped only after spot2 has been requested, so that just the request for spot9 is held back.
  deal = () => new Promise(resolve => (dealNow = () => resolve(Response.json({ ...SPOT, _id: 'spot9' }))));
  trainer.next();
  await spotIs('spot2');
  expect(messages()).toEqual([]);

  trainer.answer('Check', null);
  trainer.askCoach('And here?');
  trainer.next();
  // The spot after this one is still pending, so the question and its empty reply stay.
  expect(messages()).toEqual(['And here?', '']);
  await until(() => askedFor('/v1/coach/chat').length === 2);
  dealNow();
  await spotIs('spot9');
  expect(messages()).toEqual([]);
  const [first, second] = askedFor('/v1/coach/chat').map(({ body }) => body as CoachChatRequest);
  expect(first).toMatchObject({ drillSpotId: 'spot1', message: 'Why bet?', detach: true });
  expect(first!.streamChannel).toBe(`coach-drill-${first!.requestId}`);
  // `next` had been called by then, but the id was read when the question was asked, with spot2 on
  // screen.
  expect(second).toMatchObject({ drillSpotId: 'spot2' });
});

test('the table keeps step with the rows, and the answer waits for the last one', async () => {
  trainer.setAnimated(true);
  stop = trainer.start({});
  await spotIs('spot1');
  vi.useFakeTimers();
  // Starts the hand anew, because the timer of the first run is a real one that the fake clock
  // can't move on.
  trainer.replayAgain();
  const { rows } = state();
  const shown = () => {
    const { hand, currentActionIndex } = trainer.replay.getState();
    const entry = hand!.actionScript![currentActionIndex];
    // Gives false on the entry of a new street and undefined before the first action, so only a
    // player's action can match.
    return entry?.isNewStreet === undefined && entry && `${entry.playerIndex} ${entry.action.type}`;
  };
  for (const [place, { position, action }] of rows.entries()) {
    expect(canAnswer(state())).toBe(false);
    // Pauses differ between blinds, folds and other rows, so the clock goes to the next timer and
    // not by a fixed time.
    vi.advanceTimersToNextTimer();
    expect(state().shownRows).toBe(place + 1);
    const seat = trainer.replay.getState().hand!.players!.findIndex(({ pos }) => pos === position);
    expect(shown()).toBe(`${seat} ${action.toLowerCase()}`);
  }
  expect(canAnswer(state())).toBe(true);
  trainer.replayAgain();
  trainer.setAnimated(false); // ends it at once
  expect(canAnswer(state())).toBe(true);
  expect(state().shownRows).toBe(rows.length);
});

test('an address with two lists, empty entries and small letters', () => {
  const wishes = drillWishes(
    new URLSearchParams('concepts=cbet-ip,, double-barrel&concept=x&heroPos=btn&stackDepth=100BB'),
  );
  expect(wishes).toMatchObject({ concepts: 'cbet-ip,double-barrel', heroPos: 'BTN', stackDepth: '100bb' });
  // The list outranks the single concept, as it does in `nextSpotQuery`.
  expect(wishes).not.toHaveProperty('concept');
});

test('who is new and has never asked is led to the coach', () => {
  const days = (count: number) => new Date(Date.now() - count * 86_400_000).toISOString();
  const profile = { user_id: '7', created_at: days(3) };
  stop = () => {};
  expect(isCoachNudgeEligible(null)).toBe(false);
  // Three days count as new and eight don't; the exact limit isn't pinned down here.
  expect(isCoachNudgeEligible({ ...profile, created_at: days(8) })).toBe(false);
  expect(isCoachNudgeEligible({ ...profile, chatMessagesThisMonth: 2 })).toBe(false);
  expect(isCoachNudgeEligible(profile)).toBe(true);
  markCoachAsked(profile);
  expect(isCoachNudgeEligible(profile)).toBe(false);
  // The flag in the address brings the nudge back for somebody who has asked, until he is marked
  // again.
  vi.stubGlobal('location', { hash: '#/drill?coachNudge=1', search: '' });
  expect(isCoachNudgeEligible(profile)).toBe(true);
  markCoachAsked(profile);
  expect(isCoachNudgeEligible(profile)).toBe(false);
  expect(suggestDrillQuestions(SPOT)).toEqual([
    'Why bet here?',
    'What about checking?',
    'When should I check instead?',
  ]);
  // With check as the only action the question about an alternative falls away.
  const checked = { ...SPOT, comboStrategy: { topActions: [{ action: 'check', freq: 100 }] } };
  expect(suggestDrillQuestions(checked)).toContain('When should I bet instead?');
});
