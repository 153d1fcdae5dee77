/*
 * Tests the way of a question from the reader through the client to the worker and back, and which
 * streets go into the graph that is sent. `WorkerHere` runs the real ledger on this thread, and
 * the client gets a new one each time it starts a worker. Fake timers drive the worker's turns,
 * the rest before asking and the wait for a silent worker, so nothing is answered until a test
 * moves the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createLedger } from '../../readWorker/ledger';
import type { LedgerMessage } from '../../readWorker/protocol';
import type { GraphArtifact, SolveGraph } from '../../study/solves';
import { smallSolve } from '../../testing/smallSolve';
import { graphArtifactOf } from '../solves/solveGraph';
import { createLedgerClient } from './ledgerClient';
import { createLedgerReader, type LedgerRead } from './ledgerReader';
import { readingGraph } from './readingGraph';

/**
 * Without `after` a street has no parent. With it, only the id of the parent varies; the rest of
 * the link is filler for these tests.
 */
const street = (id: string, after?: string): GraphArtifact => ({
  ...graphArtifactOf(smallSolve(), id),
  parent: after
    ? {
        artifactId: after,
        nodeIndex: 1,
        action: 'X',
        runout: '4d',
        label: '',
        returnSelection: { nodeIndex: 1, handClass: '', combo: null },
      }
    : null,
});
const graphOf = (...streets: GraphArtifact[]): SolveGraph => ({
  rootArtifactId: null,
  activeArtifactId: null,
  artifacts: Object.fromEntries(streets.map(one => [one.id, one])),
});

/** The real worker's work, on this thread. Each message is answered in a later turn, as long as nobody has ended it. */
class WorkerHere extends EventTarget {
  posted: LedgerMessage[] = [];
  isEnded = false;
  receive = createLedger({
    nowMs: () => 0,
    // Has the shape of the real worker's message, because the client finds the question by
    // `data.requestId`.
    answer: (requestId, envelope) =>
      this.dispatchEvent(new MessageEvent('message', { data: { type: 'result', requestId, envelope } })),
  });
  postMessage(message: LedgerMessage) {
    this.posted.push(message);
    // `isEnded` is looked at when the turn comes, so ending the worker also loses messages it
    // already got. The clone stands for the copy that a real worker receives.
    setTimeout(() => !this.isEnded && this.receive(structuredClone(message)));
  }
  terminate() {
    this.isEnded = true;
  }
}

let workers: WorkerHere[] = [];
let client: ReturnType<typeof createLedgerClient>;
beforeEach(() => {
  vi.useFakeTimers();
  workers = [];
  client = createLedgerClient(() => {
    workers.push(new WorkerHere());
    return workers.at(-1) as unknown as Worker;
  });
});
afterEach(() => void vi.useRealTimers());

const heard = { onAnswer: vi.fn(), onFailure: vi.fn() };
beforeEach(() => void vi.clearAllMocks());
/**
 * The first street of the graph is the one asked about, so the order given to `graphOf` matters.
 */
const ask = (graph: SolveGraph, nodeIndex = 1) =>
  client.ask({ graph, activeArtifactId: Object.keys(graph.artifacts)[0]!, nodeIndex, combo: 'AcAd' }, heard);
/**
 * Message types in the order they were posted, worker after worker.
 */
const sent = () => workers.flatMap(({ posted }) => posted.map(({ type }) => type)).join(' ');

test('a graph goes to the worker only when it reads otherwise than the last one', async () => {
  const flop = street('flop');
  ask(graphOf(flop));
  // Another object with the same content has the same fingerprint, so only a build follows.
  ask(graphOf({ ...flop }));
  expect(sent()).toBe('graph build build');
  ask(graphOf(flop, street('turn', 'flop')));
  // Id and job are unchanged here. The board alone makes the fingerprint differ.
  ask(graphOf({ ...flop, root: { ...flop.root, board: ['Ts', '7d', '2h'] } })); // the same solve in other suits
  expect(sent()).toBe('graph build build graph build graph build');
  await vi.runAllTimersAsync();
  expect(heard.onAnswer).toHaveBeenCalledTimes(4);
  expect(heard.onAnswer.mock.calls[0]![0].chain.combo).toBe('AcAd');
});

