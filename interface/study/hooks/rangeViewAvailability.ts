import { type HandAnalysisRecord, isStudyAnalysis, type ReplayHand } from '../../table';

/** Whether there are ranges to look at behind a hand, or why not. */
export function rangeViewAvailability(hand: ReplayHand | null, analysis?: HandAnalysisRecord | null) {
  if (!hand) return { enabled: false, reason: null };
  const known = hand.analysis ?? analysis;
  if (isStudyAnalysis(known) || isSolvedDrill(hand, analysis)) return { enabled: true, reason: null };
  const reason = known ? 'No solver solution for this spot' : 'Ranges appear once this hand is analyzed';
  return { enabled: false, reason };
}

/** A hand that was played in the trainer brings what the solver says with it. */
const isSolvedDrill = ({ source, analysis: own }: ReplayHand, analysis = own) =>
  source === 'drill-play' &&
  (analysis?.snapshots ?? []).some(
    ({ solver, solverRef, hasSolverData }) => solver?.heroRange || solverRef || hasSolverData,
  );
