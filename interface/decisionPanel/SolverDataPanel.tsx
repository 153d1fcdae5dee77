/*
 * Shows the decision that the replay stands at, in words. The outer component reads the current
 * snapshot from the replay store and the inner one adds missing history, works out which parts
 * apply and lays them out. Before the flop the solver panel stands in the article itself; later
 * streets get a verdict, tags and a button to the figures instead. A caller that passes
 * `renderRead` frames the coach's words itself, and several parts then step aside.
 */
import { ChartNoAxesColumn, ChevronRight } from 'lucide-react';
import { type ReactNode, useMemo } from 'react';
import { decisionStreetKey } from '../../study/decisionFacts';
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import type { GlossaryHit } from '../../study/glossary/glossaryHits';
import { unknownReason } from '../../study/noGrade';
import { capitalized } from '../../words/forms';
import { EmptyState } from '../pieces/EmptyState';
import { type HandAnalysisRecord, type ReplayHand, useReplay } from '../replay';
import { mistakeAt } from '../replay/analysis/mistakeAt';
import { buildStreetActionsHistory } from '../replay/analysis/streetActions';
import { decisionTitle, useHandDecisions } from '../study';
import { AnalysisSnapshotContext, useSnapshotProse } from '../widgets';
import { hasSolverData, insightEnding, snapshotGradeKind } from './decisionPanel.view';
import { ClosestSpotNote, PanelNoteView } from './PanelNotes';
import { SolverDecisionPanel } from './SolverDecisionPanel';
import { staggerEntrance } from './sections/entrance';
import { FacingSummary, StreetHeader } from './sections/FacingSummary';
import { PoolTendencySection } from './sections/PoolTendencySection';
import { VerdictStrip } from './sections/VerdictStrip';
import { VillainContextSection } from './sections/VillainContextSection';
import { SolverTagChips } from './tags/SolverTagChips';

type SolverDataPanelProps = {
  currentHand: ReplayHand | null;
  analysisData: HandAnalysisRecord | null;
  isSolverHydrating?: boolean;
  /** Asked for the figures of the decision. */
  onSwitchTab?: (tab: 'numbers') => void;
  /** Frames the coach's words. */
  renderRead?: ((prose: ReactNode) => ReactNode) | null;
};

/** The decision in words: what the hero faced, what the coach says to it, and what opponent and pool do wrong. */
export function SolverDataPanel(props: SolverDataPanelProps) {
  // Both values are read before the early return, so the hooks run in the same order with or
  // without a snapshot.
  const snapshot = useReplay(replay => replay.getCurrentSnapshot());
  const place = useReplay(replay => replay.getCurrentSnapshotIndex());
  if (!snapshot) {
    return (
      <EmptyState title="No insight available" text="Navigate to a Hero decision point to see the editorial analysis" />
    );
  }
  // The key makes React mount a new component for another decision, so no state below carries over
  // and the fade-in plays again. The place is the fallback for a snapshot without an index of its
  // own.
  return <DecisionInsight key={snapshot.index ?? place} {...props} snapshot={snapshot} place={place} />;
}

type DecisionInsightProps = SolverDataPanelProps & { snapshot: DecisionSnapshot; place: number };