test('who has stopped listening hears nothing', async () => {
  // The question is sent and taken back at once. The worker still answers, but the client no
  // longer finds the id.
  ask(graphOf(street('flop')))();
  await vi.runAllTimersAsync();
  expect(heard.onAnswer).not.toHaveBeenCalled();
});

test('a worker that was ended while it read is replaced, and the question is answered', async () => {
  ask(graphOf(street('flop')));
  // Neither the client nor the page notices this. The second question still goes to the ended
  // worker, and after 5000 ms of silence both are sent to a new one.
  workers[0]!.terminate();
  ask(graphOf(street('flop')), 0);
  await vi.runAllTimersAsync();
  expect(workers).toHaveLength(2);
  expect(heard.onAnswer).toHaveBeenCalledTimes(2);
  // Once each question has an answer no silence timer may remain, or it would end an idle worker.
  expect(vi.getTimerCount()).toBe(0);
});

test('a worker that fails says so to all who wait, and the next question starts another', async () => {
  ask(graphOf(street('flop')));
  workers[0]!.dispatchEvent(Object.assign(new Event('error'), { message: 'no memory' }));
  expect(heard.onFailure).toHaveBeenCalledWith('worker_error: no memory');
  // The client has forgotten which graph it sent, so the new worker gets the graph again before
  // the build.
  ask(graphOf(street('flop')));
  await vi.runAllTimersAsync();
  expect(sent()).toBe('graph build graph build');
  expect(heard.onAnswer).toHaveBeenCalledTimes(1);
});

test('only who rests asks, and who comes back is shown what belongs to the place', async () => {
  const shown: LedgerRead[] = [];
  const askFor = createLedgerReader(client, read => shown.push(read));
  const graph = graphOf(street('flop'));
  const at = (nodeIndex: number) => ({ graph, activeArtifactId: 'flop', nodeIndex });
  for (const nodeIndex of [0, 1, 2]) {
    const leave = askFor(at(nodeIndex));
    // Half of the 100 ms that the reader waits. Leaving clears the timer, so not even a worker is
    // started.
    await vi.advanceTimersByTimeAsync(50);
    leave();
  }
  expect(workers).toHaveLength(0);

  askFor(at(1));
  await vi.runAllTimersAsync();
  askFor(at(1)); // it is there already
  await vi.runAllTimersAsync();
  // Coming back added no build: the answer with tags was the last one, and the reader remembers
  // the question it belongs to.
  expect(sent()).toBe('graph build');
  expect(shown.map(({ state }) => [state.status, state.tags !== null])).toEqual([
    ['ready', false],
    ['ready', true],
  ]);

  askFor(at(0));
  // Just long enough for the question to be sent, so the failure reaches it.
  await vi.advanceTimersByTimeAsync(100);
  workers[0]!.dispatchEvent(new Event('error'));
  expect(shown.at(-1)!.state.status).toBe('failed');
  // A failure also clears what the reader remembers, so the place is asked about again, and a new
  // worker ends with the same full answer.
  askFor(at(1)); // what was known of it is shown no more
  await vi.runAllTimersAsync();
  expect(shown.at(-1)).toEqual(shown[1]);
});

test('a read knows the streets before and the cards that were asked for, never the street that was played next', () => {
  const played = graphOf(street('flop'), street('turn', 'flop'), street('river', 'turn')).artifacts;
  const readAt = (own: string, active: string, ...asked: GraphArtifact[]) =>
    Object.keys(readingGraph({ graph: graphOf(street(own), ...asked), playedArtifacts: played }, active).artifacts);
  const [other, after] = [street('other', 'flop'), street('after', 'other')];
  expect(readAt('flop', 'flop')).toEqual(['flop']);
  // The river stands in its own graph without a parent. The played streets supply the line that
  // leads to it.
  expect(readAt('river', 'river')).toEqual(['flop', 'turn', 'river']);
  // "after" hangs on "other", and both were asked for, so the whole way from the flop may be
  // known.
  expect(readAt('flop', 'flop', other, after)).toEqual(['flop', 'other', 'after']);
  expect(readAt('flop', 'other', other, after)).toEqual(['flop', 'other', 'after']);
  // The way from the flop to "late" leads over the played turn, which nobody asked for, so "late"
  // stays out with it.
  expect(readAt('flop', 'flop', street('late', 'turn'))).toEqual(['flop']);
});
