/*
 * Draws the figures of one decision as a column of cards, or a single note when that decision has
 * nothing to show. The analysis, the snapshot and its index come from the replay store around it,
 * while the props fill gaps and switch parts on or off. `withoutFigures` decides between note and
 * column before anything else is worked out. The choice between hand and range sits in the store
 * as `mixView`, and both the bars and the card of range plays follow it.
 */
import type { ReactNode } from 'react';
import type { PlayerRanges } from '../../reads/preflop/rangeRows';
import { decisionStreetKey } from '../../study/decisionFacts';
import type { DecisionMistake, DecisionSnapshot } from '../../study/decisionSnapshot';
import { LoadingShape } from '../pieces/LoadingShape';
import { SegmentedControl } from '../pieces/SegmentedControl';
import { cardsOf, type HandAnalysisRecord, type ReplayHand, useReplay, useReplayStore } from '../replay';
import { mistakeAt } from '../replay/analysis/mistakeAt';
import { ActionFrequencyBars, BlockerEffects, EquityPanel, SituationInsights } from '../widgets';
import { equityOf, snapshotGradeKind, withoutFigures } from './decisionPanel.view';
import { ExploitAdjustments } from './outlook/ExploitAdjustments';
import { NextStreetRunout } from './outlook/NextStreetRunout';
import { ClosestSpotNote, PanelNoteView } from './PanelNotes';
import { OptimalPlayToggleCard } from './play/OptimalPlayToggleCard';
import { PreflopRangesPanel } from './preflop/PreflopRangesPanel';
import { RangeCompositionVersus } from './ranges/RangeCompositionVersus';
import { RangePlaysCard } from './ranges/RangePlaysCard';
import { SolverTagChips } from './tags/SolverTagChips';

type SolverDecisionPanelProps = {
  /**
   * Gives the preflop charts the hero's seat and cards. Without it there is no column, though a
   * note can still appear.
   */
  currentHand: ReplayHand | null;
  /** Fills in where the replay has none. */
  analysisData: HandAnalysisRecord | null;
  /** Figures are still on their way. */
  isSolverHydrating?: boolean;
  /** Stands after the play. */
  rangeBreakdown?: ReactNode;
  /** What both ranges hold by the figures of the snapshot. Beside a read of the solve it would repeat that. */
  showRangeComposition?: boolean;
};

/** The figures of the decision that the replay around points at: the best play first, then the mix, then the reasons. */
export function SolverDecisionPanel({
  currentHand,
  analysisData,
  isSolverHydrating = false,
  rangeBreakdown = null,
  showRangeComposition = true,
}: SolverDecisionPanelProps) {
  // The prop counts only while the store holds null or undefined; once the store has an analysis,
  // that one wins.
  const analysis = useReplay(replay => replay.analysisData) ?? analysisData;
  const snapshot = useReplay(replay => replay.getCurrentSnapshot());
  const place = useReplay(replay => replay.getCurrentSnapshotIndex());
  const note = withoutFigures(analysis, snapshot);
  // A snapshot whose figures are still loading has no content yet, so a note would speak too
  // early; the column with its loading line is drawn instead. With no snapshot at all, the note
  // shows even during loading.
  if (note && !(snapshot && isSolverHydrating)) return <PanelNoteView note={note} />;
  // `withoutFigures` answers a missing snapshot with a note, so what really ends here is a missing
  // hand. The check on the snapshot narrows its type for the lines below.
  if (!snapshot || !currentHand) return null;

  const { solver, exploitations = [], solverTags = [], snapshotInput } = snapshot;
  const street = decisionStreetKey(snapshot);
  const isPreflop = street === 'PREFLOP';
  const playerRanges = analysis?.playerRanges as PlayerRanges | null | undefined;
  const equity = equityOf(snapshot);
  const [heroCategories, villainCategories] = [solver?.heroRange?.categories, solver?.villainRange?.categories];
  // Built once and placed in one of two spots: right after the tags before the flop, at the very
  // end on later streets. The two conditions exclude each other, so it can't appear twice.
  const ranges = (
    <PreflopRangesPanel
      playerRanges={playerRanges}
      heroPos={currentHand.info?.heroPos}
      heroHand={cardsOf(currentHand.preflopSummary?.cards).join('')}
    />
  );
  // Loading has two looks: the status line while there is no solver, and a grey shape in place of
  // the tags once there is one. The river has no next card, hence no runout. Blockers need more
  // than 5 percent of combos, so exactly 5 stays hidden, as does a missing figure, which counts as
  // 0.
  return (
    <div className="space-y-6">
      {isSolverHydrating && !solver && (
        <p role="status" className="type-small flex items-center gap-2 text-text-2">
          <span aria-hidden className="size-3 animate-spin rounded-full border-2 border-white/20 border-t-accent" />
          Loading solver data...
        </p>
      )}
      {snapshotGradeKind(snapshot) === 'closest' && !isPreflop && <ClosestSpotNote />}
      <RecommendedPlay snapshot={snapshot} mistake={mistakeAt(analysis, place)} />
      {rangeBreakdown}
      <SituationInsights solver={solver} snapshot={snapshot} />
      {equity && <EquityPanel {...equity} compact />}
      {isSolverHydrating && solver ? <LoadingShape className="h-96" /> : <SolverTagChips tags={solverTags} />}
      {isPreflop && ranges}
      <ExploitAdjustments exploitations={exploitations} />
      {street !== 'RIVER' && (
        <NextStreetRunout solver={solver} street={street} board={solver?.board ?? snapshotInput?.board} />
      )}
      {(solver?.blockerImpact?.combosBlockedPct ?? 0) > 5 && (
        <BlockerEffects blockerImpact={solver?.blockerImpact} snapshot={snapshot} compact />
      )}
      {showRangeComposition && (
        <RangeCompositionVersus heroCategories={heroCategories} villainCategories={villainCategories} />
      )}
      {!isPreflop && ranges}
    </div>
  );
}

