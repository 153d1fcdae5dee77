/*
 * Drives the study handlers against a scripted service, from the upload of a file to the stored
 * results. A test says what the service answers to each request, calls a handler or starts the
 * analysis, and may tell realtime events by itself. It then compares three things: the rows of the
 * local database, the bodies that the service received, and the events sent to the page. Much of
 * the work goes on after a handler has answered, so the tests wait for a row, a request or an
 * event first. A later `says` replaces only the answers that it names.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { VillainProfiles } from '../../../bridge/service';
import { openAnalysis, Refused, startScriptedService } from '../../../testing/scriptedService';
import { writeShortHand } from '../../../testing/shortHand';
import { toAnalysisRow } from './analysisRow';

for (const method of ['log', 'info', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();

let service: Awaited<ReturnType<typeof startScriptedService>>;
let analysis: ReturnType<typeof openAnalysis>;
const PROFILES = { UTG: { name: 'UTG', position: 'UTG', tendencies: ['Folds.'] } } as unknown as VillainProfiles;
const buildVillainProfiles = vi.fn(async () => PROFILES);
// The service comes first because the analysis is opened with its address. Afterwards they are
// closed the other way round, so that the analysis doesn't outlive the service it asks.
beforeEach(async () => {
  service = await startScriptedService();
  analysis = openAnalysis(service.url, { buildVillainProfiles });
});
afterEach(() => {
  analysis.close();
  service.stop();
});

/** A hand with this number, played at this minute. */
const handText = (number: number, minute = number) =>
  writeShortHand({ hero: 'BB', cards: 'AhKd', preflop: 'UTG r2.5, BB c', board: '2c7d9h', flop: 'BB x, UTG x' })
    .replace('24000000001', String(number))
    .replace('20:15:00', `20:${String(minute).padStart(2, '0')}:00`);
/**
 * The number serves as the minute too: hand 11 is played at 20:11:00 and hand 12 a minute later,
 * so the order of the numbers is the order of play. A number above 59 would make no valid time.
 */
const nightText = (...numbers: number[]) => numbers.map(number => handText(number)).join('\n\n\n');

/**
 * Without a headline the hand has no analysis at all, as one that is not studied yet.
 * `indexInCollection` counts from 0, and `handid` may be undefined, which leaves only the place to
 * know the hand by.
 */
const serverHand = (_id: string, handid: string | undefined, indexInCollection: number, headline?: string) => ({
  _id,
  header: { room: 'pokerstars', gametype: 'cashgame', handid },
  indexInCollection,
  analysis: headline ? { headline, handScore: 80, studySummary: { score: 80 }, narration: { status: 'ready' } } : null,
});
const page = (...hands: object[]) => ({ data: { pageData: hands, totalPages: 1 } });
const session = (more: object) => ({ status: 'success', fileUpload: { status: 'processed', noHands: 2, ...more } });
const study = { status: 'running', counts: { total: 1 }, hands: [] };

/** The types of the study events that the page has heard. */
const told = () =>
  analysis.sent.filter(([channel]) => channel === 'analysis:studyEvent').map(([, payload]) => payload.type);
/**
 * Looks through every channel and takes the first payload of this type. There is none until the
 * event has come, which is why a waiting caller needs `?.` on the result.
 */
const payloadOf = (type: string) =>
  analysis.sent.find(([, payload]) => payload.type === type)?.[1] as { data: Record<string, unknown> };

