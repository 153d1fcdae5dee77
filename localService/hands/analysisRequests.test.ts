/*
 * Drives a running service over HTTP as a client would: a hand goes in as text under a request id,
 * and the events logged for that id tell how far its analysis has come. Most checks then read the
 * stored hand, and some follow its solver references into the solved trees. The tests share one
 * service and its database, so hands and solves of earlier tests are still there, and one test
 * reads the request 'fold' that the first test sent. Two tests kill the service and start it
 * again, and the log and the stored requests must outlive that.
 */
import { expect, test, vi } from 'vitest';
import type { HandAnalysis, SolverRef, SolveState, StoredArtifact } from '../../bridge/service';
import type { StreetArtifact } from '../../solver/street';
import { shareThatComes } from '../../study/rareLine';
import { FOLDED_NUTS, RAISED_NUTS } from '../../testing/quickHands';
import { shareService } from '../../testing/sharedService';
import { type ShortHand, writeShortHand } from '../../testing/shortHand';

const { service, ask } = shareService();

type Event = { event: string; data: Record<string, unknown> & { handId: string } };
/**
 * Reads from the start of the log each time, so a poll sees the whole story so far and no position
 * has to be kept between calls.
 */
const eventsOf = async (requestId: string) =>
  (await ask<{ data: { events: Event[] } }>('GET', `/v1/analysis-requests/${requestId}/events?from=0`)).body.data
    .events;
/**
 * An event with a step or phase gets it as a second word, as in 'study_step library'. One with
 * neither, such as 'hand_built', keeps its bare name because the filter drops the undefined part.
 */
const named = ({ event, data }: Event) => [event, data.step ?? data.phase].filter(Boolean).join(' ');

/**
 * The full solver is asked for because the tests read `solver` from the snapshots. The request
 * 'known' is sent without it and expects none.
 */
const send = (requestId: string, hand: ShortHand) =>
  ask('POST', '/v1/hands/analyze-text', { description: writeShortHand(hand), requestId, embedFullSolver: true });

/** Waits for the end of an analysis. */
async function analysed(requestId: string) {
  const events = await vi.waitUntil(
    async () => {
      const told = await eventsOf(requestId);
      // Gives the events themselves once the end is told, and these become the result of
      // waitUntil. 'study_hand narration_failed' doesn't count as an end here, so a test that
      // expects it must wait on its own.
      return told.some(event => ['study_hand narrated', 'analysis_error'].includes(named(event))) && told;
    },
    { timeout: 100_000, interval: 50 },
  );
  // The first events carry no handId, so the first one that has it is taken. If an analysis ends
  // in an error before that, this line throws.
  const { handId } = events.find(({ data }) => data.handId)!.data;
  const { body } = await ask<{ data: { analysis: HandAnalysis } }>('GET', `/v1/hands/${handId}`);
  return { events, handId, analysis: body.data.analysis };
}

async function artifactOf(key: string): Promise<StreetArtifact> {
  const { body } = await ask<StreetArtifact | StoredArtifact>('GET', `/v1/artifacts/${key}`);
  // The service answers with the artifact itself or with a url where it lies, and both lead to the
  // same object.
  return 'url' in body ? (await fetch(body.url)).json() : body;
}

