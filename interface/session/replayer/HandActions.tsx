import { Grid3x3, LoaderCircle, Sparkles } from 'lucide-react';
import { COMMANDS } from '../../../bridge/commands';
import { authStore } from '../../account/authStore';
import { analytics } from '../../analytics/analytics';
import { Button } from '../../pieces/Button';
import { KeyCaps } from '../../pieces/KeyCaps';
import { isForgotten } from '../../replay/hand/rangeViewAvailability';
import { useReplay, useReplayStore } from '../../replay/replayStore';
import type { useHandAnalysis } from '../../studyRuns';
import { openSession } from '../openSession';
import { isAnalysisRunning } from './HandAnalysisProgress';

/** Shows the solver's ranges in place of the table, or says why there are none. */
export function RangesButton({ hasRanges, reason }: { hasRanges: boolean; reason: string | null }) {
  const replay = useReplayStore();
  const isShown = useReplay(state => state.viewMode === 'range');
  const isPreflop = useReplay(state => ['preflop', 'blinds'].includes(state.getCurrentStreet()));
  const text = isShown ? 'Back to the table' : 'Show the ranges';
  const hint = isPreflop ? 'The two ranges going to the flop' : 'Show the ranges behind this read';
  return (
    <span title={hasRanges ? (isShown ? text : hint) : (reason ?? 'No solver solution for this spot')}>
      <Button
        look="quiet"
        icon={Grid3x3}
        disabled={!hasRanges}
        onClick={() => replay.getState().setViewMode(isShown ? 'table' : 'range', 'button')}
        className="h-8! px-3! @max-[44rem]:gap-0! @max-[44rem]:px-2!"
      >
        <span className="@max-[44rem]:sr-only">{text}</span>
        <span className="@max-[44rem]:hidden">
          <KeyCaps keys={[COMMANDS.ranges.toggle.keys[0]]} />
        </span>
      </Button>
    </span>
  );
}

/** Has the hand on the table analysed alone. */
export function AnalyzeHandButton({ analysis }: { analysis: ReturnType<typeof useHandAnalysis> }) {
  const isKnown = useReplay(({ hand }) => hand?.analysis_status === 'complete' || Boolean(hand?.analysis?.headline));
  const isKnownHereAlone = useReplay(({ hand }) => hand !== null && isForgotten(hand));
  if ((isKnown || analysis.isAnalyzed) && !isKnownHereAlone) return null;
  const isRunning = isAnalysisRunning(analysis);
  const analyze = () => {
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