test('a session is uploaded, studied and stored hand by hand, with its review at the end', async () => {
  const { sessionId, handIds } = analysis.importHands(nightText(11, 12));
  const review = { sessionScore: 70, summary: 'Solid', strengths: [], improvements: [] };
  service.says({
    'POST /v1/sessions': { data: [{ _id: '5', url: 'http://127.0.0.1:1/secret' }] },
    'PATCH /v1/sessions/5': {},
    'PUT /v1/sessions/5/upload': () => {
      // The file is read at once: whoever subscribes only now misses it.
      service.tell('session-5', 'session:status', { status: 'processed' });
      return {};
    },
    'POST /v1/sessions/5/study': study,
    'GET /v1/sessions/5': session({ skippedHands: 1, analysis: review }),
    'GET /v1/hands/31': { status: 'success', data: serverHand('31', '12', 0, 'Well folded') },
    'GET /v1/sessions/5/hands?pageSize=1000&pageNumber=1': page(serverHand('30', '11', 1), serverHand('31', '12', 0)),
  });
  const started = await analysis.handlers['analysis:analyzeSession'](sessionId);
  expect(started).toEqual({ success: true, remoteSessionId: '5', handCount: 2, reused: false });

  // The hands were imported with three line breaks between them. The uploaded file has two, and
  // one more at its end.
  const file = `${handText(11)}\n\n${handText(12)}\n`;
  expect(service.bodiesOf('PUT /v1/sessions/5/upload')).toEqual([file]);
  expect(service.bodiesOf('POST /v1/sessions')).toMatchObject([
    { force: true, files: [{ fileName: 'night.txt', fileSize: file.length, analyze: false, title: 'night.txt' }] },
  ]);
  expect(service.bodiesOf('PATCH /v1/sessions/5')).toEqual([{ villainProfiles: PROFILES }]);
  // The hero sits in BB, so UTG, who plays against him in both hands, is the one whose profile is
  // asked for.
  expect(buildVillainProfiles).toHaveBeenCalledWith(['UTG'], { UTG: 'UTG' }, null, { sessionIds: [sessionId] });

  await vi.waitFor(() => expect(told()).toEqual(['started', 'skipped']));
  // The file is called processed a second time, and the hand below is called scored twice. Neither
  // may double the work: one start of the study and one read of hand 31 are expected further down.
  service.tell('session-5', 'session:status', { status: 'processed' });
  for (const phase of ['scored', 'scored']) service.tell('session-5', 'study_hand', { handId: '31', phase });
  await vi.waitFor(() => expect(analysis.db.getHand(handIds[1]!)!.analysis_status).toBe('complete'));
  // Hand 31 lies at index 0 on the service, where hand 11 would be, but it carries the number 12.
  // The number decides, so it belongs to the second local hand.
  expect(analysis.db.getHand(handIds[1]!)!.remote_id).toBe('31');
  expect(analysis.sent.find(([channel]) => channel === 'analysis:studyHandSynced')![1]).toMatchObject({
    localSessionId: sessionId,
    containerKind: 'session',
    localHandId: handIds[1],
    analysis: { headline: 'Well folded', studySummary: { score: 80 } },
  });
  expect(service.bodiesOf('GET /v1/hands/31')).toHaveLength(1);

  service.tell('session-5', 'study_review', { status: 'ready' });
  service.tell('session-5', 'study_done', { counts: study.counts });
  // The number of study requests is looked at only after both syncs, so that a second start caused
  // by the events above would have had time to show.
  await vi.waitFor(() => expect(told().filter(type => type === 'synced')).toHaveLength(2));
  expect(service.bodiesOf('POST /v1/sessions/5/study')).toHaveLength(1);
  expect(await analysis.handlers['analysis:getSessionAnalysis'](sessionId)).toEqual({
    success: true,
    analysis: review,
  });
  expect(await analysis.handlers['analysis:isSessionAnalyzed'](sessionId)).toMatchObject({ isAnalyzed: true });
  expect(analysis.db.getAnalysis(handIds[1]!)!.headline).toBe('Well folded');
  // The service lists this hand without an analysis. Its id is kept all the same, while its status
  // stays pending.
  expect(analysis.db.getHand(handIds[0]!)).toMatchObject({ remote_id: '30', analysis_status: 'pending' });
});

test('a file that the service refuses is not called synced, whether at its door or after reading it', async () => {
  const { sessionId } = analysis.importHands(nightText(11));
  const refusal = { message: 'This file is too large.', code: 'FILE_TOO_LARGE' };
  service.says({
    'POST /v1/sessions': { data: [{ _id: '5', url: '' }] },
    'PUT /v1/sessions/5/upload': new Refused(413, refusal),
    'GET /v1/sessions/5': { status: 'success', fileUpload: { status: 'error', error: 'No hands in it.' } },
  });
  const { message: error, code } = refusal;
  // The message and the code of the refusal reach the caller unchanged, so the page can show the
  // one and act on the other.
  expect(await analysis.handlers['analysis:analyzeSession'](sessionId)).toEqual({ success: false, error, code });
  expect(analysis.db.getSession(sessionId)!.sync_status).toBe('error');

  // Only the upload is answered differently now. The file is taken, so the handler succeeds and
  // the session counts as synced, until the session is read: that answer still says that there are
  // no hands in the file, and the status falls back to error.
  service.says({ 'PUT /v1/sessions/5/upload': {} });
  expect(await analysis.handlers['analysis:analyzeSession'](sessionId)).toMatchObject({ success: true });
  expect(analysis.db.getSession(sessionId)!.sync_status).toBe('synced');
  await vi.waitFor(() => expect(payloadOf('error')?.data).toEqual({ message: 'No hands in it.' }));
  expect(analysis.db.getSession(sessionId)!.sync_status).toBe('error');
});

