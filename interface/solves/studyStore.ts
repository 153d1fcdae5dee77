import { useStore } from 'zustand';
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import type { HandSolverState } from '../../bridge/service';
import type { SolveSide, SolveViewerNode } from '../../poker/solverNode';
import type { DecisionRef, GraphArtifact, SolveArtifact, SolveGraph } from '../../study/solves';
import { createLatest } from '../kit/latest';
import { type Replay, replayStore, useReplayStore } from '../replay';
import type { ComboFilter } from './comboFilter';
import type { EvidenceHighlight } from './evidence';
import type { ChartSpot, HandId } from './handSolver';
import { heroComboAtNode, heroComboOf } from './heroCombo';
import { readDecision } from './readDecision';
import { EMPTY_GRAPH } from './solveGraph';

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
  nodeIndex: number | null;
  /** What the player looks at: a node of the decision's own solve, or of another street or card. */
  shownNode: SolveViewerNode | null;
  /** Whose node it is. */
  shownArtifactId: string | null;
  /** Where whoever reads beside the ranges wants them to go. */
  wantedNode: { artifactId: string; nodeIndex: number } | null;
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
  shownNode: null,
  shownArtifactId: null,
  wantedNode: null,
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
  // Or it would go on asking for a street that is being solved, and that would keep both alive.
  replay.subscribe(
    ({ isClosed }) => isClosed,
    isClosed => isClosed && study.getState().reset(),
  );
  return study;
}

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
    setNode(nodeIndex: number) {
      const { artifact, heroSide, pinnedClaim, nodeIndex: before } = get();
      set({
        nodeIndex,
        combo: artifact && heroComboOf(artifact, nodeIndex, replay.getState().hand, heroSide),
        comboFilter: null,
        pinnedClaim: nodeIndex === before ? pinnedClaim : null,
      });
    },
    /** The filters name hands of one range, and go with it. Another node begins with the player's own hand. */
    setShownNode(shownNode: SolveViewerNode | null, shownArtifactId: string | null = null) {
      const { shownNode: before, heroSide, combo } = get();
      if (shownNode === before) return;
      const own = () => heroComboAtNode(shownNode, replay.getState().hand, heroSide);
      const isOther = before !== null && shownNode !== null;
      set({ shownNode, shownArtifactId, comboFilter: null, actionFilter: null, combo: isOther ? own() : combo });
    },
    setWantedNode: setter('wantedNode'),
    setCombo: setter('combo'),
    setPinnedClaim: setter('pinnedClaim'),
    setEvidenceHighlight: setter('evidenceHighlight'),
    setRangeScreenShown: setter('rangeScreenShown'),
    setVillainLens: setter('villainLens'),
    setActionFilter: setter('actionFilter'),
    setComboFilter: setter('comboFilter'),
    addContinuation(entry: GraphArtifact) {
      const { graph } = get();
      set({ graph: { ...graph, artifacts: { ...graph.artifacts, [entry.id]: entry } } });
    },
  };
}