test('a hand is graded: folding the nuts costs at least the pot, and raising them scores better', async () => {
  await send('fold', FOLDED_NUTS);
  const { events, handId, analysis } = await analysed('fold');
  // A Set keeps the order of first appearance. So this checks the order of the stages, while
  // events that come several times, such as one comment for each snapshot, count once.
  expect([...new Set(events.map(named))]).toEqual([
    'parsing_complete',
    'hand_built',
    'study_started',
    'study_step spot',
    'study_step library',
    'study_step streets',
    'study_step graded',
    'solver_complete',
    'study_hand scored',
    'analysis_complete',
    'study_hand narrating',
    'study_comment',
    'study_hand narrated',
  ]);
  const [fold] = analysis.mistakes;
  expect(fold).toMatchObject({ street: 'RIVER', playedActionId: 'F', severity: 100 });
  expect(fold!.evLoss).toBeGreaterThanOrEqual(49 + 16);
  expect(analysis.snapshots.at(-1)!.solver!.handFeatures!.equityVsRange).toBe(100);
  expect(analysis.snapshots.at(-1)!.streetComment).toContain('**Takeaway:**');

  await send('raise', RAISED_NUTS);
  const raised = await analysed('raise');
  expect(raised.events.find(event => named(event) === 'study_step library')!.data.result).toBe('exact');
  expect(raised.analysis.handScore).toBeGreaterThan(analysis.handScore! + 50);

  // Another user gets the same 404 as for a hand that doesn't exist. The three paths have handlers
  // of their own, so each is tried.
  const askAsBob = await service.as('bob');
  const other = await Promise.all(['', '/solver', '/spot'].map(path => askAsBob('GET', `/v1/hands/${handId}${path}`)));
  expect(other.map(({ status }) => status)).toEqual([404, 404, 404]);
});

test('a bet that the solver seldom makes is priced beside its others, and a raise of it answered as if he always bet so', async () => {
  await send('raised', { ...FOLDED_NUTS, river: 'SB b8, UTG r26, SB f' });
  const { analysis } = await analysed('raised');
  expect(analysis.studyDecisions!.slice(-2)).toMatchObject([{ label: 'correct' }, { label: 'mistake' }]);
  // The last two snapshots are the river bet and the fold to the raise. Both must point into one
  // solve, so that their node indices can be looked up in the same list of nodes.
  const [bet, fold] = analysis.snapshots.slice(-2).map(({ solverRef }) => solverRef!);
  expect(fold!.solveKey).toBe(bet!.solveKey);
  const { nodes } = (await artifactOf(bet!.solveKey)).viewer;
  const { menu, aggregate } = nodes[bet!.nodeIndex]!;
  expect(menu).toEqual(['X', 'B 80', 'A 260']);
  // Index 1 is 'B 80' in the menu above. Its share is below 0.03, yet more than 0.1 of the range
  // must come to the node of the fold, so the range isn't thinned by how seldom the bet is made.
  expect(aggregate[1]).toBeLessThan(0.03);
  expect(shareThatComes(nodes[fold!.nodeIndex]!.range_oop)).toBeGreaterThan(0.1);
});

test('each decision tells what its sender knows of the opponent, also after a restart, and what the pool does', async () => {
  const hint = (text: string, ...at: string[]) => ({ text, at, advises: [] });
  // The last hint has no `at` and the one for SB is about the sender, so neither may turn up in
  // the contexts below.
  const hints = [hint('Folds too much.', 'PREFLOP', 'FLOP'), hint('Never bluffs.', 'FLOP'), { text: 'Nowhere.' }];
  const villainProfiles = { UTG: { tendencies: ['Folds.'], hints }, SB: { hints: [hint('Me.', 'FLOP')] } };
  await ask('POST', '/v1/hands/analyze-text', {
    description: writeShortHand(FOLDED_NUTS),
    requestId: 'known',
    villainProfiles,
  });
  // The process that received the profiles is gone after this, so the resumed analysis can have
  // them only from the database.
  await service.killAndStartAgain();
  const { analysis } = await analysed('known');
  const [preflop, , flop] = analysis.snapshots;
  expect(preflop!.villainContext).toEqual({ exploitAdvice: 'Folds too much.' });
  expect(flop!.villainContext).toEqual({ exploitAdvice: 'Folds too much.', adjustments: 'Never bluffs.' });
  expect(preflop!.solverTags).toContain('[PREFLOP:ACTION:THREE_BET]');
  expect(flop!.populationData!.pressure!.action).toBe('lead ¾');
  expect(analysis.snapshots.some(({ solver }) => solver)).toBe(false);
});