test('an upload serves again until hands have come, and a study that ended unheard is fetched', async () => {
  const { sessionId, handIds } = analysis.importHands(nightText(11, 12));
  analysis.db.updateSession(sessionId, { remote_id: '5', uploaded_hand_count: 2 });
  // No answer is given for `POST /v1/sessions`, so a new upload could not succeed here. The stored
  // id 5 has to serve again. No realtime event is told in this test either, so the end of the
  // study can only be learnt by reading it.
  service.says({
    'GET /v1/sessions/5': session({ study: { status: 'done' } }),
    'POST /v1/sessions/5/study': { ...study, status: 'done' },
    'GET /v1/sessions/5/hands?pageSize=1000&pageNumber=1': page(serverHand('30', '11', 0, 'Fine')),
  });
  expect(await analysis.handlers['analysis:analyzeSession'](sessionId)).toMatchObject({
    success: true,
    handCount: 1,
    reused: true,
    studyStatus: 'done',
  });
  await vi.waitFor(() => expect(told()).toEqual(['started', 'synced']));
  expect(analysis.db.getAnalysis(handIds[0]!)!.headline).toBe('Fine');

  const grown = async () => (await analysis.handlers['analysis:getServerSession'](sessionId)).grown;
  expect(await grown()).toBe(false);
  // The session has 2 hands on this computer. A stored count of 2 means that nothing was added
  // since the upload, a count of 1 that one hand is new.
  analysis.db.updateSession(sessionId, { uploaded_hand_count: 1 });
  expect(await grown()).toBe(true);
  expect(await analysis.handlers['analysis:hasGrown'](sessionId)).toEqual({ grown: true });
  // The count is still 1, but while a study is running the session is not reported as grown.
  service.says({ 'GET /v1/sessions/5': session({ study: { status: 'running' } }) });
  expect(await grown()).toBe(false);
  service.says({ 'GET /v1/sessions/5': session({ noHands: 1 }) });
  analysis.db.updateSession(sessionId, { uploaded_hand_count: null }); // from before hands were counted
  expect(await grown()).toBe(false);
});

test('a sitting is sent in order of play over all tables, and its hands are known by their place in it', async () => {
  const first = analysis.importHands(nightText(11, 13, 15), 'a.txt');
  const second = analysis.importHands(nightText(12, 14), 'b.txt');
  analysis.db.recomputeSittingsForSessions([first.sessionId, second.sessionId]);
  const [sitting] = analysis.db.getSittings();
  // Without its text, hand 13 can't go into the file, which then holds 11, 12, 14 and 15: four
  // hands. It keeps its place in the sitting, though, and the stored count of 5 includes it.
  // Otherwise the sitting would seem to have grown right after its upload.
  analysis.db.updateHand(first.handIds[1]!, { raw_data: '{}' });
  service.says({
    'POST /v1/sessions': { data: [{ _id: '6', url: '' }] },
    'PATCH /v1/sessions/6': new Refused(500, {}), // profiles never stop an upload
    'PUT /v1/sessions/6/upload': {},
  });
  expect(await analysis.handlers['analysis:analyzeSitting'](sitting!.id)).toMatchObject({ handCount: 4 });
  const file = [11, 12, 14, 15].map(number => handText(number)).join('\n\n');
  expect(service.bodiesOf('PUT /v1/sessions/6/upload')).toEqual([`${file}\n`]);
  expect(analysis.db.getSitting(sitting!.id)).toMatchObject({ remote_id: '6', uploaded_hand_count: 5 });

  // Places are counted from 0 over the whole sitting: 11, 12, 13, 14, 15. Hand 43 goes to 14 by
  // its number although place 2 is that of 13. Hand 44 names a number that isn't ours, so place 4
  // doesn't give it to 15. Hand 45 has no number, and place 1 makes it 12.
  service.says({
    'GET /v1/sessions/6': session({ milestones: [{ handId: '43' }, { handId: '99' }] }),
    'GET /v1/sessions/6/hands?pageSize=1000&pageNumber=1': page(
      serverHand('43', '14', 2, 'At home by its number'), // in that place lies hand 13
      serverHand('44', '77', 4, 'Not ours'),
      serverHand('45', undefined, 1, 'At home by its place'),
    ),
  });
  const reconciled = await analysis.handlers['analysis:reconcileSitting'](sitting!.id);
  expect(reconciled).toEqual({ reconciled: true, hadSessionAnalysis: false, syncedHands: 2, milestones: 2 });
  const headlines = [...first.handIds, ...second.handIds].map(id => analysis.db.getAnalysis(id)?.headline);
  expect(headlines).toEqual([undefined, undefined, undefined, 'At home by its place', 'At home by its number']);
  const { milestones } = await analysis.handlers['analysis:getMilestones']({ kind: 'sitting', id: sitting!.id });
  // Hand 43 was matched with number 14, which is at place 3 of the sitting. Nothing is known of
  // 99, so that milestone is kept without a place.
  expect(milestones).toEqual([{ handId: '43', handIndex: 3 }, { handId: '99' }]);
});

