/*
 * Runs the real session store against a scripted dealer that answers in place of the service.
 * Clock, local storage and `fetch` are replaced before each test, and the store is set back,
 * because it is one object for the whole module. A test that needs a refusal, a failure or a
 * certain status puts it into `answers`, which goes before the dealer. Most checks are about what
 * a bad or late answer leaves behind in the store and in storage.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createDrillDealer } from '../../../testing/drillDealer';
import { givePageBridge } from '../../../testing/pageBridge';
import { outside } from '../../service';
import { drillSessionStore } from './drillSessionStore';
import { endAndReview } from './endAndReview';
import { keepSession } from './keepSession';
import { nextDrill } from './nextDrill';
import { NO_SESSION } from './sessionState';

const session = drillSessionStore.getState;
/**
 * What local storage holds, so that a test can look directly at which session would be resumed.
 */
const stored = new Map<string, string>();
let dealer: ReturnType<typeof createDrillDealer>;
/** By the end of the path: what is answered in place of the dealer. */
let answers: Record<string, () => Response | Promise<Response>>;
/**
 * Returns a function, so each request gets a fresh response; the body of one can be read only
 * once.
 */
const refuse = (status: number, message: string) => () => Response.json({ message }, { status });

beforeEach(() => {
  // The delay of the coach and the polling for a summary pass only when a test moves the clock.
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  givePageBridge({ auth: { getToken: async () => ({ success: true, token: 'secret' }) } });
  outside.serviceUrl = 'http://service.test';
  stored.clear();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => void stored.set(key, value),
    removeItem: (key: string) => void stored.delete(key),
  });
  dealer = createDrillDealer();
  answers = {};
  vi.stubGlobal('fetch', async ({ pathname }: URL, { method = 'GET', body }: RequestInit) => {
    const path = pathname.slice('/v1/drill-play/sessions'.length);
    // Every path ends with the empty string, so the key `''` is limited to the bare sessions path,
    // where a start is sent. A key like `session-1` matches that session itself but not its
    // `heartbeat`. If several fit, the one entered first wins.
    const scripted = Object.entries(answers).find(([end]) => path.endsWith(end) && (end !== '' || path === ''));
    if (scripted) return scripted[1]();
    const answer = dealer.answer(method, path, body && JSON.parse(String(body)));
    return Response.json(answer.body, { status: answer.status });
  });
  // Merges into the store, so the coach settings have to be named beside `NO_SESSION`, or one
  // test's `off` would reach the next.
  drillSessionStore.setState({ ...NO_SESSION, coachMode: 'live', coachWhisperMode: 'auto' });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test('a session keeps its wishes and asks for a study, which the service confirms', async () => {
  stored.set('ov_drill_study_force', 'true'); // only "1" forces one
  // The texture and concept are passed on as they were wished; the format and the study pipeline
  // are added on the way.
  expect(await session().startSession({ conceptId: 'cbet-ip', boardTexture: 'paired' })).toBe('session-1');
  const { config, status, tableOrder } = session();
  expect([config, status, tableOrder, stored.get('drillPlay.sessionId')]).toEqual([
    { conceptId: 'cbet-ip', boardTexture: 'paired', format: 'cash', analysisPipeline: 'study' },
    'active',
    ['t1'],
    'session-1',
  ]);
});

test('a refused start says why and leaves the last session to be gone on with', async () => {
  await session().startSession({});
  // The first start has already gone through the dealer, so only the second meets the refusal.
  answers[''] = refuse(422, 'No hand fits.');
  await expect(session().startSession({ highCard: 'J' })).rejects.toMatchObject({ status: 422 });
  const { status, sessionId, error } = session();
  expect([status, sessionId, error]).toEqual(['active', 'session-1', 'No hand fits.']);
});

// Only a clear answer that the session is gone may remove the stored id. A network failure proves
// nothing, so the id stays for another try.
test.each<[string, () => Response | Promise<Response>, string | undefined]>([
  ['that the service no longer has', refuse(404, 'There is no such session.'), undefined],
  ['of a service that is away', () => Promise.reject(new TypeError('fetch failed')), 'session-1'],
])('a session %s: what stays stored is %s', async (_name, answer, left) => {
  await session().startSession({});
  session().setCoachMode('off');
  answers['session-1'] = answer;
  expect(await session().resumeSession('session-1')).toBe(null);
  // Going back to no session must not reset the player's coach setting.
  expect([session().sessionId, session().coachMode, stored.get('drillPlay.sessionId')]).toEqual([null, 'off', left]);
});