test('a turn card that never came is solved in the suits of the hand', async () => {
  // Nothing is sent here: the log of the first test's request is read again, so that test must
  // have run before.
  const { analysis } = await analysed('fold');
  const refOn = (street: string) => analysis.snapshots.findLast(one => one.street === street)!.solverRef!;
  const { suitMap, parent } = refOn('TURN');
  const { solveKey, nodeIndex } = parent!;
  expect(solveKey).toBe(refOn('FLOP').solveKey);
  const flop = await artifactOf(solveKey);
  // Keeps the rank and translates the suit: with a map from c to d, '7c' becomes '7d'. Sorting
  // makes the order of the board irrelevant.
  const hasSuits = (board: string[], suits: SolverRef['suitMap']) =>
    board.map(card => card[0] + suits[card[1] as 'c']).sort();
  expect(hasSuits(flop.viewer.board, suitMap)).toEqual(['2c', '7d', 'Ks']);

  const closing = {
    parent_solve_id: solveKey,
    closing_node_index: nodeIndex,
    closing_action_index: flop.viewer.nodes[nodeIndex]!.menu.indexOf('X'),
    runout: '3s',
    suitMap,
  };
  const { body: asked } = await ask<SolveState>('POST', '/v1/solves/continuation', closing);
  // Only 'ready' ends the wait, so a solve that fails shows as a timeout.
  const solve = await vi.waitUntil(
    async () => {
      const { body } = await ask<SolveState>('GET', `/v1/solves/${asked.solve_key}`);
      return body.status === 'ready' && body;
    },
    { timeout: 100_000, interval: 50 },
  );
  expect(solve).toEqual({ solve_key: asked.solve_key, status: 'ready', progress: 1, error: null });
  const turn = await artifactOf(solve.solve_key);
  expect(hasSuits(turn.viewer.board, suitMap)).toEqual(['2c', '3s', '7d', 'Ks']);

  // The king of spades already lies on the flop, so it can't come again: that is a bad request,
  // while an unknown solve is not found.
  const refusals = await Promise.all([
    ask('POST', '/v1/solves/continuation', { ...closing, runout: 'Ks' }),
    ask('POST', '/v1/solves/continuation', { ...closing, parent_solve_id: 'none' }),
    ask('GET', '/v1/artifacts/none'),
  ]);
  expect(refusals.map(({ status }) => status)).toEqual([400, 404, 404]);
  expect(refusals[2]!.body).toEqual({ error: { code: 'SOLVE_NOT_FOUND', message: 'There is no such solve.' } });
  // Finds the node right after the first player moves all-in with the whole stack of the root. Its
  // second action leaves nothing to bet on the turn, which is told as a failed solve with a
  // reason.
  const allIn = flop.viewer.nodes.find(({ history }) => history.join() === `A ${flop.viewer.nodes[0]!.stack_oop}`)!;
  const called = { ...closing, closing_node_index: allIn.node_index, closing_action_index: 1 };
  expect((await ask('POST', '/v1/solves/continuation', called)).body).toMatchObject({
    status: 'failed',
    error: { message: 'No betting is left.' },
  });
});

test('a hand that is not solved says why, and a text that is none ends with an error', async () => {
  await send('limped', {
    ...FOLDED_NUTS,
    preflop: 'UTG c, SB c, BB x',
    flop: 'SB x, BB x, UTG x',
    turn: undefined,
    river: undefined,
  });
  // A hand that isn't graded ends with 'analysis_complete' and gets no narration, so `analysed`
  // would wait in vain.
  await vi.waitUntil(async () => (await eventsOf('limped')).some(({ event }) => event === 'analysis_complete'));
  const { data } = (await eventsOf('limped')).at(-1)!;
  expect(data.analysis).toMatchObject({
    studyUnsupported: { llmOnly: true, reason: expect.stringContaining('3 players') },
    meta: { solverSkipReason: 'multi_way_pot', isMultiWay: true },
    mistakes: [],
  });
  expect(data.analysis).not.toHaveProperty('pipeline');
  expect((await ask('GET', `/v1/hands/${data.handId}/spot`)).body).toEqual({ spot: null });

  const omaha = writeShortHand(FOLDED_NUTS).replace("Hold'em No Limit", 'Omaha Pot Limit');
  await ask('POST', '/v1/hands/analyze-text', { description: omaha, requestId: 'omaha' });
  // Read without waiting, so the error must be in the log by the time the request is answered.
  const [error] = await eventsOf('omaha');
  expect(error).toMatchObject({ event: 'analysis_error', data: { message: error!.data.error } });
  expect((await ask('POST', '/v1/hands/analyze-text', { requestId: 'empty' })).status).toBe(400);
});