test('of two reads of a hand, the later one has the last word', async () => {
  const { sessionId, handIds } = analysis.importHands(nightText(11));
  let answerFirst = (_answer: unknown) => {};
  // The first read hangs until `answerFirst` is called, the second is answered at once. There is
  // no third answer: another request would get undefined.
  const answers = [
    new Promise(resolve => {
      answerFirst = resolve;
    }),
    { data: serverHand('30', '11', 0, 'With comments') },
  ];
  service.says({ 'GET /v1/hands/30': () => answers.shift() });
  const read = () => analysis.handlers['analysis:syncStudyHand'](sessionId, '30');
  const first = read();
  // The first request has to be on its way before the others are made, or there would be no older
  // read for them to overtake.
  await vi.waitFor(() => expect(service.bodiesOf('GET /v1/hands/30')).toHaveLength(1));
  // Both of these come while the first is unanswered, and they share one further request. That
  // makes two requests for three reads, and the last one brings the comments.
  const later = [read(), read()];
  answerFirst({ data: serverHand('30', '11', 0, 'Without comments') });
  await Promise.all([first, ...later]);
  expect(analysis.db.getAnalysis(handIds[0]!)!.headline).toBe('With comments');
  expect(service.bodiesOf('GET /v1/hands/30')).toHaveLength(2);
});

test('a hand whose analysis could not be stored does not count as analysed', async () => {
  const { sessionId, handIds } = analysis.importHands(nightText(11));
  const broken = serverHand('30', '11', 0, 'Too good');
  // A score of 101 is what keeps the row from being stored; the rest of the answer is as usual.
  service.says({ 'GET /v1/hands/30': { data: { ...broken, analysis: { ...broken.analysis, handScore: 101 } } } });
  expect(await analysis.handlers['analysis:syncStudyHand'](sessionId, '30')).toMatchObject({ success: false });
  // The hand keeps neither the status nor the id of the service, so it can still be studied like
  // one that was never read.
  expect(analysis.db.getHand(handIds[0]!)).toMatchObject({ analysis_status: 'pending', remote_id: null });
});