test('a whisper is heard when the table is there, once for each place, and ends with its session', async () => {
  await session().startSession({});
  const { liveHand } = session().tables.get('t1')!;
  const length = liveHand!.actionScript!.length;
  // The hand in play is the default, so a case only has to name what differs.
  const whisper = (actionIndex: number, handId = liveHand!._id) =>
    session().applyCoachCommentary({
      sessionId: 'session-1',
      tableId: 't1',
      handId,
      actionIndex,
      text: 'Whose range?',
    });
  const pendingIndex = () => session().pendingCoachCommentary?.actionIndex;

  whisper(length);
  expect(pendingIndex()).toBe(undefined); // the cards are still being dealt
  vi.advanceTimersByTime(3000);
  expect(pendingIndex()).toBe(length);
  // None of the three gets through: the first repeats the pending index, the second is one further
  // ahead than allowed, the third is behind the table. The hand is known by now, so they are
  // judged at once, without the delay.
  for (const index of [length, length + 7, length - 2]) whisper(index);
  // For this hand it is the first comment, so it waits its three seconds before it is refused as
  // belonging to another hand. Without moving the clock again the check would prove nothing.
  whisper(length + 1, 'another hand');
  vi.advanceTimersByTime(3000);
  expect(pendingIndex()).toBe(length);
  session().promotePendingCoach();
  expect([session().coachCommentary?.actionIndex, pendingIndex()]).toEqual([length, undefined]);

  await session().startSession({});
  expect(session().coachCommentary).toBe(null);
});

test('a deal that hangs ends by itself, and the next one is not kept from the player', async () => {
  // Checks the limit that requests ask for and hands back a signal that has already timed out, so
  // nobody has to wait 35 seconds. The replaced `fetch` ignores signals, which is why the
  // rejection is scripted separately below.
  vi.spyOn(AbortSignal, 'timeout').mockImplementation(ms => {
    expect(ms).toBe(35_000);
    return AbortSignal.abort(new DOMException('No answer', 'TimeoutError'));
  });
  await session().startSession({});
  answers['next-hand'] = () => Promise.reject(new DOMException('No answer', 'TimeoutError'));
  await expect(session().dealNextHand('t1', { force: true })).rejects.toMatchObject({ name: 'TimeoutError' });
  // `inFlight` has to be released on failure too, or the table would count as busy and refuse the
  // next deal.
  expect([session().tables.get('t1')!.inFlight, session().error]).toEqual([false, 'No answer']);
});

test('who comes back after the session has ended is not left at its table', async () => {
  await session().startSession({});
  // A server error is shown but says nothing about the session, which stays active.
  answers.heartbeat = refuse(500, 'Not now');
  await session().heartbeat();
  expect([session().status, session().error]).toEqual(['active', 'Not now']);
  // A conflict alone does not end the session either: the dealer still reports it as running.
  answers.heartbeat = refuse(409, 'This session is over.');
  await session().heartbeat();
  expect(session().status).toBe('active');
  // The heartbeat goes on being refused with 409, but now the session itself reads as ended, and
  // only then are the status and the stored id given up.
  answers['/session-1'] = () => Response.json({ sessionId: 'session-1', status: 'ended' });
  await session().heartbeat();
  expect([session().status, stored.has('drillPlay.sessionId')]).toEqual(['ended', false]);
});

test('a report that is opened again leaves the session that runs to be gone on with', async () => {
  await session().startSession({});
  const ended = (sessionId: string) => () => Response.json({ sessionId, status: 'ended' });
  Object.assign(answers, { 'session-0': ended('session-0'), 'session-1': ended('session-1') });
  await session().resumeSession('session-0');
  // The opened report is of `session-0`, while the stored id belongs to `session-1`, so it must
  // not be removed.
  expect([session().status, stored.get('drillPlay.sessionId')]).toEqual(['ended', 'session-1']);
  await session().resumeSession('session-1'); // it has ended meanwhile
  expect(stored.has('drillPlay.sessionId')).toBe(false);
});

