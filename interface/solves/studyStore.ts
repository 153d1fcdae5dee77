import { useStore } from 'zustand';
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import type { HandSolverState } from '../../bridge/service';
import type { SolveSide, SolveViewerNode } from '../../poker/solverNode';
import { type DecisionRef, type GraphArtifact, nodeAt, type SolveArtifact, type SolveGraph } from '../../study/solves';
import { createLatest } from '../kit/latest';
import { type Replay, replayStore, useReplayStore } from '../replay';
import type { ActionLead, TakenAction } from './actionLead';
import type { ComboFilter } from './comboFilter';
import type { EvidenceHighlight } from './evidence';
import type { ChartSpot, HandId } from './handSolver';
import { heroComboAtNode } from './heroCombo';
import { readDecision } from './readDecision';
import type { PendingRunout } from './runoutRequest';
import { EMPTY_GRAPH, solveOf } from './solveGraph';

export type StudyState = {
  /** The service's id of the hand, as the caller gave it. */
  handId: HandId | null;
  snapshotIndex: number;
  solverRef: DecisionRef | null;
  /** In the suits of the hand. */
  artifact: SolveArtifact | null;
  /** The decision's own solve, and the streets that the player has asked for. */
  graph: SolveGraph;
  status: 'idle' | 'loading' | 'ready' | 'failed' | 'unsupported' | 'preflop';
  /** Why it is not ready, for the player. */
  reason: string | null;
  /** Of the decision's own solve. */
  nodeIndex: number | null;
  /** Another street or card that the player looks at instead. Without a node it is the first. */
  visited: { artifactId: string; nodeIndex: number | null } | null;
  /** The end of a street, while the player chooses the card that comes next. */
  leaving: TakenAction | null;
  /** The next street that he waits for. Nothing else is shown meanwhile. */
  pendingRunout: PendingRunout | null;
  /** Whether the ranges still have to go where the replay is. */
  isFollowing: boolean;
  /** The hand whose strategy is shown. Null for the whole range. */
  combo: string | null;
  heroSide: SolveSide | null;
  evidenceHighlight: EvidenceHighlight | null;
  rangeScreenShown: boolean;
  pinnedClaim: { highlight?: EvidenceHighlight | null } | null;
  /** Action codes. */
  villainLens: string | null;
  actionFilter: string | null;
  comboFilter: ComboFilter | null;
  playerRanges: HandSolverState['player_ranges'] | null;
  /** The charts of a decision before the flop. Undefined while they are read. */
  spot: ChartSpot | null | undefined;
  /** The solves of the streets that were played, the flop first. */
  playedIds: string[];
  playedArtifacts: Record<string, GraphArtifact>;
  /** They come a moment after the decision is ready. */
  hasPlayedStreets: boolean;
  /** Where the first solved street begins. */
  rootRef: DecisionRef | null;
};

const NO_STUDY: StudyState = {
  handId: null,
  snapshotIndex: 0,
  solverRef: null,
  artifact: null,
  graph: EMPTY_GRAPH,
  status: 'idle',
  reason: null,
  nodeIndex: null,
  visited: null,
  leaving: null,
  pendingRunout: null,
  isFollowing: true,
  combo: null,
  heroSide: null,
  evidenceHighlight: null,
  rangeScreenShown: false,
  pinnedClaim: null,
  villainLens: null,
  actionFilter: null,
  comboFilter: null,
  playerRanges: null,
  spot: null,
  playedIds: [],
  playedArtifacts: {},
  hasPlayedStreets: false,
  rootRef: null,
};

/** The solve that the player looks at: the decision's own, or that of another street or card. */
export const shownSolve = (state: StudyState): GraphArtifact | undefined =>
  (state.visited && solveOf(state, state.visited.artifactId)) ?? solveOf(state, state.graph.rootArtifactId ?? '');

/** Which of its nodes. Null for the first. */
export const shownNodeIndex = (state: StudyState) =>
  state.visited && shownSolve(state)?.id === state.visited.artifactId ? state.visited.nodeIndex : state.nodeIndex;

/** The node itself. Null while there is none, as for a card whose street is being solved. */
export function shownNode(state: StudyState): SolveViewerNode | null {
  const viewer = shownSolve(state)?.job.result?.viewer;
  if (!viewer || state.pendingRunout) return null;
  return nodeAt(viewer, shownNodeIndex(state)) ?? viewer.nodes[0] ?? null;
}

export type Study = ReturnType<typeof createStudy>;

const studies = new WeakMap<Replay, Study>();

/** The study of one decision of the hand that a replay shows. It is made when it is first asked for, and goes with the replay. */
export function studyOf(replay: Replay): Study {
  const study = studies.get(replay) ?? createStudy(replay);
  studies.set(replay, study);
  return study;
}

/** The study of the page's own replay. */
export const studyStore = studyOf(replayStore);

