import { CircleCheck, LoaderCircle, RotateCcw, Sparkles } from 'lucide-react';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import type { SessionAnalysis } from './sessionAnalysis.view';
import { useAnalyzeSession } from './useAnalyzeSession';

/** In the title bar: that the session is analysed, how far it is, or the way to have it done. */
export function AnalysisStatus({ analysis }: { analysis: SessionAnalysis }) {
  const { status, current, total, isAnalyzed, error } = analysis;
  const analyze = useAnalyzeSession();
  const isBusy = status === 'uploading' || status === 'analyzing';
  const hasFailed = status === 'error';
  return (
    <>
      {error && (
        <span role="status" title={error} className="max-w-48 truncate text-[12px] text-bad">
          {error}
        </span>
      )}
      {isAnalyzed ? (
        <span className="type-small inline-flex h-8 items-center gap-1.5 px-2 text-text-2">
          <CircleCheck size={16} strokeWidth={1.75} className="text-good" aria-hidden />
          Analyzed
        </span>
      ) : (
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
