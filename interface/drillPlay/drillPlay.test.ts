/*
 * Plays drill hands through the session store and a live table while a stubbed fetch passes the
 * requests to a simulated dealer. Fake timers drive answers, timeouts and news, so nothing moves
 * on until a test advances the clock. The first test mixes in random faults for 200 hands, then
 * lets the service recover and compares what both sides know. The second empties the table and
 * checks that a refused deal is not repeated until somebody asks for it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { legalDrillActions, liveBetting } from '../../drills/liveBetting';
import { createDrillDealer, type DrillNews } from '../../testing/drillDealer';
import { createRandom } from '../../testing/hands/random';
import { givePageBridge } from '../../testing/pageBridge';
import { outside } from '../service';
import type { DrillHand } from './drillTable';
import { drillSessionStore } from './session/drillSessionStore';
import { keepSession } from './session/keepSession';
import { createLiveTable } from './table/liveTable';

const session = drillSessionStore.getState;
const ROOT = '/v1/drill-play/sessions';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(console, 'debug').mockImplementation(() => {});
  givePageBridge({ auth: { getToken: async () => ({ success: true, token: 'secret' }) } });
  outside.serviceUrl = 'http://service.test';
  // The native timeout signal runs on real time, which the fake clock does not move. This one is
  // built on setTimeout, so it aborts when the test advances the clock far enough.
  vi.spyOn(AbortSignal, 'timeout').mockImplementation(ms => {
    const controller = new AbortController();
    setTimeout(() => controller.abort(new DOMException('No answer', 'TimeoutError')), ms);
    return controller.signal;
  });
  // The store outlives a single test, so what an earlier one left in it has to go.
  session().reset();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/** Never answers, for as long as somebody waits. */
const hang = (signal: AbortSignal) =>
  new Promise<never>((_, reject) => signal.addEventListener('abort', () => reject(signal.reason)));