test('what was under way at the end of the application is brought to its end by the next one', async () => {
  const ended = analysis.importHands(nightText(11), 'ended.txt');
  const unstarted = analysis.importHands(nightText(12), 'unstarted.txt');
  const unsent = analysis.importHands(nightText(13), 'unsent.txt');
  const given = [ended, unstarted, unsent].map(({ sessionId }, i) => [sessionId, String(5 + i)] as const);
  for (const [id, remote_id] of given) {
    // An earlier study has left its mark.
    analysis.db.updateSession(id, { remote_id, results_due: 1, analysis_complete: 1, uploaded_hand_count: 1 });
  }
  // Three states are found at the start. The study of session 5 is done and only has to be
  // fetched. Session 6 has been read but has no study, so one is started. Session 7 was created
  // but its file never got as far as being processed, so the hand is sent again, as session 8.
  service.says({
    'GET /v1/sessions/5': session({ study: { status: 'done' } }),
    'GET /v1/sessions/5/hands?pageSize=1000&pageNumber=1': page(serverHand('30', '11', 0, 'Fine')),
    'GET /v1/sessions/6': session({}),
    'POST /v1/sessions/6/study': study,
    'GET /v1/sessions/7': { status: 'success', fileUpload: { status: 'uploaded' } },
    'POST /v1/sessions': { data: [{ _id: '8', url: '' }] },
    'PUT /v1/sessions/8/upload': {},
  });
  await analysis.start();
  await vi.waitFor(() => expect(analysis.db.getSession(ended.sessionId)!.results_due).toBe(0));
  expect(service.bodiesOf('PUT /v1/sessions/8/upload')).toEqual([`${handText(13)}\n`]);
  expect(service.bodiesOf('POST /v1/sessions/6/study')).toHaveLength(1);
  expect(analysis.db.getAnalysis(ended.handIds[0]!)!.headline).toBe('Fine');
  // The study of this session has only just been started and is still running, so its results
  // remain due for a later round.
  expect(analysis.db.getSession(unstarted.sessionId)!.results_due).toBe(1);
});

test('results that find no room are taken when there is some', async () => {
  const { sessionId, handIds } = analysis.importHands(nightText(11));
  analysis.db.updateSession(sessionId, { remote_id: '5', results_due: 1 });
  service.says({
    'GET /v1/sessions/5': session({ study: { status: 'done' } }),
    'GET /v1/sessions/5/hands?pageSize=1000&pageNumber=1': page(serverHand('30', '11', 0, 'Fine')),
  });
  // Stands for a full disk: the results arrive, but the row can't be written.
  const full = vi.spyOn(analysis.db, 'insertAnalysis').mockImplementation(() => {
    throw Object.assign(new Error('full'), { code: 'SQLITE_FULL' });
  });
  await analysis.start();
  await vi.waitFor(() => expect(full).toHaveBeenCalled());
  // The session must stay due and incomplete, or nobody would ask for the lost results again.
  expect(analysis.db.getSession(sessionId)).toMatchObject({ results_due: 1, analysis_complete: 0 });
  full.mockRestore();
  // Asks for a look now. After an unfinished round the next one would come by itself only after 4
  // seconds or more.
  analysis.lookAfterStudies();
  await vi.waitFor(() => expect(analysis.db.getSession(sessionId)!.analysis_complete).toBe(1));
  expect(analysis.db.getAnalysis(handIds[0]!)!.headline).toBe('Fine');
});

test('ids count only together with the service and the account that they come from', async () => {
  const { sessionId, handIds } = analysis.importHands(nightText(11));
  const [handId] = handIds as [number];
  analysis.db.updateSession(sessionId, { remote_id: '5', analysis_summary: '{}', analysis_complete: 1 });
  analysis.db.updateHand(handId, { remote_id: '30' });
  analysis.db.insertAnalysis({ ...toAnalysisRow(handId, { headline: 'Known' }, 'synced', ''), hand_id: handId });
  analysis.db.updateAnalysis(handId, { chat_id: '2' });
  // Collects an id from each place that hands one out, since all of them have to hide it together.
  // A search that finds no hand gives undefined, the others null.
  const ids = () => [
    analysis.db.getSession(sessionId)!.remote_id,
    analysis.db.getHand(handId)!.remote_id,
    analysis.db.getListedHands({ session_id: sessionId })[0]!.remote_id,
    analysis.db.findHandIn({ kind: 'session', id: sessionId }, 'remote_id', '30')?.id,
    analysis.db.getAnalysis(handId)!.chat_id,
  ];
  const known = ['5', '30', '30', handId, '2'];
  const nothing = [null, null, null, undefined, null];
  // Signs in to a service under a name, as a user. Only the pair of first and anna knows the
  // stored ids, and the answers for the session, the hand and the chat agree on that. The session
  // is also recognised by the hand played in it, number 11.
  const signIn = async (service_id: string, user_id: string) => {
    const knows = service_id === 'first' && user_id === 'anna';
    service.says({
      'GET /v1/my-profile': { data: { service: service_id, user_id } },
      'GET /v1/sessions/5': knows ? session({ playedHands: ['pokerstars 11'] }) : new Refused(404, {}),
      'POST /v1/hands/known': { data: [knows] },
      'POST /v1/coach/chats/known': { data: [knows] },
    });
    await analysis.signIn();
  };
  await signIn('first', 'anna');
  expect(ids()).toEqual(known); // they were there before anybody knew whose they are
  // `splice(0)` empties the list, so each sign-in is compared with its own events only.
  expect(analysis.sent.splice(0).map(([channel]) => channel)).toEqual(['analysis:idsConfirmed']);
  for (const [name, user] of [
    ['second', 'anna'],
    ['first', 'bob'],
  ] as const) {
    await signIn(name, user);
    expect(ids()).toEqual(nothing);
    expect(analysis.sent.splice(0).map(([channel]) => channel)).toEqual([
      'analysis:otherService',
      'analysis:idsConfirmed',
    ]);
  }
  await signIn('first', 'anna');
  // The ids are back, so they had only been set aside for the other accounts and not deleted.
  expect(ids()).toEqual(known);

  await signIn('second', 'anna');
  // What was learnt from the first service stays readable under the second. Only the ids don't
  // count there, so the hand below is sent as text.
  expect(analysis.db.getSession(sessionId)).toMatchObject({ analysis_summary: '{}', analysis_complete: 1 });
  service.says({ 'POST /v1/hands/analyze-text': {} });
  await analysis.handlers['analysis:analyzeHand'](handId);
  await vi.waitFor(() => expect(service.bodiesOf('POST /v1/hands/analyze-text')).toHaveLength(1));
});

