/*
 * Tests the analysis of single hands from the request to the stored row, against a scripted
 * service and a database that are opened anew for each test. A test first scripts what the service
 * answers and what it tells on the channel of the request, then calls the handlers as the page
 * would. It checks the events sent to the page, the requests that reached the service and what the
 * database holds. Much of this happens after a handler has answered, so the tests wait for an
 * event or a request before they look at the rest.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openAnalysis, Refused, startScriptedService } from '../../../testing/scriptedService';
import { writeShortHand } from '../../../testing/shortHand';
import { toAnalysisRow } from './analysisRow';

for (const method of ['log', 'info', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();

const ANALYZE_TEXT = 'POST /v1/hands/analyze-text';
let service: Awaited<ReturnType<typeof startScriptedService>>;
let analysis: ReturnType<typeof openAnalysis>;
let handId: number;
beforeEach(async () => {
  service = await startScriptedService();
  analysis = openAnalysis(service.url);
  // Each test starts with one imported hand, number 11, which `analyze` and `statusOf` use unless
  // they are given another.
  [handId] = analysis.importHands(handText(11)).handIds as [number];
});
afterEach(() => {
  analysis.close();
  service.stop();
});

const handText = (number: number) =>
  writeShortHand({ hero: 'BB', cards: 'AhKd', preflop: 'UTG r2.5, BB c' }).replace('24000000001', String(number));
const analyze = (id = handId) => analysis.handlers['analysis:analyzeHand'](id);
const statusOf = (id = handId) => analysis.db.getHand(id)!.analysis_status;
/**
 * Gathers the payloads since the start of the test, so later expectations count the earlier events
 * too.
 */
const heard = (channel: string) => analysis.sent.filter(([name]) => name === channel).map(([, payload]) => payload);

const solver = { comboStrategy: { recommendedAction: 'Call' } };
/**
 * A study summary with narration still running keeps the channel open after `analysis_complete`;
 * the "ready" of `narrated` lets it close.
 */
const graded = { headline: 'Well played', studySummary: { score: 80 }, narration: { status: 'running' } };
const narrated = { ...graded, snapshots: [{ streetComment: 'A fine call.', solver }], narration: { status: 'ready' } };

/** The service takes the hand, and tells what it does with it. */
function whenAsked(tell: (channel: string) => void) {
  service.says({
    [ANALYZE_TEXT]: ({ requestId }: { requestId: string }) => {
      // The channel is named after the id in the request, and the events go out before the request
      // itself is answered.
      tell(`analysis-${requestId}`);
      return {};
    },
  });
}

test('a hand is stored with its figures first, and with its comments when they are written', async () => {
  let answerFirst = (_answer: unknown) => {};
  // The first fetch of the hand hangs until `answerFirst` is called, the second gets the narrated
  // analysis at once.
  const answers = [
    new Promise(resolve => {
      answerFirst = resolve;
    }),
    { data: { _id: '9', analysis: narrated } },
  ];
  service.says({ 'GET /v1/hands/9': () => answers.shift() });
  whenAsked(channel => {
    service.tell(channel, 'solver_complete', { byStreet: { flop: true } });
    service.tell(channel, 'analysis_complete', { handId: '9', analysis: graded });
    service.tell(channel, 'study_hand', { handId: '9', phase: 'narrated' });
  });
  const answer = await analyze();
  expect(answer).toMatchObject({ success: true });
  // Both events are out by now, but the second completion has to wait for the first, so there is
  // one fetch and nothing is stored yet. Run side by side, the slow graded answer could overwrite
  // the comments.
  await vi.waitFor(() => expect(service.bodiesOf('GET /v1/hands/9')).toHaveLength(1));
  expect(statusOf()).toBe('analyzing');
  answerFirst({ data: { _id: '9', analysis: graded } });
  await vi.waitFor(() => expect(heard('analysis:complete')).toHaveLength(2));

  expect(service.bodiesOf(ANALYZE_TEXT)).toMatchObject([{ description: handText(11), embedFullSolver: true }]);
  expect(heard('analysis:solverComplete')).toMatchObject([{ localHandId: handId, byStreet: { flop: true } }]);
  expect(heard('analysis:complete')[1]).toMatchObject({ localHandId: handId, handId: '9', analysis: narrated });
  expect(analysis.db.getHand(handId)).toMatchObject({ analysis_status: 'complete', remote_id: '9' });
  const stored = await analysis.handlers['analysis:getAnalysis'](handId);
  expect(stored.analysis).toMatchObject({ analysis_source: 'one_off', narration: { status: 'ready' } });
  expect(JSON.parse(stored.analysis!.snapshots!)).toEqual(narrated.snapshots);
});

