/*
 * Takes sessions through a running service over HTTP, from the upload of a file to its hands,
 * study, review and milestones. Reading and studying go on in the background, so the tests poll
 * until they are over. What the answers don't show, such as events, solves and stored hands, is
 * read straight from the service's database file. Two of the tests kill the service in the middle
 * of its work and start it again, to check that the work is finished and not doubled.
 */
import { join } from 'node:path';
import Database from 'better-sqlite3';
import { expect, test, vi } from 'vitest';
import { SERVICE_FILE } from '../../bridge/outside';
import type { AnswerOf, ServerSessionRecord, SessionStudy } from '../../bridge/service';
import { generateSession } from '../../testing/hands/sessions';
import { FOLDED_NUTS, RAISED_NUTS } from '../../testing/quickHands';
import { shareService } from '../../testing/sharedService';
import { type ShortHand, writeShortHand } from '../../testing/shortHand';

const { service, ask } = shareService();

/**
 * Leaves the session without a file; `put` sends one to the URL that the service answered for it.
 */
async function createSession() {
  const files = [{ fileName: 'night.txt', fileSize: 1, analyze: false, title: 'Night' }];
  const { body } = await ask<AnswerOf<'POST /v1/sessions'>>('POST', '/v1/sessions', { force: true, files });
  const [{ _id: id, url }] = body.data as [(typeof body.data)[0]];
  const put = (text: string) => fetch(url, { method: 'PUT', headers: { 'content-type': 'text/plain' }, body: text });
  return { id, put, path: `/v1/sessions/${id}` };
}
const recordOf = async (path: string) => (await ask<{ fileUpload: ServerSessionRecord }>('GET', path)).body.fileUpload;
/**
 * Gives the record itself, since waitUntil answers the first truthy value. A failed reading counts
 * as an end too, so callers check the status.
 */
const isRead = async (path: string) =>
  vi.waitUntil(
    async () => {
      const record = await recordOf(path);
      return ['processed', 'error'].includes(record.status) && record;
    },
    { timeout: 60_000, interval: 50 },
  );

/** What was told on the channel of a session, as the log has it. */
function eventsOf(id: string) {
  // Opened read-only and closed right after the query, as the service is using the same file.
  const state = new Database(join(service.folder, SERVICE_FILE), { readonly: true });
  const rows = state.prepare('SELECT event, data FROM events WHERE channel = ? ORDER BY id').all(`session-${id}`);
  state.close();
  return (rows as { event: string; data: string }[]).map(({ event, data }) => ({ event, data: JSON.parse(data) }));
}

/**
 * The first hand is folded before the flop, so three of the four count as played and are studied.
 * Among these the limped one ends as unsupported, which leaves two that become ready.
 */
const HANDS: ShortHand[] = [
  { hero: 'SB', cards: '7h2d', preflop: 'UTG r2.5, SB f' },
  FOLDED_NUTS,
  { hero: 'SB', cards: 'AhQd', board: 'Ks7d2c', preflop: 'UTG c, SB c, BB x', flop: 'SB x, BB x, UTG b2, SB c, BB f' },
  RAISED_NUTS,
];
/**
 * Numbers the hands from 24000000000 to 24000000003, so that the test can tell them apart.
 */
const TEXT = HANDS.map((hand, i) => writeShortHand(hand).replace('#24000000001', `#2400000000${i}`)).join('\n\n\n');

