import { useStore } from 'zustand';
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import type { HandSolverState } from '../../bridge/service';
import type { NodeEquity } from '../../poker/nodeEquity';
import type { SolveSide, SolveViewerNode } from '../../poker/solverNode';
import { createLatest } from '../kit/latest';
import { replayStore } from '../replay';
import type { ComboFilter } from './comboFilter';
import type { EvidenceHighlight } from './evidence';
import type { ChartSpot, HandId } from './handSolver';
import { heroComboOf } from './heroCombo';
import { readDecision } from './readDecision';
import { EMPTY_GRAPH } from './solveGraph';
import type { DecisionRef, GraphArtifact, SolveArtifact, SolveGraph } from './solves';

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
  combo: string | null;
  heroSide: SolveSide | null;
  evidenceHighlight: EvidenceHighlight | null;
  rangeScreenShown: boolean;
  pinnedClaim: { highlight?: EvidenceHighlight | null } | null;
  /** Action codes. */
  villainLens: string | null;
  actionFilter: string | null;
  comboFilter: ComboFilter | null;
  nodeRead: { nodeIndex: number; read: NodeEquity } | null;
  playerRanges: HandSolverState['player_ranges'] | null;
  /** The charts of a decision before the flop. Undefined while they are read. */
  spot: ChartSpot | null | undefined;
  /** The solves of the streets that were played, the flop first. */
  playedIds: string[];
  playedArtifacts: Record<string, GraphArtifact>;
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
  combo: null,
  heroSide: null,
  evidenceHighlight: null,
  rangeScreenShown: false,
  pinnedClaim: null,
  villainLens: null,
  actionFilter: null,
  comboFilter: null,
  nodeRead: null,
  playerRanges: null,
  spot: null,
  playedIds: [],
  playedArtifacts: {},
  rootRef: null,
};

/** The study of one decision of the hand in view. Every screen of the study shows it and tells it what the player chose. */
export const studyStore = createStore<StudyState & ReturnType<typeof createActions>>()(
  subscribeWithSelector((set, get) => ({ ...NO_STUDY, ...createActions(set, get) })),
);

export const useStudy = <Part>(select: (state: ReturnType<typeof studyStore.getState>) => Part) =>
  useStore(studyStore, select);

function createActions(set: (change: Partial<StudyState>) => void, get: () => StudyState) {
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
    await readDecision({ handId, snapshotIndex, force, isWanted, set });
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
        combo: artifact && heroComboOf(artifact, nodeIndex, replayStore.getState().hand, heroSide),
        comboFilter: null,
        pinnedClaim: nodeIndex === before ? pinnedClaim : null,
      });
    },
    /** A filter names hands of one range, and goes with it. */
    setShownNode(shownNode: SolveViewerNode | null) {
      if (shownNode !== get().shownNode) set({ shownNode, comboFilter: null });
    },
    setCombo: setter('combo'),
    setPinnedClaim: setter('pinnedClaim'),
    setEvidenceHighlight: setter('evidenceHighlight'),
    setRangeScreenShown: setter('rangeScreenShown'),
    setVillainLens: setter('villainLens'),
    setActionFilter: setter('actionFilter'),
    setComboFilter: setter('comboFilter'),
    setNodeRead(read: NodeEquity, nodeIndex: number) {
      const known = get().nodeRead;
      if (known?.read !== read || known.nodeIndex !== nodeIndex) set({ nodeRead: { nodeIndex, read } });
    },
    addContinuation(entry: GraphArtifact) {
      const { graph } = get();
      set({ graph: { ...graph, artifacts: { ...graph.artifacts, [entry.id]: entry } } });
    },
  };
}
