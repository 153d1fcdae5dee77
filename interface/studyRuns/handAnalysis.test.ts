/*
 * Drives the analysis store of hand 7 through a faked page bridge: the tests send the events that
 * the page would hear, then compare the store's state. They cover the run from start to
 * completion, the events that end it, stored results against live ones, and the replay of news
 * that was missed. The last table checks separately when the ranges of a hand can be shown.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { givePageBridge } from '../../testing/pageBridge';
import { rangeViewAvailability } from '../replay/hand/rangeViewAvailability';
import { liveHandAnalysis } from './handAnalysis';
import { createHandAnalysis } from './useHandAnalysis';

/**
 * Only the first snapshot has a comment, so that the tests can tell a comment that was stored from
 * one that was filled in live.
 */
const graded = { studySummary: { score: 80 }, snapshots: [{ streetComment: 'Known.' }, {}] };
/**
 * By default the hand has no news and no stored analysis. The row of `getAnalysis` holds its lists
 * as JSON text, and `mistakes` is cut off on purpose: it has to be read as an empty list.
 */
const bridge = {
  getHandNews: vi.fn(async () => ({ success: true, news: [] as object[] })),
  isHandAnalyzed: vi.fn(async () => ({ success: true, isAnalyzed: false })),
  getAnalysis: vi.fn(async () => ({ success: true, analysis: { hand_score: 61, snapshots: '[{}]', mistakes: '[{' } })),
  analyzeHand: vi.fn(async () => ({ success: true, requestId: 'r' })),
};
let send: ReturnType<typeof givePageBridge>['send'];
let hand: ReturnType<typeof createHandAnalysis>;
beforeEach(() => {
  ({ send } = givePageBridge({ analysis: bridge as never }));
  hand = createHandAnalysis(7);
  hand.follow();
});
const shown = () => hand.store.getState();
/**
 * `data` is spread last, so a test can replace the hand id 7 to speak of another hand.
 */
const tell = (event: string, data: object = {}) =>
  send(`analysis:${event}` as 'analysis:llmChunk', { localHandId: 7, ...data });

// The order of the events matters here, as each expectation builds on the state that the earlier
// ones left. The event for hand 8 comes between two of hand 7 and must not move the status on from
// "building".
test('a hand goes through its stages, and events of others are ignored', async () => {
  await hand.startAnalysis();
  expect(shown()).toMatchObject({ status: 'parsing', studySteps: { at: {} } });
  tell('handBuilt');
  tell('llmStart', { localHandId: 8 });
  expect(shown().status).toBe('building');
  tell('studyStarted', { handId: 'h', isDecisionPoint: true, decisionStreet: 'TURN' });
  expect(shown().studySteps).toMatchObject({ handId: 'h', question: { street: 'turn' } });

  // A repeated start of the writing keeps the time of the first one.
  tell('llmStart');
  const startedAt = shown().narrationStartedAt;
  tell('llmStart');
  expect(shown().narrationStartedAt).toBe(startedAt);
  tell('llmChunk', { type: 'headline', headline: 'A fold too many' });
  // Index 2 arrives first, so places 0 and 1 have to exist as undefined. The reasoning event below
  // leaves out `isThinking`, which counts as still thinking.
  tell('llmChunk', { type: 'snapshot', index: 2, snapshot: { street: 'TURN' } });
  tell('llmReasoning', { snippet: 'He is strong' });
  expect(shown()).toMatchObject({
    streamingAnalysis: { headline: 'A fold too many', snapshots: [undefined, undefined, { street: 'TURN' }] },
    modelReasoning: { text: 'He is strong', isThinking: true },
  });

  // Neither may be stored: the first has its index as a string, the second has no text. Had "No."
  // been taken, it could show up at snapshot 1.
  for (const comment of [{ snapshotIndex: '1', streetComment: 'No.' }, { snapshotIndex: 1 }])
    tell('studyComment', comment);
  for (const snapshotIndex of [0, 1]) tell('studyComment', { snapshotIndex, streetComment: 'New.' });
  // The second event has no `handId`, and the id "h" from the first must survive it.
  tell('complete', { handId: 'h', analysis: graded });
  tell('complete', { analysis: graded });
  expect(shown()).toMatchObject({ status: 'complete', isAnalyzed: true, remoteHandId: 'h' });
  // The stored "Known." wins over the live "New." at snapshot 0, while snapshot 1 had no comment
  // and takes the live one. The narration still counts as running after "complete", because its
  // start was heard.
  expect(liveHandAnalysis(shown())).toMatchObject({
    narration: { status: 'running', startedAt },
    snapshots: [{ streetComment: 'Known.' }, { streetComment: 'New.' }],
  });
});

