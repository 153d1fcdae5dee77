/*
 * Runs the study store, and the next streets that solveRunout and openRunout add to it, against a
 * stubbed fetch. A test registers answers by path, drives the store through its own actions, and
 * then reads the state or the list of paths that were asked. The helpers share `id`, `answers` and
 * `asked`, and they put the current id into paths and solve keys at the moment they are called. So
 * answers must be registered after beforeEach has raised the id, and before the load that needs
 * them. The last tests make replays of their own, whose studies are separate from the page's.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { SolvedSnapshot } from '../../bridge/service';
import { givePageBridge } from '../../testing/pageBridge';
import { smallSolve } from '../../testing/smallSolve';
import { createReplay, type ReplayHand } from '../replay';
import { outside } from '../service';
import type { RunoutRequest } from './runoutRequest';
import { openRunout, solveRunout } from './solveRunout';
import { shownNode, shownSolve, studyOf, studyStore } from './studyStore';

const study = () => studyStore.getState();

/** What the service answers, by path, and what it was asked. */
let answers: Record<string, () => Response | Promise<Response>> = {};
let asked: string[] = [];
// Hands and solves are remembered for as long as the page lives, so each test has its own.
let id = 0;
/**
 * Read anew at each call: with id 3, path('/solver') is "/v1/hands/3/solver", and after id has
 * been raised it names another hand.
 */
const path = (rest = '') => `/v1/hands/${id}${rest}`;

