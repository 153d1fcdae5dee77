/*
 * Ties the study store and the replay to `StudyView`. A change of hand or decision loads that
 * decision into the store; from there come the shown solve, its node and the selection, which go
 * down together with the callbacks that change them. Statuses without a solve to show get
 * `StudyWithoutSolve` instead. While a street is being left, `NextCardChooser` is added, and the
 * card chosen there goes to `openRunout`.
 */
import { useEffect, useState } from 'react';
import { handClassOfCombo } from '../../poker/startingHands';
import { isRareLine } from '../../study/rareLine';
import { type GraphArtifact, nodeAt, type SolveJob, type SolveSpot, type StudySelection } from '../../study/solves';
import { cardsOf, useReplay } from '../replay';
import { useStudyRead } from '../solveReads';
import { askedAfter } from '../solves/actionLead';
import type { HandId } from '../solves/handSolver';
import { heroComboAtNode } from '../solves/heroCombo';
import { usePlayedLines } from '../solves/playedPaths';
import { jobOf, solveOf, streetTrail } from '../solves/solveGraph';
import { openRunout } from '../solves/solveRunout';
import { type StudyState, shownNode, shownNodeIndex, shownSolve, useStudy, useStudyStore } from '../solves/studyStore';
import { unknownNodeReason } from '../solves/unknownNode';
import { NextCardChooser } from './nextCard/NextCardChooser';
import type { StudyMode } from './StudyHeader';
import { StudyView } from './StudyView';
import { StudyWithoutSolve } from './StudyWithoutSolve';
import { defaultStudySelection, FIRST_SELECTION, type OwnHandAt } from './selection';
import { HandTimeline } from './timeline/HandTimeline';
import { useFollowedDecision } from './useFollowedDecision';

type StudyDecisionPanelProps = {
  /** Under which the service knows the hand: see `studyHandKey`. */
  handId: HandId | null;
  decisionIndex?: number;
};