// The first two rows differ in whether the event brings its own message; without one, a fixed text
// is used.
test.each([
  ['error', { error: 'Analysis timed out. Please try again.' }, 'Analysis timed out. Please try again.'],
  ['error', {}, 'Analysis failed'],
  ['notAHand', {}, 'Input was not recognized as a valid hand history'],
  ['clarificationNeeded', {}, 'Additional information needed to analyze this hand'],
])('the event "%s" with %o ends the analysis', async (event, data, error) => {
  // The start creates the study steps; without them there would be nothing to mark as failed.
  await hand.startAnalysis();
  tell(event, data);
  expect(shown()).toMatchObject({ status: 'error', error, studySteps: { failed: true } });
});

test('a stored analysis is shown, unless the hand has a newer one by then', async () => {
  bridge.isHandAnalyzed.mockResolvedValue({ success: true, isAnalyzed: true });
  const stored = createHandAnalysis(7);
  stored.follow();
  await vi.waitFor(() => expect(stored.store.getState().analysis).not.toBeNull());
  expect(stored.store.getState()).toMatchObject({ status: 'complete', analysis: { handScore: 61, mistakes: [] } });
  // Here the finished analysis is heard right after `follow`, before the stored one can have been
  // read. The stored row with its score of 61 must not replace it.
  const newer = createHandAnalysis(7);
  newer.follow();
  tell('complete', { analysis: graded });
  await vi.waitFor(() => expect(bridge.getAnalysis).toHaveBeenCalledTimes(1));
  expect(newer.store.getState().analysis).toMatchObject(graded);
});

test('who comes back to a hand that is still analysed finds it as if he had stayed', async () => {
  const event = { localHandId: 7, requestId: 'r' };
  const spot = { ...event, handId: 'h', step: 'spot', line: 'BTN opens' };
  // `decisionAdvice` has no handler, so it stands for news that must be passed over without
  // disturbing the rest. The expected times 1000 and 2000 are those that came with the news, not
  // the time at which it was replayed.
  bridge.getHandNews.mockResolvedValueOnce({
    success: true,
    news: [
      { channel: 'analysis:handBuilt', event, atMs: 1000 },
      { channel: 'analysis:decisionAdvice', event, atMs: 1500 },
      { channel: 'analysis:studyStep', event: spot, atMs: 2000 },
    ],
  });
  // Nothing is started or sent here: the whole state has to come from the stored news.
  const again = createHandAnalysis(7);
  again.follow();
  await vi.waitFor(() => expect(again.store.getState().status).toBe('building'));
  expect(again.store.getState().studySteps).toMatchObject({ spot, at: { confirm: 1000, spot: 2000 } });
});

// The columns are the hand, the analysis in view, whether ranges are enabled, and the reason if
// not. Rows five and six differ only in `remote_id`: a stored hand without one is refused even
// though it is graded. The last row has no analysis on the hand itself and is enabled by a
// snapshot with solver data.
test.each([
  [null, null, false, null],
  [{}, null, false, 'Ranges appear once this hand is analyzed'],
  [{}, { headline: 'Fine' }, false, 'No solver solution for this spot'],
  [{ analysis: graded }, null, true, null],
  [{ id: 1, remote_id: '5', analysis: graded }, null, true, null],
  [{ id: 1, remote_id: null, analysis: graded }, null, false, expect.stringContaining('Analyze it again')],
  [{ source: 'drill-play' }, { snapshots: [{ hasSolverData: true }] }, true, null],
])('the ranges of %o with %o', (of, analysis, enabled, reason) => {
  expect(rangeViewAvailability(of, analysis)).toEqual({ enabled, reason });
});
