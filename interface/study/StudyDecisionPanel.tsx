import { useEffect, useMemo, useState } from 'react';
import { actionKey } from '../../poker/actionCodes';
import type { SolveViewerNode } from '../../poker/solverNode';
import { handClassOfCombo } from '../../poker/startingHands';
import { isRareLine } from '../../study/rareLine';
import { type GraphArtifact, nodeAt, type SolveJob, type SolveSpot, type StudySelection } from '../../study/solves';
import { cardsOf, useReplay } from '../replay';
import { useStudyRead } from '../solveReads';
import type { HandId } from '../solves/handSolver';
import { heroComboAtNode } from '../solves/heroCombo';
import { usePlayedLines } from '../solves/playedPaths';
import type { RunoutRequest } from '../solves/runoutRequest';
import { artifactChain, jobOf, withParents } from '../solves/solveGraph';
import { type StudyState, useStudy, useStudyStore } from '../solves/studyStore';
import { NextCardChooser } from './nextCard/NextCardChooser';
import type { StudyMode } from './StudyHeader';
import { StudyView } from './StudyView';
import { StudyWithoutSolve } from './StudyWithoutSolve';
import { defaultStudySelection, FIRST_SELECTION, type OwnHandAt } from './selection';
import { HandTimeline } from './timeline/HandTimeline';
import { useFollowedDecision } from './useFollowedDecision';
import { useRunoutSolves } from './useRunoutSolves';

type StudyDecisionPanelProps = {
  /** Under which the service knows the hand: see `studyHandKey`. */
  handId: HandId | null;
  decisionIndex?: number;
};

