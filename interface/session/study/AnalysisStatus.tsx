/*
 * Shows in the title bar where the analysis of a session stands and offers the action that fits.
 * All of it is derived from the view passed in, with no state of its own. Each button starts the
 * same analysis, whether it reads as a first run, a retry or a repeat.
 */
import { CircleCheck, LoaderCircle, RotateCcw, Sparkles } from 'lucide-react';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import type { SessionAnalysis } from './sessionAnalysis.view';
import { useAnalyzeSession } from './useAnalyzeSession';

/** In the title bar: that the session is analysed, how far it is, or the way to have it done. */
export function AnalysisStatus({ analysis }: { analysis: SessionAnalysis }) {
  const { status, current, total, isAnalyzed, failedHands, isForgotten, error } = analysis;
  const analyze = useAnalyzeSession();
  // Both phases disable the button, so a second run can't be started from here while one is going
  // on.
  const isBusy = status === 'uploading' || status === 'analyzing';
  const hasFailed = status === 'error';
  // Failed hands come first and replace the rest, so an analysis with gaps is not shown as plainly
  // done. One failed hand reads "1 hand failed", three read "3 hands failed".
  if (isAnalyzed && failedHands > 0) {
    return (
      <>
        <span role="status" className="type-small whitespace-nowrap text-text-2">
          {failedHands} {failedHands === 1 ? 'hand' : 'hands'} failed
        </span>
        <Button look="main" icon={RotateCcw} onClick={analyze} className="h-8! px-3!">
          Retry
        </Button>
      </>
    );
  }
  // The error text stands beside whatever else applies. The main button appears while the session
  // is not analysed, and its text comes from the table below. For "analyzing" that text is null,
  // so the count takes over: 3 of 12 hands gives "3/12", and a total of 0 gives "Starting…".
  return (
    <>
      {error && (
        <span role="status" title={error} className="max-w-48 truncate text-[12px] text-bad">
          {error}
        </span>
      )}
      {isAnalyzed && (
        <span
          className={classes(
            'type-small inline-flex h-8 items-center gap-1.5 px-2 text-text-2',
            isForgotten && 'max-[1000px]:hidden', // the button says it, too
          )}
        >
          <CircleCheck size={16} strokeWidth={1.75} className="text-good" aria-hidden />
          Analyzed
        </span>
      )}
      {isAnalyzed && isForgotten && (
        <span title="The results are kept here. The service no longer has the ranges behind them.">
          <Button look="quiet" icon={RotateCcw} onClick={analyze} className="h-8! whitespace-nowrap px-3!">
            Analyze again
          </Button>
        </span>
      )}
      {!isAnalyzed && (
        <Button
          look={hasFailed ? 'danger' : 'main'}
          icon={isBusy ? undefined : hasFailed ? RotateCcw : Sparkles}
          disabled={isBusy}
          onClick={analyze}
          className={classes('h-8! min-w-[9.5rem] whitespace-nowrap px-3!', isBusy && 'opacity-70!')}
        >
          {isBusy && <LoaderCircle size={16} strokeWidth={1.75} className="animate-spin" aria-hidden />}
          {BUTTON_TEXTS[status] ?? (total > 0 ? `${current}/${total}` : 'Starting…')}
        </Button>
      )}
    </>
  );
}

/** While hands are studied, they are counted instead. */
const BUTTON_TEXTS: Record<SessionAnalysis['status'], string | null> = {
  idle: 'Analyze Session',
  complete: 'Analyze Session',
  uploading: 'Uploading...',
  analyzing: null,
  error: 'Retry',
};