/**
 * `as const` keeps the values as the literals 'combo' and 'range' instead of plain strings.
 */
const MIX_VIEWS = [
  { value: 'combo', label: 'Hand' },
  { value: 'range', label: 'Range' },
] as const;

type RecommendedPlayProps = { snapshot: DecisionSnapshot; mistake: DecisionMistake | null };

/**
 * The headline card speaks of the hero's own hand where anything is known of it, otherwise of the
 * whole range. The bars below choose their source separately, so the card can tell of the hand
 * while the bars show the range.
 */
function RecommendedPlay({ snapshot, mistake }: RecommendedPlayProps) {
  const replay = useReplayStore();
  const mixView = useReplay(state => state.mixView);
  const { solver, heroAction, uiAnalysis } = snapshot;
  const comboMix = solver?.comboStrategy?.topActions ?? [];
  const rangeMix = solver?.optimalStrategy?.actionFrequencies ?? [];
  // Taken as it comes, without sorting: the headline's action and frequency rely on the order of
  // `topActions`.
  const [top] = comboMix;
  const recommended = solver?.optimalStrategy?.recommendedAction;
  // `uiAnalysis` alone is enough to count as the hand's. The card then gets no action and an empty
  // mix rather than the range's figures.
  const isOfHand = Boolean(top || uiAnalysis);
  if (!isOfHand && !solver?.optimalStrategy) return null;
  // Bars of the range need entries to draw. With `mixView` at 'range' but an empty `rangeMix`, the
  // hand's mix is shown; with an empty `comboMix`, the range's is shown whatever the view.
  const isRangeShown = rangeMix.length > 0 && (mixView === 'range' || comboMix.length === 0);
  return (
    <>
      <div className="rounded-card bg-linear-135 from-[#ee7b30] to-[#d66522] p-4 text-on-accent">
        <OptimalPlayToggleCard
          action={isOfHand ? top?.action : recommended?.action}
          freq={isOfHand ? top?.frequency : recommended?.frequency}
          mix={isOfHand ? comboMix : rangeMix}
          heroAction={heroAction}
          mistake={mistake}
        />
      </div>
      {(comboMix.length > 0 || rangeMix.length > 0) && (
        <section aria-label="Action Mix">
          <header className="mb-2 flex h-9 items-center justify-between gap-4">
            <h3 className="type-small font-semibold">Action Mix</h3>
            {rangeMix.length > 0 && (
              <SegmentedControl
                label="Mix of"
                value={mixView}
                onChange={view => replay.setState({ mixView: view })}
                options={MIX_VIEWS}
              />
            )}
          </header>
          <ActionFrequencyBars mix={isRangeShown ? rangeMix : comboMix} />
        </section>
      )}
      {mixView === 'range' && <RangePlaysCard categories={solver?.heroRange?.categories} />}
    </>
  );
}