/** What the solver says about a decision of the hand in view, and whatever the player wants to know beyond it. */
export function StudyDecisionPanel({ handId, decisionIndex = 0 }: StudyDecisionPanelProps) {
  const store = useStudyStore();
  const study = useStudy(state => state);
  const { graph, playedArtifacts, playedIds, status, nodeIndex, setNode, setCombo } = study;
  useEffect(() => {
    const { handId: shownId, snapshotIndex, loadDecision } = store.getState();
    const isThere = String(shownId) === String(handId) && snapshotIndex === decisionIndex;
    if (handId !== null && !isThere) void loadDecision(handId, decisionIndex);
  }, [store, handId, decisionIndex]);

  // What is shown belongs to a decision, and goes with it.
  const decisionKey = `${handId}:${decisionIndex}`;
  const [ownView, setView] = useState<ShownView>(NO_VIEW);
  const view = ownView.decisionKey === decisionKey ? ownView : NO_VIEW;
  const [mode, setMode] = useState<StudyMode>('strategy');

  const rootId = graph.rootArtifactId;
  const artifacts = useMemo(() => ({ ...playedArtifacts, ...graph.artifacts }), [playedArtifacts, graph]);
  const other = view.artifactId === null || view.artifactId === rootId ? undefined : artifacts[view.artifactId];
  const shown = other ?? (rootId === null ? undefined : artifacts[rootId]);
  const hand = useReplay(replay => replay.hand);
  const ownCards = cardsOf(hand?.preflopSummary?.cards);
  const ownClass = ownCards.length === 2 ? handClassOfCombo(ownCards.join('')) : null;
  const [ownSelection, setSelection] = useSelection(shown, other ? view.nodeIndex : nodeIndex, node =>
    ownClass && node.actor === study.heroSide
      ? { handClass: ownClass, combo: heroComboAtNode(node, hand, study.heroSide) }
      : null,
  );

  // Whoever reads beside the grid chooses there, too.
  const selection = withCombo(ownSelection, study.combo);

  const showArtifact = (artifactId: string, nodeIndex: number | null = null) =>
    setView({ decisionKey, artifactId, nodeIndex, boundary: null });
  const selectNode = (artifactId: string, index: number) => {
    showArtifact(artifactId, index);
    if (artifactId === rootId && index !== nodeIndex) setNode(index);
  };
  const runouts = useRunoutSolves(decisionKey, showArtifact);

  const playedLines = usePlayedLines();
  const stopFollowing = useFollowedDecision(handId, selectNode);
  const { nodeIndex: shownIndex } = selection;
  const viewer = shown?.job.result?.viewer;
  const shownNode = (viewer && nodeAt(viewer, selection.nodeIndex)) ?? null;
  const isReadWanted = mode === 'equity' && shownNode !== null && !isRareLine(shownNode);
  const read = useStudyRead(isReadWanted && shown ? { artifactId: shown.id, nodeIndex: shownIndex } : null);
  // The next decision begins without one, and another card has none until it is solved.
  useEffect(() => study.setShownNode(runouts.pending ? null : shownNode, shown?.id));
  useEffect(() => {
    if (!study.wantedNode) return;
    const { artifactId, nodeIndex } = study.wantedNode;
    study.setWantedNode(null);
    stopFollowing();
    runouts.drop();
    selectNode(artifactId, nodeIndex);
  });

  /** The decision's own solve knows its parent only as one of the played streets. */
  const parentOf = ({ id, parent }: GraphArtifact) => parent ?? playedArtifacts[id]?.parent ?? null;
  const isAfter = (artifact: GraphArtifact | undefined, from: Exit) => {
    const parent = artifact && parentOf(artifact);
    return (
      parent?.artifactId === from.artifactId &&
      parent.nodeIndex === from.nodeIndex &&
      actionKey(parent.action) === actionKey(from.action)
    );
  };
  const playedAfter = (from: Exit) => Object.values(playedArtifacts).find(artifact => isAfter(artifact, from));

  /** Leads to the street that was played, and from there to the choice of another card. */
  const leaveStreet = (artifactId: string, node: SolveViewerNode, action: string) => {
    stopFollowing();
    const from = { artifactId, nodeIndex: node.node_index, action };
    const played = isAfter(shown, from) ? undefined : playedAfter(from);
    if (played) showArtifact(played.id);
    else setView({ ...view, decisionKey, boundary: { artifactId, node, action } });
  };
  /** The card that the hand was dealt leads to the street that was played. */
  const solveRunout = (request: RunoutRequest) => {
    const { sourceArtifactId: artifactId, sourceNodeIndex: nodeIndex, sourceAction: action, card } = request;
    const played = playedAfter({ artifactId, nodeIndex, action });
    if (played?.parent?.runout !== card) return void runouts.run(request);
    runouts.drop();
    showArtifact(played.id);
  };

  if (status === 'preflop' || status === 'unsupported') return <StudyWithoutSolve study={study} />;

  const isPlayed = !other || playedIds.includes(other.id);
  const lastPlayed = playedIds.at(-1);
  const trail =
    isPlayed && lastPlayed && playedArtifacts[lastPlayed]
      ? artifactChain({ ...artifacts, ...playedArtifacts }, lastPlayed)
      : artifactChain(withParents(artifacts, playedArtifacts), shown?.id ?? null);
  const { boundary } = view;
  const source = boundary && artifacts[boundary.artifactId];
  return (
    <>
      <StudyView
        job={shown?.job ?? jobOfStudy(study)}
        root={shown?.root ?? EMPTY_SOLVE_SPOT}
        selection={selection}
        onSelectionChange={next => {
          setSelection(next);
          if (!other && next.nodeIndex !== nodeIndex) setNode(next.nodeIndex);
          setCombo(next.combo);
        }}
        mode={mode}
        onModeChange={setMode}
        graphTrail={trail}
        activeArtifactId={shown?.id ?? null}
        pendingTransition={runouts.pending}
        evidenceHighlight={study.evidenceHighlight ?? study.pinnedClaim?.highlight ?? null}
        comboFilter={study.comboFilter}
        villainLens={study.villainLens}
        actionFilter={study.actionFilter}
        read={read}
        playedLines={playedLines}
        heroActor={study.heroSide}
        ownClass={ownClass}
        timeline={<HandTimeline />}
        onRetry={() => handId !== null && void study.loadDecision(handId, decisionIndex, { force: true })}
        onArtifactSelect={artifactId => {
          stopFollowing();
          runouts.drop();
          showArtifact(artifactId);
        }}
        onArtifactNodeSelect={(artifactId, index) => {
          stopFollowing();
          runouts.drop();
          selectNode(artifactId, index);
        }}
        onBoundaryAction={leaveStreet}
        onPendingRetry={() => runouts.pending && solveRunout(runouts.pending)}
      />
      {boundary && source?.job.result && (
        <NextCardChooser
          source={{
            root: source.root,
            viewer: source.job.result.viewer,
            node: boundary.node,
            job: source.job,
            selection,
            artifactId: source.id,
          }}
          action={boundary.action}
          solved={runouts.solved}
          onClose={() => setView(before => ({ ...before, boundary: null }))}
          onOpenTurn={({ artifactId }) => {
            runouts.drop();
            showArtifact(artifactId);
          }}
          onSingleRunout={solveRunout}
        />
      )}
    </>
  );
}