test('a session is studied to its end, also through a restart, and nothing is solved twice', async () => {
  const { id, put, path } = await createSession();
  // A study can't start before the file is read.
  expect(await ask('POST', `${path}/study`, {})).toMatchObject({ status: 409, body: { code: 'SESSION_NOT_READ' } });
  expect((await put(TEXT)).status).toBe(200);
  expect(await isRead(path)).toMatchObject({
    status: 'processed',
    noHands: 4,
    skippedHands: 0,
    totalVpipHands: 3,
    vpipHands: 3,
    study: null,
    analysis: null,
  });
  expect((await put(TEXT)).status).toBe(409);
  const page = (number: number) =>
    ask<AnswerOf<'GET /v1/sessions/:id/hands'>>('GET', `${path}/hands?pageSize=3&pageNumber=${number}`);
  // Four hands at three a page make two pages, and the second holds just the fourth hand.
  const { data } = (await page(2)).body;
  expect([data.totalPages, data.pageData.map(({ header }) => header.handid)]).toEqual([2, ['24000000003']]);

  // Reading a file starts no study, so there is none to show yet.
  expect((await ask('GET', `${path}/study`)).status).toBe(404);
  const { body: begun } = await ask<SessionStudy>('POST', `${path}/study`, {});
  expect(begun).toMatchObject({ status: 'running', counts: { total: 3, ready: 0 } });
  const solves = () => {
    const state = new Database(join(service.folder, SERVICE_FILE), { readonly: true });
    // In the order of asking, so that solves from before the restart stay at the front of the
    // list.
    const rows = state.prepare("SELECT key, artifact FROM solves WHERE status = 'ready' ORDER BY asked_at_ms").all();
    state.close();
    return rows as { key: string; artifact: Buffer }[];
  };
  // The kill has to wait for a first finished solve, or there would be nothing to compare after
  // the restart.
  await vi.waitUntil(() => solves().length > 0, { timeout: 100_000, interval: 20 });
  const solvedBefore = solves();
  await service.killAndStartAgain();

  const done = await vi.waitUntil(
    async () => {
      const { body } = await ask<SessionStudy>('GET', `${path}/study`);
      return body.status === 'done' && body;
    },
    { timeout: 100_000, interval: 50 },
  );
  expect(done.counts).toEqual({ total: 3, ready: 2, failed: 0, unsupported: 1 });
  expect(done.hands.map(({ status, phase }) => `${status} ${phase}`)).toEqual([
    'ready narrated',
    'unsupported prepared',
    'ready narrated',
  ]);
  // A second solve of the same street would have taken another time, which its artifact tells.
  expect(solves().slice(0, solvedBefore.length)).toEqual(solvedBefore);

  const events = eventsOf(id);
  expect(events.slice(0, 2).map(({ data }) => data.status)).toEqual(['processing', 'processed']);
  expect(events.slice(-3).map(({ event }) => event)).toEqual(['study_progress', 'study_review', 'study_done']);
  // The steps are checked on one hand alone, because events of two hands can mix.
  const lastHand = events.filter(({ data }) => data.handId === done.hands[2]!.handId);
  const steps = lastHand.map(({ event, data: { step, phase } }) => [event, step ?? phase].filter(Boolean).join(' '));
  // The set keeps the first place of each step, so several comments on one hand count as one
  // entry.
  expect([...new Set(steps)]).toEqual([
    'study_hand prepared',
    'study_step spot',
    'study_step library',
    'study_step streets',
    'study_step graded',
    'study_hand scored',
    'study_hand narrating',
    'study_comment',
    'study_hand narrated',
  ]);

  const { analysis, milestones } = await recordOf(path);
  // Two hands, not three: the unsupported one has no grades to add.
  expect(analysis!.summary).toContain('in 2 hands: 1 mistake gave up');
  expect(analysis!.improvements).toEqual([
    expect.stringMatching(/^Folds: One fold gave up .* with KhKd on the river, where an all-in was better\.$/),
  ]);
  expect(milestones.map(({ handId, type, severity }) => [handId, type, severity])).toEqual([
    [done.hands[0]!.handId, 'event', 'critical'],
    [done.hands[2]!.handId, 'win', 'info'],
  ]);

  // A study that is done, with no failed hand and with a review, is answered as it stands: nothing
  // runs, so no event is added.
  expect((await ask('POST', `${path}/study`, {})).body).toEqual(done);
  expect(eventsOf(id)).toHaveLength(events.length);
  // For another user the session looks like one that doesn't exist.
  const askAsBob = await service.as('bob');
  const others = await Promise.all([path, `${path}/hands`, `${path}/study`].map(one => askAsBob('GET', one)));
  expect(others.map(({ status }) => status)).toEqual([404, 404, 404]);
});

test('a file without hands says so, and another one can take its place', async () => {
  const { path, put } = await createSession();
  // The upload itself goes through; that there are no hands shows only when the file is read.
  await put('What a night!');
  const { error } = await isRead(path);
  expect(error).toContain("no hold'em hands");
  expect(await ask('POST', `${path}/study`, {})).toEqual({
    status: 409,
    body: { message: error, code: 'SESSION_UNREADABLE' },
  });
  const folded = writeShortHand(HANDS[0]!);
  // The second copy loses its seat lines and can't be read, so the file gives one hand and one
  // skipped hand.
  const text = `${folded}\n\n\n${folded.replaceAll(/^Seat .*$/gm, '')}`;
  expect((await ask('PUT', `${path}/upload`, text)).status).toBe(200);
  // Refused whether the first file is still being read or already processed, since only a new or
  // failed session takes one.
  expect(await ask('PUT', `${path}/upload`, text)).toMatchObject({ status: 409, body: { code: 'FILE_EXISTS' } });
  expect(await isRead(path)).toMatchObject({ status: 'processed', noHands: 1, skippedHands: 1, vpipHands: 0 });

  // Nothing to study: the review says no more than it knows.
  await ask('POST', `${path}/study`, {});
  // With no hand to wait for, the start itself leads straight to the review and the end.
  await vi.waitUntil(async () => (await recordOf(path)).study?.status === 'done');
  const { analysis, milestones } = await recordOf(path);
  // The 0.5bb is the small blind, which the hero posted and then folded. It comes from the
  // session's figures, while the graded numbers stay 0.
  expect(analysis).toEqual({
    summary: 'You lost 0.5bb over 1 hand. None of your decisions could be set against the solver.',
    gradedHands: 0,
    studiedHands: 0,
    gradedDecisions: 0,
    lossBb: 0,
    strengths: [],
    improvements: [],
  });
  expect(milestones).toEqual([]);
});

test('a file whose reading is interrupted is read again, and its hands are there once', async () => {
  const { path, put } = await createSession();
  // Enough hands that the reading can be caught before it is over.
  await put(generateSession({ seed: 1, hands: 2000 }).text);
  const storedHands = () => {
    const state = new Database(join(service.folder, SERVICE_FILE), { readonly: true });
    const { count } = state
      .prepare('SELECT count(*) AS count FROM hands WHERE session_id = ?')
      .get(path.split('/').at(-1)) as { count: number };
    state.close();
    return count;
  };
  // Polls each millisecond, so that the kill comes soon after the first hands are stored.
  await vi.waitUntil(() => storedHands() > 0, { timeout: 60_000, interval: 1 });
  await service.killAndStartAgain();
  expect(await isRead(path)).toMatchObject({ status: 'processed', noHands: 2000 });
  // More than 2000 would mean that hands from the interrupted reading had stayed beside those of
  // the second.
  expect(storedHands()).toBe(2000);
});