/** The study of the replay around the component. Whatever shows a study shows this one, and tells it what the player chose. */
export const useStudyStore = () => studyOf(useReplayStore());

export const useStudy = <Part>(select: (state: ReturnType<Study['getState']>) => Part) =>
  useStore(useStudyStore(), select);

function createStudy(replay: Replay) {
  const study = createStore<StudyState & ReturnType<typeof createActions>>()(
    subscribeWithSelector((set, get) => ({ ...NO_STUDY, ...createActions(replay, set, get) })),
  );
  // Otherwise the study of a closed replay would go on asking for a street that is being solved, and keep both alive.
  replay.subscribe(
    ({ isClosed }) => isClosed,
    isClosed => isClosed && study.getState().reset(),
  );
  return study;
}

type Shown = { artifactId: string; nodeIndex?: number | null };

function createActions(replay: Replay, set: (change: Partial<StudyState>) => void, get: () => StudyState) {
  const latest = createLatest();
  let loading: string | null = null;
  const setter =
    <Key extends keyof StudyState>(key: Key) =>
    (value: StudyState[Key]) =>
      set({ [key]: value } as Partial<StudyState>);

  /** Does nothing for a decision that is there or on its way, unless `force` asks for it anew. */
  async function loadDecision(handId: HandId, snapshotIndex = 0, { force = false } = {}) {
    const state = get();
    const key = `${handId}:${snapshotIndex}`;
    const isReady = state.status === 'ready' && String(state.handId) === String(handId);
    if (!force && ((isReady && state.snapshotIndex === snapshotIndex) || loading === key)) return;
    loading = key;
    const isWanted = latest.begin();
    set({ ...NO_STUDY, handId, snapshotIndex, status: 'loading' });
    await readDecision({ replay, handId, snapshotIndex, force, isWanted, set });
    if (isWanted()) loading = null;
  }

  /** The filters name hands of one range, and go with it. Another node begins with the player's own hand. */
  function look(change: Partial<StudyState>) {
    const before = get();
    const [nodeBefore, node] = [shownNode(before), shownNode({ ...before, ...change })];
    if (node === nodeBefore) return set(change);
    const own = () => heroComboAtNode(node, replay.getState().hand, before.heroSide);
    set({ ...change, comboFilter: null, actionFilter: null, combo: node && nodeBefore ? own() : before.combo });
  }

  /** Without a node it is the one where the decision's own solve was left, or the first of another. */
  function show({ artifactId, nodeIndex = null }: Shown, change: Partial<StudyState>) {
    const { graph, nodeIndex: before, pinnedClaim } = get();
    if (artifactId !== graph.rootArtifactId) return look({ ...change, visited: { artifactId, nodeIndex } });
    const next = nodeIndex ?? before;
    look({ ...change, visited: null, nodeIndex: next, pinnedClaim: next === before ? pinnedClaim : null });
  }

  return {
    loadDecision,
    reset() {
      latest.drop();
      loading = null;
      set(NO_STUDY);
    },
    /** For who learns that the solve of a decision is finished. */
    retryIfPending(handId: HandId, snapshotIndex = 0) {
      const state = get();
      const isShown = String(state.handId) === String(handId) && state.snapshotIndex === snapshotIndex;
      if (isShown && state.status === 'loading') void loadDecision(handId, snapshotIndex, { force: true });
    },
    /** Where the player goes by himself, he stays: neither the replay nor a street that is being solved takes him away. */
    goTo(lead: ActionLead) {
      if (lead?.to === 'next card') return set({ leaving: lead.after, isFollowing: false });
      if (lead) show(lead, { leaving: null, pendingRunout: null, isFollowing: false });
    },
    /** The replay has come to another decision. */
    follow: () => set({ isFollowing: true }),
    /** Where that decision is in the solves. */
    showFollowed: (place: { artifactId: string; nodeIndex: number }) =>
      get().isFollowing && show(place, { leaving: null, isFollowing: false }),
    stayOnStreet: () => set({ leaving: null }),
    setPendingRunout: (pendingRunout: PendingRunout | null) => look({ pendingRunout }),
    setCombo: setter('combo'),
    setPinnedClaim: setter('pinnedClaim'),
    setEvidenceHighlight: setter('evidenceHighlight'),
    setRangeScreenShown: setter('rangeScreenShown'),
    setVillainLens: setter('villainLens'),
    setActionFilter: setter('actionFilter'),
    setComboFilter: setter('comboFilter'),
    /** A next street that was solved. It is shown if the player still waits for it. */
    addContinuation(entry: GraphArtifact, pending: PendingRunout) {
      const { graph, pendingRunout } = get();
      set({ graph: { ...graph, artifacts: { ...graph.artifacts, [entry.id]: entry } } });
      if (pendingRunout === pending) show({ artifactId: entry.id }, { pendingRunout: null });
    },
  };
}