type ShownView = {
  decisionKey: string | null;
  /** Another solve than the decision's own, and the node of it. */
  artifactId: string | null;
  nodeIndex: number | null;
  /** Whose next card is being chosen. */
  boundary: { artifactId: string; node: SolveViewerNode; action: string } | null;
};
const NO_VIEW: ShownView = { decisionKey: null, artifactId: null, nodeIndex: null, boundary: null };

/** Where a street was left. */
type Exit = { artifactId: string; nodeIndex: number; action: string };

const EMPTY_SOLVE_SPOT: SolveSpot = {
  board: [],
  pot: 0,
  stack_oop: 0,
  stack_ip: 0,
  oop_range: '',
  ip_range: '',
  positions: { oop: 'OOP', ip: 'IP' },
  next_to_act: 'oop',
  preset: '',
  line: '',
};

const JOB_STATES = {
  idle: 'queued',
  loading: 'running',
  ready: 'succeeded',
  failed: 'failed',
  unsupported: 'failed',
  preflop: 'failed',
} satisfies Record<StudyState['status'], SolveJob['state']>;

/** What is known of a solve that can't be shown. */
function jobOfStudy({ status, handId, solverRef, reason }: StudyState): SolveJob | null {
  if (status === 'idle') return null;
  const isFailed = JOB_STATES[status] === 'failed';
  return jobOf({
    job_id: solverRef?.solveKey ?? String(handId),
    solve_key: solverRef?.solveKey ?? 'pending',
    state: JOB_STATES[status],
    progress: status === 'ready' ? 100 : 0,
    error: isFailed ? reason : null,
  });
}

/** A hand that was chosen elsewhere. Without one nothing stands out, unless a class was chosen that has no hand of its own. */
function withCombo(selection: StudySelection, combo: string | null): StudySelection {
  if (selection.combo === combo) return selection;
  return { ...selection, combo, handClass: combo ? handClassOfCombo(combo) : '' };
}

/** What is chosen at a node: first of all the player's own hand. Another node, or another solve, begins anew. */
function useSelection(shown: GraphArtifact | undefined, nodeIndex: number | null, ownHandAt: OwnHandAt) {
  const result = shown?.job.result ?? null;
  const fresh = () => ({
    result,
    nodeIndex,
    selection: result ? defaultStudySelection(result, nodeIndex, ownHandAt) : FIRST_SELECTION,
  });
  const [state, setState] = useState(fresh);
  const isOld = state.result !== result || state.nodeIndex !== nodeIndex;
  const current = isOld ? fresh() : state;
  if (isOld) setState(current);
  return [current.selection, (selection: StudySelection) => setState({ ...current, selection })] as const;
}