/** What the solver says about a decision of the hand in view, and whatever the player wants to know beyond it. */
export function StudyDecisionPanel({ handId, decisionIndex = 0 }: StudyDecisionPanelProps) {
  const store = useStudyStore();
  const study = useStudy(state => state);
  const { status, leaving, pendingRunout, goTo, setCombo } = study;
  // The store is read with `getState` and not from the render, so this runs when the hand or the
  // decision changes and not after each step within the solve. Ids are compared as text, so a
  // number and the same number as a string are one hand. Without a hand, nothing is loaded.
  useEffect(() => {
    const { handId: shownId, snapshotIndex, loadDecision } = store.getState();
    const isThere = String(shownId) === String(handId) && snapshotIndex === decisionIndex;
    if (handId !== null && !isThere) void loadDecision(handId, decisionIndex);
  }, [store, handId, decisionIndex]);
  useFollowedDecision(handId);
  // Nobody is taken to another card after he has left the ranges.
  useEffect(() => () => store.getState().setPendingRunout(null), [store]);

  const [mode, setMode] = useState<StudyMode>('strategy');
  const shown = shownSolve(study);
  const hand = useReplay(replay => replay.hand);
  const ownCards = cardsOf(hand?.preflopSummary?.cards);
  // Without exactly two known cards there is no class, and no hand is marked as the player's own.
  const ownClass = ownCards.length === 2 ? handClassOfCombo(ownCards.join('')) : null;
  // The callback offers the player's own hand only at nodes where he acts. Its null leaves the
  // choice to `defaultStudySelection`.
  const [ownSelection, setSelection] = useSelection(shown, shownNodeIndex(study), node =>
    ownClass && node.actor === study.heroSide
      ? { handClass: ownClass, combo: heroComboAtNode(node, hand, study.heroSide) }
      : null,
  );
  // Whoever reads beside the grid chooses there, too.
  const selection = withCombo(ownSelection, study.combo);

  const playedLines = usePlayedLines();
  const node = shownNode(study);
  // The `!` relies on `shownNode` giving a node only while a solve is shown, so the null check has
  // to come first.
  const isOwnUnknown =
    node !== null &&
    node.actor === study.heroSide &&
    unknownNodeReason(hand?.analysis, { artifactId: shown!.id, node, isOwnHand: true }) !== null;
  // The read is asked for only while the equity view is open, and not on a rare line; otherwise
  // null goes to the hook in place of a request.
  const isReadWanted = mode === 'equity' && node !== null && !isRareLine(node);
  const read = useStudyRead(isReadWanted && shown ? { artifactId: shown.id, nodeIndex: node.node_index } : null);

  // This return has to stay below the hooks: React needs the same hooks in each render, and the
  // status changes while the panel is mounted.
  if (status === 'preflop' || status === 'unsupported') return <StudyWithoutSolve study={study} />;

  // The chooser works on the solve that is being left, looked up by its own id and not taken from
  // what is shown. If its viewer or node can't be found, no chooser appears.
  const source = leaving && solveOf(study, leaving.artifactId);
  const viewer = source?.job.result?.viewer;
  const exit = viewer && nodeAt(viewer, leaving?.nodeIndex);
  return (
    <>
      <StudyView
        job={shown?.job ?? jobOfStudy(study)}
        root={shown?.root ?? EMPTY_SOLVE_SPOT}
        selection={selection}
        onSelectionChange={next => {
          // Both have to be set. The class lives in the local selection and the combo in the
          // store, and `withCombo` lets the store win: set locally alone, a new combo would be
          // overwritten in the next render.
          setSelection(next);
          setCombo(next.combo);
        }}
        mode={mode}
        onModeChange={setMode}
        solves={study}
        graphTrail={streetTrail(study, study.playedIds, shown?.id ?? null)}
        activeArtifactId={shown?.id ?? null}
        pendingTransition={pendingRunout}
        evidenceHighlight={study.evidenceHighlight ?? study.pinnedClaim?.highlight ?? null}
        comboFilter={study.comboFilter}
        villainLens={study.villainLens}
        actionFilter={study.actionFilter}
        read={read}
        playedLines={playedLines}
        heroActor={study.heroSide}
        ownClass={ownClass}
        isOwnUnknown={isOwnUnknown}
        timeline={<HandTimeline />}
        onRetry={() => handId !== null && void study.loadDecision(handId, decisionIndex, { force: true })}
        onGo={goTo}
        onPendingRetry={() => pendingRunout && void openRunout(store, pendingRunout)}
      />
      {leaving && exit && (
        <NextCardChooser
          source={{ root: source.root, viewer, node: exit, job: source.job, selection, artifactId: source.id }}
          action={leaving.action}
          isSolved={card => askedAfter(leaving, card, study) !== undefined}
          onClose={study.stayOnStreet}
          onChoose={request => void openRunout(store, request)}
        />
      )}
    </>
  );
}

/**
 * Fills the required `root` while no solve is shown. Built once, it stays the same object across
 * renders.
 */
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

/**
 * `satisfies` makes the compiler demand an entry for each status, so a new one can't be forgotten
 * here. The panel returns early for the last two, before it asks for a job.
 */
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
  // Null leads to the words for a hand that has not been studied. Other statuses become a job that
  // `SolveStateView` can word: 'loading' is shown as running, and 'failed' carries the store's
  // reason as its error.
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
  // With equal combos the selection is returned untouched, which keeps a class that was chosen
  // with a null combo. A differing combo brings its own class along, as 'AsAh' brings 'AA', and a
  // differing null clears the class.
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
  // The state remembers which result and node it was chosen for. If either differs, the fresh
  // selection already serves this render, and setting it here makes React render again at once, so
  // the old choice is not seen at the new node. The stored values then match, which ends the
  // repetition. Going from node 4 to 7 and back begins anew both times.
  const isOld = state.result !== result || state.nodeIndex !== nodeIndex;
  const current = isOld ? fresh() : state;
  if (isOld) setState(current);
  // It spreads `current` and not `state`, so a choice is filed under the result and node of this
  // render.
  return [current.selection, (selection: StudySelection) => setState({ ...current, selection })] as const;
}