test('after an update, what was under way is followed again, though the service refuses at first', async () => {
  const { sessionId, handIds } = analysis.importHands(nightText(11, 12));
  const [studied, analysed] = handIds as [number, number];
  analysis.db.updateSession(sessionId, { remote_id: '5', results_due: 1 });
  analysis.db.addDueAnalysis('r', analysed);
  // The ids are marked as coming from a service called earlier, while the profile will name it
  // later, with the same user. They are expected to be taken over without an
  // `analysis:otherService`.
  for (const table of ['sessions', 'due_analyses']) {
    analysis.db.getDb().exec(`UPDATE ${table} SET remote_source = 'earlier anna'`);
  }
  analysis.db.setRemoteSource('');
  service.says({
    'GET /v1/my-profile': new Refused(503, {}),
    'GET /v1/sessions/5': session({ study: { status: 'done' } }),
    'GET /v1/sessions/5/hands?pageSize=1000&pageNumber=1': page(serverHand('30', '11', 0, 'Fine')),
    'GET /v1/analysis-requests/r/events?from=0': { data: { found: true, events: [], next: 0 } },
  });
  await analysis.start();
  // As long as the profile is refused, nobody knows whose the ids are, so they are withheld.
  expect(analysis.db.getSession(sessionId)!.remote_id).toBeNull();
  service.says({ 'GET /v1/my-profile': { data: { service: 'later', user_id: 'anna' } } });
  await vi.waitFor(() => expect(analysis.db.getHand(studied)!.analysis_status).toBe('complete'));
  // The log of request r is found but empty, so this hand is being followed again and has no
  // result yet.
  expect(analysis.db.getHand(analysed)!.analysis_status).toBe('analyzing');
  expect(analysis.sent.map(([channel]) => channel)).not.toContain('analysis:otherService');
});

test('the study of a deleted session is withdrawn as soon as the service can be reached', async () => {
  const { sessionId } = analysis.importHands(nightText(11));
  analysis.db.updateSession(sessionId, { remote_id: '5', results_due: 1 });
  // The results were still due, so the deletion leaves a study behind that the service has to be
  // told about.
  analysis.db.deleteSessions([sessionId]);
  service.says({ 'DELETE /v1/sessions/5/study': new Refused(503, {}) });
  analysis.lookAfterStudies();
  // The refused attempt has to arrive before the answer is changed, or the first one would already
  // succeed and nothing would be tried again.
  await vi.waitFor(() => expect(service.bodiesOf('DELETE /v1/sessions/5/study')).toHaveLength(1));
  service.says({ 'DELETE /v1/sessions/5/study': { status: 'success' } });
  await analysis.start();
  await vi.waitFor(() => expect(analysis.db.getAbandonedStudies()).toEqual([]));
});