beforeEach(() => {
  id += 1;
  answers = {};
  asked = [];
  givePageBridge({ auth: { getToken: async () => ({ success: true, token: 'secret' }) } });
  outside.serviceUrl = 'http://service';
  // Only the pathname counts, so host and query are ignored. A path without an answer is still
  // recorded, and gets a 404.
  vi.stubGlobal('fetch', async (url: string | URL) => {
    const { pathname } = new URL(url);
    asked.push(pathname);
    return answers[pathname]?.() ?? Response.json({ message: 'Missing' }, { status: 404 });
  });
  // The page's study is one object for the whole module, so what a test left in it would reach the
  // next one.
  study().reset();
});
afterEach(() => {
  // The tests that switch to fake timers don't switch back themselves.
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * The id is part of the key, so ref('flop') fits the artifact that solve('flop') registers under
 * the same id. Fields in `more` win over the defaults.
 */
const ref = (key: string, more: object = {}) =>
  ({ solveKey: key + id, nodeIndex: 1, suitMap: {}, heroSeat: 'ip', ...more }) as SolvedSnapshot['solver_ref'];
/**
 * The place in the list becomes the snapshot_index, which is the number that load takes. What a
 * test gives overrides the defaults, so an empty object would be a ready flop decision.
 */
const snapshots = (...list: Partial<SolvedSnapshot>[]) => {
  const whole = list.map((snapshot, snapshot_index) => ({
    snapshot_index,
    street: 'flop',
    status: 'ready',
    ...snapshot,
  }));
  answers[path('/solver')] = () => Response.json({ version: 'v3', snapshots: whole, player_ranges: {} });
};
/**
 * The solve is built inside the answer, so each download gets a fresh object and a Response whose
 * body has not been read.
 */
const solve = (key: string) => {
  answers[`/v1/artifacts/${key}${id}`] = () => Response.json(smallSolve());
};
const decision = (nodeIndex: number) => ({ to: 'decision', artifactId: `flop${id}`, nodeIndex }) as const;
/**
 * Resolves when loadDecision does, which need not mean that the decision is ready: a running solve
 * leaves it at 'loading'.
 */
const load = async (snapshotIndex = 0) => {
  await study().loadDecision(id, snapshotIndex);
  const { status, reason } = study();
  return [status, reason];
};

test('each decision says how its solve stands', async () => {
  snapshots(
    { street: 'preflop', status: 'unsupported' },
    { status: 'unsupported', reason: 'Three players saw the flop.' },
    { status: 'failed', error: 'Out of memory' },
    { status: 'running' },
    { status: 'ready', solver_ref: ref('gone') },
  );
  answers[`/v1/solves/gone${id}`] = () => Response.json({ status: 'FAILED' });
  answers[path('/spot')] = () => Response.json({ spot: { line: 'BTN opens, BB calls' } });
  expect(await load(0)).toEqual(['preflop', 'Preflop is read from the chart, not from this solve.']);
  expect(study().spot).toMatchObject({ line: 'BTN opens, BB calls' });
  expect(await load(1)).toEqual(['unsupported', 'Three players saw the flop.']);
  expect(await load(2)).toEqual(['failed', 'Out of memory']);
  expect(await load(3)).toEqual(['loading', null]);
  // The hand's list calls this one ready, but no artifact is registered for it, so the stub
  // answers 404.
  expect(await load(4)).toEqual(['failed', 'Request failed with 404']);
  // The list holds five snapshots, 0 to 4, so index 5 has no entry.
  expect(await load(5)).toEqual([
    'unsupported',
    'This decision has no solve. The rest of the hand may still be solved.',
  ]);
  // Nothing is registered for the new id. The 404 for the hand's own list reads as 'unsupported',
  // unlike the 404 of a solve above, which is 'failed'.
  id += 1;
  expect(await load()).toEqual(['unsupported', 'No solution for this hand.']);
});

test('the streets of a hand are linked, and each solve is downloaded once', async () => {
  const parent = { solveKey: `flop${id}`, nodeIndex: 2 };
  snapshots({ solver_ref: ref('flop') }, { street: 'turn', solver_ref: ref('turn', { parent }) });
  solve('flop');
  answers[`/v1/artifacts/turn${id}`] = () => {
    const turn = smallSolve();
    Object.assign(turn.viewer, { street: 'turn', board: ['Th', '7d', '2h', 'As'] });
    return Response.json(turn);
  };
  expect(await load(1)).toEqual(['ready', null]);
  // The decision is ready before the played streets are linked, so this has to be waited for. The
  // turn's board is Th 7d 2h and then As, and As is the runout that the link names.
  await vi.waitFor(() => expect(study().playedIds).toEqual([`flop${id}`, `turn${id}`]));
  expect(study().playedArtifacts[`turn${id}`]!.parent).toMatchObject({ action: 'C', runout: 'As' });
  await load(0);
  expect(asked.filter(path => path.includes('artifacts')).sort()).toEqual([
    `/v1/artifacts/flop${id}`,
    `/v1/artifacts/turn${id}`,
  ]);
  expect(asked.filter(path => path.endsWith('/solver'))).toHaveLength(1);
});

test('a decision that was left while it loaded can be opened again, and late answers change nothing', async () => {
  snapshots({ solver_ref: ref('flop') }, { status: 'unsupported', reason: 'Outside' });
  solve('flop');
  // Both calls have the same key, so the second returns at once. The reset clears that key too;
  // otherwise the load further down would be taken for one still on its way and do nothing.
  const left = study().loadDecision(id, 0);
  const again = study().loadDecision(id, 0); // merged with the first
  study().reset();
  await Promise.all([left, again]);
  expect(study().status).toBe('idle');
  expect(await load(0)).toEqual(['ready', null]);

  // The indexes run 1, 0, 1, 0 and end with 0. Neighbours differ, so none is merged with the one
  // before, and the last request must win whatever order the answers come in.
  const loads = Array.from({ length: 10 }, (_, i) => study().loadDecision(id, (i + 1) % 2));
  await Promise.all(loads);
  expect([study().snapshotIndex, study().status]).toEqual([0, 'ready']);
});

test('a silent service is asked three times before the player reads that it failed', async () => {
  vi.useFakeTimers();
  const silent = () => Promise.reject(new DOMException('The operation timed out.', 'TimeoutError'));
  answers[path('/solver')] = silent;
  // Not awaited here, since the fake clock moves only when the test advances it. The third request
  // falls between 4400 and 4600 ms.
  const loading = load();
  await vi.advanceTimersByTimeAsync(4400);
  expect(asked).toHaveLength(2);
  await vi.advanceTimersByTimeAsync(200);
  expect(await loading).toEqual(['failed', 'The operation timed out.']);
  expect(asked).toHaveLength(3);
});

test('another node begins with the hero, without the filters and the claim of the one before', async () => {
  snapshots({ solver_ref: ref('flop') });
  solve('flop');
  await load();
  study().setPinnedClaim({});
  study().setComboFilter({ pass: new Set(), include: true });
  study().setActionFilter('X');
  study().setCombo('AcAd');
  // An undefined second entry means that there is no combo filter at all.
  const chosen = () => {
    const { pinnedClaim, comboFilter, actionFilter, combo } = study();
    return [pinnedClaim, comboFilter?.include, actionFilter, combo];
  };
  // The solver_ref opened node 1, so this changes no node and everything chosen stays. Node 2
  // clears the claim and both filters, and AcAd gives way to what heroComboAtNode finds, here
  // null.
  study().goTo(decision(1)); // the same
  expect(chosen()).toEqual([{}, true, 'X', 'AcAd']);
  study().goTo(decision(2));
  expect(chosen()).toEqual([null, undefined, null, null]);
});

test('the replay takes nobody away from where he has gone by himself', async () => {
  snapshots({ solver_ref: ref('flop') });
  solve('flop');
  await load();
  // A load leaves isFollowing on, so this moves to node 0 and turns it off. follow() turns it on
  // again, goTo(4) off, and the last showFollowed is therefore ignored.
  study().showFollowed({ artifactId: `flop${id}`, nodeIndex: 0 });
  expect(shownNode(study())?.node_index).toBe(0);
  study().follow();
  study().goTo(decision(4));
  study().showFollowed({ artifactId: `flop${id}`, nodeIndex: 1 });
  expect(shownNode(study())?.node_index).toBe(4);
});

/**
 * A function, because the id differs from test to test.
 */
const runoutOnAce = () =>
  ({
    sourceArtifactId: `flop${id}`,
    sourceNodeIndex: 2,
    sourceAction: 'C',
    card: 'As',
    label: 'Call · As',
  }) as RunoutRequest;

test('a next street is dropped when another hand is studied by then', async () => {
  snapshots({ solver_ref: ref('flop') });
  solve('flop');
  solve('next');
  answers['/v1/solves/continuation'] = () => Response.json({ solve_key: `next${id}`, status: 'ready' });
  await load();
  const request = runoutOnAce();
  expect((await solveRunout(studyStore, request))?.parent).toMatchObject({ action: 'C', runout: 'As' });
  await expect(solveRunout(studyStore, { ...request, sourceAction: 'X' })).rejects.toThrow(
    'This action is not in the solve',
  );

  // Started but not awaited, so the reset comes while it is under way. It then resolves to null
  // and does not reject.
  const late = solveRunout(studyStore, request);
  study().reset();
  expect(await late).toBeNull();
});

test('a next street opens for who waits for it, and for nobody who has gone elsewhere', async () => {
  snapshots({ solver_ref: ref('flop') });
  solve('flop');
  solve('ace');
  solve('king');
  // Each continuation request puts its own resolve here, so the test decides when the street is
  // solved.
  let answer = (_: Response) => {};
  answers['/v1/solves/continuation'] = () => new Promise(resolve => (answer = resolve));
  await load();
  const request = { ...runoutOnAce(), root: { board: ['Th', '7d', '2h', 'As'] } } as RunoutRequest;
  const shown = () => [shownSolve(study())?.id, shownNode(study())?.node_index];
  const finish = async (opening: Promise<void>, key: string) => {
    // Until the request has gone out, `answer` is still the empty function or that of an earlier
    // request.
    await vi.waitFor(() => expect(asked.at(-1)).toBe('/v1/solves/continuation'));
    answer(Response.json({ solve_key: key + id, status: 'ready' }));
    await opening;
  };

  const left = openRunout(studyStore, request);
  // The flop stays the shown solve, but while a runout is pending shownNode gives null, hence
  // undefined.
  expect(shown()).toEqual([`flop${id}`, undefined]);
  // Going elsewhere clears the pending runout. The solved street is still added to the graph,
  // which is why opening it again below asks the service nothing.
  study().goTo(decision(4));
  await finish(left, 'ace');
  expect(shown()).toEqual([`flop${id}`, 4]);

  asked = [];
  await openRunout(studyStore, request); // solved by now
  expect([shown(), asked]).toEqual([[`ace${id}`, 0], []]);
  await finish(openRunout(studyStore, { ...request, card: 'Ks' }), 'king');
  expect(shown()).toEqual([`king${id}`, 0]);
});

/** A replay with the hero's cards, and the study that it has. */
function openHand(card1: string, card2: string) {
  const replay = createReplay();
  replay.setState({ hand: { preflopSummary: { cards: { card1, card2 } } } as ReplayHand });
  return { replay, study: studyOf(replay) };
}

test('two replays whose hands share a solve in other suits each keep their own cards, node and filter', async () => {
  const twin = `${id}twin`;
  // Hearts and spades change places. Both hands name the same solve key, so the one board card Th
  // has to read Ts in the twin.
  const exchanged = { h: 's', s: 'h', c: 'c', d: 'd' };
  snapshots({ solver_ref: ref('flop') });
  answers[`/v1/hands/${twin}/solver`] = () =>
    Response.json({
      version: 'v3',
      snapshots: [{ snapshot_index: 0, status: 'ready', solver_ref: ref('flop', { suitMap: exchanged }) }],
    });
  solve('flop');
  const [below, above] = [openHand('Jh', '9h').study, openHand('Js', '9s').study];
  await Promise.all([below.getState().loadDecision(id), above.getState().loadDecision(twin)]);
  // For the last entry undefined means no filter, while 0 is a filter that lets no hand pass.
  const seen = ({ getState }: typeof below) => {
    const { handId, combo, nodeIndex, artifact, comboFilter } = getState();
    return [handId, combo, nodeIndex, artifact?.viewer.board[0], comboFilter?.pass.size];
  };
  expect([below, above].map(seen)).toEqual([
    [id, 'Jh9h', 1, 'Th', undefined],
    [twin, '9sJs', 1, 'Ts', undefined],
  ]);

  below.getState().setComboFilter({ pass: new Set(['Jh9h']), include: true });
  above.getState().goTo(decision(0)); // the opponent's
  expect([below, above].map(seen)).toEqual([
    [id, 'Jh9h', 1, 'Th', 1],
    [twin, null, 0, 'Ts', undefined],
  ]);
  above.getState().goTo(decision(1));
  above.getState().setComboFilter({ pass: new Set(), include: true });
  // Without force a ready decision is left alone. Forced, it starts from the empty state and loses
  // its filter, while the other study keeps its own.
  await below.getState().loadDecision(id, 0, { force: true });
  expect([below, above].map(seen)).toEqual([
    [id, 'Jh9h', 1, 'Th', undefined],
    [twin, '9sJs', 1, 'Ts', 0],
  ]);
  expect(study().status).toBe('idle'); // the page's own
});

test('nobody waits for a street once the replay is closed, and the hand can be opened in it again', async () => {
  snapshots({ solver_ref: ref('flop') });
  solve('flop');
  // Both the request and the later status say 'running', so the street never finishes by itself.
  const running = () => Response.json({ solve_key: `next${id}`, status: 'running' });
  answers['/v1/solves/continuation'] = running;
  answers[`/v1/solves/next${id}`] = running;
  const { replay, study } = openHand('Jh', '9h');
  await study.getState().loadDecision(id);
  vi.useFakeTimers();
  const street = solveRunout(study, runoutOnAce());
  await vi.advanceTimersByTimeAsync(3000);
  // Closing resets the study, which ends the wait: no further request, no timer left, and null for
  // the caller.
  replay.setState({ isClosed: true });
  const before = asked.length;
  await vi.advanceTimersByTimeAsync(3000);
  expect([await street, asked.length, vi.getTimerCount()]).toEqual([null, before, 0]);
  await study.getState().loadDecision(id);
  expect(study.getState().status).toBe('ready');
});
