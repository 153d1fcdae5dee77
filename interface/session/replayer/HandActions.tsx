/*
 * Offers to analyse the hand on the table and hides itself where that doesn't apply. A press
 * starts the analysis, or asks for a sign-in first; while it runs, the button is disabled and
 * shows a spinner.
 */
import { LoaderCircle, Sparkles } from 'lucide-react';
import { authStore } from '../../account/authStore';
import { analytics } from '../../analytics/analytics';
import { Button } from '../../pieces/Button';
import { isForgotten } from '../../replay/hand/rangeViewAvailability';
import { isWatched } from '../../replay/hand/replayHand';
import { useReplay } from '../../replay/replayStore';
import type { useHandAnalysis } from '../../studyRuns';
import { openSession } from '../openSession';
import { isAnalysisRunning } from './HandAnalysisProgress';

/** Has the hand on the table analysed alone. */
export function AnalyzeHandButton({ analysis }: { analysis: ReturnType<typeof useHandAnalysis> }) {
  const isKnown = useReplay(({ hand }) => hand?.analysis_status === 'complete' || Boolean(hand?.analysis?.headline));
  const isKnownHereAlone = useReplay(({ hand }) => hand !== null && isForgotten(hand));
  const hasNoDecision = useReplay(({ hand }) => isWatched(hand));
  // A finished analysis hides the button, whether it came with the hand or from this run, unless
  // isForgotten holds for the hand. A watched hand has no button in either case.
  if (hasNoDecision || ((isKnown || analysis.isAnalyzed) && !isKnownHereAlone)) return null;
  const isRunning = isAnalysisRunning(analysis);
  const analyze = () => {
    // Read at the moment of the press, so a sign-in since the last render counts.
    if (!authStore.getState().isAuthenticated) return openSession.setState({ isSignInAsked: true });
    analytics.analyzeHand();
    void analysis.startAnalysis();
  };
  return (
    <Button icon={isRunning ? undefined : Sparkles} disabled={isRunning} onClick={analyze} className="h-8! px-3!">
      {isRunning && <LoaderCircle size={16} strokeWidth={1.75} className="animate-spin" aria-hidden />}
      {isRunning ? 'Analyzing...' : 'Analyze'}
    </Button>
  );
}