test('an answer for a session that is over changes nothing in the next one', async () => {
  await session().startSession({});
  // Not awaited on purpose: the session is exchanged while the request is still on its way.
  const act = session().act('t1', { type: 'fold' });
  drillSessionStore.setState({ sessionId: 'another' });
  // Taken after `act` has begun, so that whatever it changes at once is not mistaken for the
  // effect of the late answer.
  const before = session().tables;
  await act;
  // Compared by reference: even an equal new map would be an update for nothing.
  expect(session().tables).toBe(before);
});

test('a session that has ended in whatever way is summed up', async () => {
  answers['/session-1'] = () => Response.json({ sessionId: 'session-1', status: 'abandoned' });
  // A summary of null means it is not there yet, so the asking has to go on.
  const asked = vi.fn(() => Response.json({ summary: null }));
  answers.summary = asked;
  await session().resumeSession('session-1');
  const stop = keepSession();
  // The async form lets the answers settle between timers. Without it a next request that waits
  // for the previous answer would not be sent.
  await vi.advanceTimersByTimeAsync(6000);
  stop();
  expect([session().status, asked.mock.calls.length]).toEqual(['abandoned', 3]);
});

const summary = { status: 'ready', review: { headline: 'Well played', sessionScore: 80 } };

test('a session that cannot be ended goes on and says why, unless the service has ended it all the same', async () => {
  await session().startSession({});
  // Only the ending is refused. Reading the session still goes to the dealer, which reports it as
  // active, so the player can go on.
  answers['force-finalize'] = refuse(503, 'The service is stopping.');
  await endAndReview();
  expect([session().status, session().error]).toEqual(['active', 'The service is stopping.']);

  // The dealer's own session with the status changed, so the answer is complete apart from that.
  // The refusal above still holds, and the reread status decides.
  answers['session-1'] = () => Response.json({ ...dealer.answer('GET', '/session-1', null).body!, status: 'ended' });
  await endAndReview();
  expect(session().status).toBe('ended');

  answers['force-finalize'] = () => Response.json({ status: 'ended', summary });
  await endAndReview();
  // A successful end also clears the error left by the earlier attempt.
  expect([session().summary, session().error, stored.has('drillPlay.sessionId')]).toEqual([summary, null, false]);
});

test('an equal summary changes nothing, and one that comes late doesn’t end the next session', async () => {
  await session().startSession({});
  answers.summary = () => Response.json({ summary });
  await session().pollSummary();
  const known = session().summary;
  // The second answer is parsed anew and so is a different object with the same content. The store
  // has to keep the one it knows, or whoever draws the report would draw it again.
  await session().pollSummary();
  expect([session().status, session().summary === known]).toEqual(['ended', true]);

  // Both requests are under way together, and the summary belongs to the session that is being
  // replaced.
  const late = session().pollSummary();
  const started = session().startSession({});
  expect(session().summary).toBe(known); // the report stays until there is something to play
  await Promise.all([late, started]);
  // Whichever answer comes first, the new session has to end up active and without the old report.
  expect([session().status, session().summary]).toEqual(['active', null]);
});

// Choosing one weak concept out of `a` and `b` gives a single `conceptId` and drops the list and
// the start street, but keeps the high card. Without a choice the list stays as it was.
test.each([
  [
    'the same concepts',
    { conceptIds: ['a', 'b'], format: 'cash' },
    undefined,
    { conceptIds: ['a', 'b'], format: 'cash' },
  ],
  [
    'one of them',
    { conceptIds: ['a', 'b'], startStreet: 'turn', highCard: 'K' },
    ['b'],
    { conceptId: 'b', highCard: 'K' },
  ],
  ['anything', {}, undefined, {}],
])('the next drill deals %s', (_name, config, weakConcepts, next) => {
  // Wishes that are not set may come back as null. They are filtered out so that the cases name
  // only what is really asked for.
  const known = Object.entries(nextDrill({ config, signature: null }, weakConcepts)).filter(
    ([, value]) => value !== null,
  );
  expect(Object.fromEntries(known)).toEqual(next);
  const signature = { axis: 'x', handFunction: 'air' };
  // A signature takes the place of the concepts: nothing of `config` is carried over.
  expect(nextDrill({ config, signature })).toEqual({ seedSource: 'signature', signature });
});