function DecisionInsight({
  currentHand,
  analysisData,
  isSolverHydrating = false,
  onSwitchTab,
  renderRead = null,
  snapshot: stored,
  place,
}: DecisionInsightProps) {
  // The record and hand in the replay store come first; the props only fill in while the store has
  // none.
  const analysis = useReplay(replay => replay.analysisData) ?? analysisData;
  const hand = useReplay(replay => replay.hand) ?? currentHand;
  // The place counts snapshots, while the action index counts actions of the hand. At place 2, a
  // point with snapshotIndex 2 and actionIndex 7 gives 7. Without a match it is -1, which
  // `withHistory` takes as a sign to leave the snapshot alone.
  const actionIndex = analysis?.decisionPointIndices?.find(point => point.snapshotIndex === place)?.actionIndex ?? -1;
  // `withHistory` may return a new object, so the memo keeps it the same between renders. It also
  // goes into the context below, where a new object each time would render every reader again.
  const snapshot = useMemo(() => withHistory(stored, hand, actionIndex), [stored, hand, actionIndex]);
  const { decision } = useHandDecisions();
  // The snapshot's own street comes first, then that of the decision. Lowering the case before
  // capitalizing turns 'PREFLOP' into 'Preflop'.
  const street = capitalized((decisionStreetKey(snapshot) || decision?.street || '').toLowerCase());
  const isPreflop = decisionStreetKey(snapshot) === 'PREFLOP';
  // Of a hand without a solve, the comment on a decision before the flop is all that there is to say.
  const isAnsweredInWords = Boolean(analysis?.studyUnsupported && snapshot.streetComment);
  const hasSolver = hasSolverData(snapshot);
  const { solverTags = [], villainContext, populationData, populationContext } = snapshot;
  // The prose comes in one of two shapes. `simpleProse` stands for itself; without it the lede
  // opens the article. The rest follows after the sections on opponent and pool, unless
  // `renderRead` frames lede and rest together.
  const { simpleProse, structuredLede, structuredRest } = useSnapshotProse(
    snapshot,
    analysis?.glossaryHits as GlossaryHit[] | undefined,
  );
  // An ending carries either a `note` or an `approximation`, and the `in` checks below tell them
  // apart. Before the flop there is none.
  const ending = isPreflop ? null : insightEnding(analysis, snapshot);
  // The note below tells the same as the comment, but an all-in has an answer all the same.
  const isUnknown = unknownReason(snapshot.noGrade) !== null && snapshot.noGrade !== 'allIn';
  // The context hands on the completed snapshot, not the stored one, so parts further down see the
  // history too. With `renderRead` after the flop, the visible street header and facing summary
  // give way to a heading for screen readers only. An unknown grade hides the opening prose only
  // when nobody frames it.
  return (
    <AnalysisSnapshotContext value={snapshot}>
      <article className="space-y-4 transition-opacity duration-200 starting:opacity-0">
        {renderRead && !isPreflop ? (
          <h3 className="sr-only">{decision ? decisionTitle(decision) : street}</h3> // the read has its own
        ) : (
          <>
            <StreetHeader street={street} />
            {hand && <FacingSummary hand={hand} actionIndex={actionIndex} snapshot={snapshot} />}
          </>
        )}
        {!isPreflop && hasSolver && snapshotGradeKind(snapshot) === 'closest' && <ClosestSpotNote />}
        {!isPreflop && !renderRead && (
          <VerdictStrip snapshot={snapshot} mistake={mistakeAt(analysis, place)} onSwitchTab={onSwitchTab} />
        )}
        {renderRead
          ? renderRead(
              simpleProse ?? (
                <>
                  {structuredLede}
                  {structuredRest}
                </>
              ),
            )
          : !isUnknown && <div {...staggerEntrance(3, 'empty:hidden')}>{simpleProse ?? structuredLede}</div>}
        {villainContext?.exploitAdvice && <VillainContextSection villainContext={villainContext} />}
        <PoolTendencySection populationData={populationData} poolRead={populationContext?.poolRead} />
        {!renderRead && structuredRest && <div {...staggerEntrance(4)}>{structuredRest}</div>}
        {!renderRead && !isPreflop && structuredRest && <SolverTagChips tags={solverTags} primaryOnly />}
        {isPreflop && !isAnsweredInWords && (
          <SolverDecisionPanel
            currentHand={currentHand}
            analysisData={analysisData}
            isSolverHydrating={isSolverHydrating}
          />
        )}
        {!isPreflop && hasSolver && <NumbersButton onPress={() => onSwitchTab?.('numbers')} />}
        {ending && 'note' in ending && <PanelNoteView note={ending.note} />}
        {ending && 'approximation' in ending && (
          <p className="flex gap-2 border-line border-t pt-3 text-[12px] text-text-2 leading-[18px]">
            <span aria-hidden className="mt-1.5 size-1.5 shrink-0 rounded-full bg-[#6ea8e0]" />
            {ending.approximation}
          </p>
        )}
      </article>
    </AnalysisSnapshotContext>
  );
}

/** Older analyses don't tell how the hand came to the decision. */
function withHistory(snapshot: DecisionSnapshot, hand: ReplayHand | null, actionIndex: number): DecisionSnapshot {
  // A stored history is kept as it is. Building one takes both the hand's action script and a
  // found index; without either the same object comes back, so nothing downstream sees a change.
  if (snapshot.snapshotInput?.streetActionsHistory || !hand?.actionScript || actionIndex < 0) return snapshot;
  const streetActionsHistory = buildStreetActionsHistory(hand, actionIndex);
  // Copies both levels, since the snapshot comes from the replay store and must not be changed in
  // place. Other fields of `snapshotInput` survive, and spreading a missing one is harmless.
  return { ...snapshot, snapshotInput: { ...snapshot.snapshotInput, streetActionsHistory } };
}

/**
 * Only asks for the numbers tab through its callback; without an `onSwitchTab` from the parent, a
 * press does nothing.
 */
const NumbersButton = ({ onPress }: { onPress: () => void }) => (
  <button
    type="button"
    onClick={onPress}
    {...staggerEntrance(
      5,
      'group flex w-full items-center gap-3 rounded-xl border border-line bg-card p-3 text-left transition hover:bg-card-hover',
    )}
  >
    <span className="grid size-9 shrink-0 place-items-center rounded-lg bg-white/6">
      <ChartNoAxesColumn size={16} strokeWidth={1.75} aria-hidden />
    </span>
    <span className="min-w-0 flex-1">
      <b className="type-small block font-semibold">View solver data</b>
      <span className="block truncate text-[12px] text-text-2 leading-[18px]">
        Optimal actions, equity & range composition
      </span>
    </span>
    <ChevronRight
      size={16}
      strokeWidth={1.75}
      className="shrink-0 text-text-2 transition-transform group-hover:translate-x-0.5"
      aria-hidden
    />
  </button>
);