test('a service that is killed in the middle of a flop ends the hand after its next start, and solves nothing twice', async () => {
  await send('killed', { ...FOLDED_NUTS, board: 'Kc8h3d5h9s' });
  const isSolving = async () => {
    const flop = (await eventsOf('killed')).find(event => named(event) === 'study_step streets');
    return flop !== undefined;
  };
  // Waits until the streets are being worked on, so that the kill lands after the library was
  // asked and before the grades.
  await vi.waitUntil(isSolving);
  await service.killAndStartAgain();

  const { events, analysis } = await analysed('killed');
  expect(analysis.mistakes).toHaveLength(1);
  // Nothing is told twice either.
  const steps = events.map(({ event, data: { _eid, ...data } }) => JSON.stringify([event, data]));
  // Events that differ only in their _eid count as the same here, so a stage told again after the
  // restart would make the set smaller.
  expect(new Set(steps).size).toBe(steps.length);
  await ask('POST', `/v1/hands/${events.at(-1)!.data.handId}/analyze`, { requestId: 'again' });
  const again = await analysed('again');
  expect(again.events.find(event => named(event) === 'study_step library')!.data.result).toBe('exact');
  // Equal references mean that the second analysis points to the same solves and nodes as the
  // first.
  expect(again.analysis.snapshots.map(({ solverRef }) => solverRef)).toEqual(
    analysis.snapshots.map(({ solverRef }) => solverRef),
  );
});

test('comments that failed are written again, and the hand stays graded meanwhile', async () => {
  await ask('POST', '/test/comments', { failures: 1 });
  await send('unsaid', FOLDED_NUTS);
  const failed = await vi.waitUntil(
    async () => (await eventsOf('unsaid')).find(event => named(event) === 'study_hand narration_failed'),
    { timeout: 100_000, interval: 50 },
  );
  const { handId } = failed.data;
  const read = async () =>
    (await ask<{ data: { analysis: HandAnalysis } }>('GET', `/v1/hands/${handId}`)).body.data.analysis;
  const before = await read();
  expect(before.narration!.status).toBe('failed');
  expect(before.snapshots.at(-1)!.streetComment).toBeUndefined();

  const retry = `/v1/hands/${handId}/narration/retry`;
  const askAsBob = await service.as('bob');
  expect((await askAsBob('POST', retry, {})).status).toBe(404);
  // Two retries at once must both be answered as queued, as when somebody clicks twice.
  const answers = await Promise.all([ask('POST', retry, {}), ask('POST', retry, {})]);
  for (const { body } of answers)
    expect(body).toEqual({ narration: { status: 'queued', queuedAt: expect.any(Number) } });
  expect(await read()).toMatchObject({ studySummary: before.studySummary, mistakes: before.mistakes });
  const after = await vi.waitUntil(
    async () => {
      const analysis = await read();
      return analysis.narration!.status === 'ready' && analysis;
    },
    { timeout: 20_000, interval: 50 },
  );
  expect(after.snapshots.at(-1)!.streetComment).toContain('**Takeaway:**');
  // Narration and snapshots are blanked on both sides because the new comments change them.
  // Whatever else the analysis holds must be the same as before the retry.
  expect({ ...after, narration: null, snapshots: null }).toEqual({ ...before, narration: null, snapshots: null });
});