test('an analysis without solver figures leaves those that are stored, and changes the words', async () => {
  const analyzeAgain = async (next: object) => {
    // Without a `handId` in the event nothing is fetched from the service: what is told here is
    // what gets merged.
    whenAsked(channel => service.tell(channel, 'analysis_complete', { analysis: next }));
    const before = heard('analysis:complete').length;
    await analyze();
    await vi.waitFor(() => expect(heard('analysis:complete')).toHaveLength(before + 1));
    return analysis.db.getAnalysis(handId)!;
  };
  await analyzeAgain({ ...narrated, mistakes: [{ evLoss: 2 }], handScore: 60 });
  // `[{}]` has no solver figures, so the stored snapshots and mistakes stay, although `[]` would
  // otherwise count as a new value. The null score falls back to 60, and only the headline
  // changes.
  const later = await analyzeAgain({ headline: 'New words', snapshots: [{}], mistakes: [], handScore: null });
  expect(later).toMatchObject({ headline: 'New words', hand_score: 60, mistakes: '[{"evLoss":2}]' });
  expect(JSON.parse(later.snapshots!)).toEqual(narrated.snapshots);
  // With solver figures the new snapshots win, and the empty mistakes replace the stored ones as
  // "[]". The missing headline becomes null and so leaves "New words".
  const solved = await analyzeAgain({ snapshots: [{ solver }], mistakes: [] });
  expect(solved).toMatchObject({ headline: 'New words', snapshots: JSON.stringify([{ solver }]), mistakes: '[]' });
});

// Each row has a name, a preparation, the error the page hears and the status afterwards. Only a
// failure that the service reports on the channel leaves "error"; a hand whose request was refused
// or could not be made goes back to "pending".
test.each<[string, () => void, string, string]>([
  [
    'refused in the words of the service',
    () => service.says({ [ANALYZE_TEXT]: new Refused(402, { message: 'No credits are left.' }) }),
    'No credits are left.',
    'pending',
  ],
  [
    'not readable',
    () => whenAsked(channel => service.tell(channel, 'analysis_error', { message: 'This is no hand.' })),
    'This is no hand.',
    'error',
  ],
  [
    'without any text',
    () => analysis.db.updateHand(handId, { raw_data: '{}' }),
    'Failed to extract hand history text: Could not find original hand history text. The hand may need to be re-imported.',
    'pending',
  ],
])('a hand that is %s stands as before', async (_name, prepare, error, status) => {
  prepare();
  await analyze();
  await vi.waitFor(() => expect(heard('analysis:error')).toMatchObject([{ localHandId: handId, error }]));
  expect(statusOf()).toBe(status);

  // Once an analysis is stored, the same failures lead back to "complete" instead.
  analysis.db.insertAnalysis(toAnalysisRow(handId, { headline: 'Known' }, 'synced', ''));
  await analyze();
  await vi.waitFor(() => expect(heard('analysis:error')).toHaveLength(2));
  expect(statusOf()).toBe('complete');
});

test('who no longer waits for a hand finds it as it was, also after a new start', async () => {
  // The service accepts the request and then tells nothing, so the analysis stays under way until
  // something else ends it.
  service.says({ [ANALYZE_TEXT]: {} });
  const answer = await analyze();
  await analysis.handlers['analysis:cancel'](`analysis-${'requestId' in answer && answer.requestId}`);
  expect(statusOf()).toBe('pending');
  await analyze();
  // The second analysis is not cancelled; this call alone has to set its hand back.
  analysis.db.endInterruptedAnalyses();
  expect(statusOf()).toBe('pending');
  expect(await analyze(999)).toEqual({ success: false, error: 'Hand not found: 999' });
});

test('an analysis that outlives the application is followed to its end by the next one', async () => {
  // Leaves the entry that an earlier run would have left. Its id "r" makes the channel
  // "analysis-r".
  analysis.db.addDueAnalysis('r', handId);
  await analysis.start();
  expect(statusOf()).toBe('analyzing');
  const news = () => analysis.handlers['analysis:getHandNews'](handId);
  await vi.waitFor(async () => {
    // Told again on each attempt, as an event sent before the subscription stands would be lost.
    service.tell('analysis-r', 'hand_built', { potType: 'srp' }); // until somebody listens
    expect((await news()).news[0]).toMatchObject({ channel: 'analysis:handBuilt' });
  });
  service.tell('analysis-r', 'analysis_complete', { analysis: narrated });
  // The entry goes when the channel is left, which happens after the storing. The news of the hand
  // goes in the same step.
  await vi.waitFor(() => expect(analysis.db.getDueAnalyses()).toEqual([]));
  expect(statusOf()).toBe('complete');
  expect(await news()).toEqual({ success: true, news: [] });
});

test('a hand that lost its text is found in its file by its number, and no other is taken for it', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const path = join(folder, 'night.txt');
  // 111 stands before 11, so a search that accepts part of a number would take the wrong hand. 13
  // is not in the file at all.
  writeFileSync(path, [111, 12, 11].map(number => `${handText(number)}\n\n\n`).join(''));
  const { sessionId, handIds } = analysis.importHands([11, 13].map(handText).join('\n\n\n'));
  analysis.db.updateSession(sessionId, { file_path: path });
  for (const id of handIds) analysis.db.updateHand(id, { raw_data: '{}' });
  service.says({ [ANALYZE_TEXT]: {} });

  for (const id of handIds) await analyze(id);
  // Hand 13 ends with an error, and the one request that reaches the service carries the text of
  // hand 11.
  await vi.waitFor(() => expect(heard('analysis:error')).toMatchObject([{ localHandId: handIds[1] }]));
  await vi.waitFor(() => expect(service.bodiesOf(ANALYZE_TEXT)).toMatchObject([{ description: handText(11) }]));
  rmSync(folder, { recursive: true });
});
