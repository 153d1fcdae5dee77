/*
 * Runs the desktop's analysis handlers against a service that answers over HTTP, signed in as one
 * user, and reads the outcome from the local database and from the list of events sent to the
 * page. Both tests share one analysis with its database and its events, so what the first leaves
 * behind is still there for the second. The handlers that begin an analysis answer before its
 * results are in, so each test waits for a stored value or an event before it looks at the rest.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { FOLDED_NUTS, RAISED_NUTS } from '../../../testing/quickHands';
import { openAnalysis } from '../../../testing/scriptedService';
import { shareService } from '../../../testing/sharedService';
import { writeShortHand } from '../../../testing/shortHand';
import { tokensFor } from '../../../testing/signIn';

for (const method of ['log', 'info', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();

const { service } = shareService();
let analysis: ReturnType<typeof openAnalysis>;
beforeAll(async () => {
  const { accessToken } = await tokensFor(service.url, 'anna');
  analysis = openAnalysis(service.url, { accessToken });
});
afterAll(() => analysis.close());

test('a hand is analysed to its end while every live event is lost', async () => {
  const [handId] = analysis.importHands(writeShortHand(FOLDED_NUTS)).handIds as [number];
  const now = Date.now();
  const clock = vi.spyOn(Date, 'now').mockReturnValue(now); // so that the name of the channel is known before
  const requestId = `desktop_${handId}_${now}`;
  const body = JSON.stringify({ channel: `analysis-${requestId}`, mode: 'drop' });
  // The channel has to be set to drop before the handler runs, or its first events could still get
  // through.
  await fetch(`${service.url}/test/channels`, { method: 'POST', body });
  expect(await analysis.handlers['analysis:analyzeHand'](handId)).toEqual({ success: true, requestId });
  clock.mockRestore();

  await vi.waitFor(() => expect(analysis.db.getAnalysis(handId)?.study).toContain('"narration":{"status":"ready"'));
  expect(analysis.db.getHand(handId)!.analysis_status).toBe('complete');
  const { snapshots, mistakes } = analysis.db.getAnalysis(handId)!;
  expect(JSON.parse(mistakes!)).toMatchObject([{ street: 'RIVER', playedActionId: 'F' }]);
  expect(JSON.parse(snapshots!).at(-1)).toMatchObject({ streetComment: expect.stringContaining('**Takeaway:**') });
  expect(JSON.parse(snapshots!).at(-1).solver.comboStrategy.heroHand).toBe('KdKh');
  const stages = analysis.sent.map(([channel]) => channel);
  // A Set keeps the first appearance of each value, so repeated steps and comments fall together
  // and the order of first use is compared. A channel that isn't listed here would fail the test
  // too.
  expect([...new Set(stages)]).toEqual([
    'analysis:parsingComplete',
    'analysis:handBuilt',
    'analysis:studyStarted',
    'analysis:studyStep',
    'analysis:solverComplete',
    'analysis:llmStart',
    'analysis:studyComment',
    'analysis:complete',
  ]);
});

test('a session is studied hand by hand, and its review and milestones are kept', async () => {
  const hands = [FOLDED_NUTS, RAISED_NUTS, { ...FOLDED_NUTS, preflop: 'UTG r2.5', board: '' }];
  // The numbers become 24000000002 to 24000000004, so that no two hands share one, nor does any
  // share the number that writeShortHand gives by itself.
  const texts = hands.map((hand, index) => writeShortHand(hand).replace('24000000001', `2400000000${index + 2}`));
  const { sessionId, handIds } = analysis.importHands(texts.join('\n\n\n'));
  const started = await analysis.handlers['analysis:analyzeSession'](sessionId);
  expect(started).toMatchObject({ success: true, handCount: 3, reused: false });
  // All three hands are fetched, also the one that ends before the flop, although that one stays
  // pending below.
  const ended = ([, { type, data }]: (typeof analysis.sent)[0]) =>
    type === 'synced' && (data as { fetchedHands?: number }).fetchedHands === 3;
  await vi.waitFor(() => expect(analysis.sent.some(ended)).toBe(true));

  expect(handIds.map(id => analysis.db.getHand(id)!.analysis_status)).toEqual(['complete', 'complete', 'pending']);
  const synced = analysis.sent.filter(([channel]) => channel === 'analysis:studyHandSynced');
  // A hand may be synced more than once, so only the set of ids is compared.
  expect(new Set(synced.map(([, { localHandId }]) => localHandId))).toEqual(new Set(handIds.slice(0, 2)));
  const scores = handIds.slice(0, 2).map(id => analysis.db.getAnalysis(id)!.hand_score!);
  expect(scores[1]).toBeGreaterThan(scores[0]!);
  const { analysis: review } = await analysis.handlers['analysis:getSessionAnalysis'](sessionId);
  expect(review).toMatchObject({ sessionScore: expect.any(Number), summary: expect.any(String) });

  expect(await analysis.handlers['analysis:reconcileSession'](sessionId)).toMatchObject({ reconciled: true });
  const { milestones } = await analysis.handlers['analysis:getMilestones'](sessionId);
  expect(milestones[0]).toMatchObject({ handIndex: expect.any(Number), title: expect.any(String) });
  expect(await analysis.handlers['analysis:analyzeSession'](sessionId)).toMatchObject({
    reused: true,
    studyStatus: 'done',
  });
});