test('200 hands against a service that fails, hangs and loses its news: in the end both know the same', async () => {
  const random = createRandom(7);
  const dealer = createDrillDealer({ seed: 3 });
  // Five of the twelve picks are no fault. The numbers and 'hangs' strike before the dealer is
  // asked. With 'is lost' and 'hangs afterwards' he has already acted, and only the answer is
  // missing.
  let faults = [null, null, null, null, null, 400, 409, 500, 'hangs', 'is lost', 'hangs afterwards', 'comes twice'];

  const hear = ([name, event]: DrillNews) => {
    if (name === 'analysis_complete') session().markHandAnalyzed(event.drillTableId, event.handId, event);
    if (name === 'analysis_failed') session().markHandAnalysisFailed(event.drillTableId, event);
    if (name === 'study_step') session().applyStudyPush(name, event);
    if (name === 'study_hand') session().applyStudyPush(name, event);
  };
  /** Its news come early, late, twice or never. */
  function study(id: string) {
    for (const news of dealer.study(id, random.chance(0.05))) {
      // Each piece of news comes twice in one case of four and not at all in another. Every copy
      // draws its own delay of less than a minute, so the order gets mixed, too.
      for (let times = random.pick([0, 1, 1, 2]); times > 0; times--) setTimeout(hear, random.below(60_000), news);
    }
  }
  // A hand can still be waiting at later requests. Without this set each of them would have it
  // studied again.
  const studied = new Set<string>();
  vi.stubGlobal('fetch', async (url: URL, { method = 'GET', body, signal }: RequestInit) => {
    // Until a first hand is dealt nothing fails, so that the session can start at all.
    const fault = dealer.dealtCount() === 0 ? null : random.pick(faults);
    if (fault === 'hangs') return hang(signal!);
    if (typeof fault === 'number') return Response.json({ message: 'Not now' }, { status: fault });
    const ask = () => dealer.answer(method, url.pathname.slice(ROOT.length), body && JSON.parse(String(body)));
    const first = ask();
    for (const id of dealer.waitingIds().filter(id => !studied.has(id))) {
      studied.add(id);
      setTimeout(study, random.pick([0, 500, 20_000]), id);
    }
    // The study is already scheduled by now, so its news can overtake the answer that ends the
    // hand.
    await new Promise(resolve => setTimeout(resolve, random.below(1500)));
    if (fault === 'is lost') return Response.json({}, { status: 500 });
    if (fault === 'hangs afterwards') return hang(signal!);
    const answer = fault === 'comes twice' ? ask() : first;
    return Response.json(answer.body, { status: answer.status });
  });

  // Awaited only after the clock has moved: the answer waits on a fake timer, and awaiting it at
  // once would never end.
  const started = session().startSession({ conceptId: 'facing-cbet' });
  await vi.advanceTimersByTimeAsync(2000);
  await started;
  const table = createLiveTable('t1');
  const stops = [table.follow(), keepSession()];
  const tableNow = () => session().tables.get('t1')!;
  const told = (hand: Pick<DrillHand, 'actionScript'>) => hand.actionScript!.map(({ _meta, ...entry }) => entry);

  for (let busyMs = 0; dealer.dealtCount() < 200; ) {
    await vi.advanceTimersByTimeAsync(500);
    const { liveHand, terminal, inFlight } = tableNow();
    busyMs = inFlight ? busyMs + 500 : 0;
    // The time starts again at 0 whenever nothing is under way. 280 steps of 500 ms in a row make
    // 140,000 ms and fail.
    expect(busyMs, 'an action and what follows it').toBeLessThan(4 * 35_000);
    if (terminal) void table.deal();
    if (!liveHand || !table.isHeroToAct()) continue;
    // What got lost may be missing at the end, but never in between.
    const theirs = dealer.liveHand()!;
    if (theirs._id === liveHand._id) expect(told(theirs).slice(0, told(liveHand).length)).toEqual(told(liveHand));
    const answer = random.pick(legalDrillActions(liveBetting(liveHand, liveHand.actionScript!)));
    void table.submitHeroAction(answer, answer.endsWith('0') ? random.between(1, 60) : null);
  }
  // The stub reads this variable at each request, so from here on all of them succeed. The latest
  // news needs 20 and then 60 seconds, which the 120 cover.
  faults = [null];
  await vi.advanceTimersByTimeAsync(120_000);
  expect(tableNow()).toMatchObject({ inFlight: false, pendingAnalysisQueue: [] });
  expect(
    tableNow()
      .completedAnalyses.map(({ handId }) => handId)
      .sort(),
  ).toEqual(dealer.studiedIds().sort());
  for (const stop of stops) stop();
});

test('for an empty table a hand is asked for once, and after a failure whenever the player wants it', async () => {
  const dealer = createDrillDealer();
  const deals: number[] = [];
  vi.stubGlobal('fetch', async ({ pathname }: URL, { method = 'GET', body }: RequestInit) => {
    const isDeal = pathname.endsWith('next-hand');
    // push gives the new length, which is 1 only for the first deal. That one is refused, and
    // later ones get a hand.
    if (isDeal && deals.push(deals.length) === 1) return Response.json({ message: 'No cards' }, { status: 500 });
    const answer = dealer.answer(method, pathname.slice(ROOT.length), body && JSON.parse(String(body)));
    if (!isDeal) return Response.json(answer.body);
    return Response.json({ table: { liveHand: dealer.liveHand() }, pendingSeedCount: 2 });
  });
  await session().startSession({});
  session().tables.get('t1')!.liveHand = null;
  const table = createLiveTable('t1');
  const stop = table.follow();
  await vi.advanceTimersByTimeAsync(60_000);
  expect([deals.length, session().error]).toEqual([1, 'No cards']);
  // This stub answers without a timer, so the deal can be awaited directly.
  await table.deal();
  expect([session().tables.get('t1')!.liveHand?._id, session().error]).toEqual([dealer.liveHand()!._id, null]);
  stop();
});
