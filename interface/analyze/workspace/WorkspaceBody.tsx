/*
 * Puts the table and the coach's column side by side and picks what each shows from the state of
 * the shown hand. While `content` is "progress" there is a plain table with a status message, and
 * after that the full workspace. The steps of a running study and the veil for a loading hand lie
 * over either. Both sides get the same `content` and `isStudied`, so they change together.
 */
import { LoaderCircle } from 'lucide-react';
import { useState } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import { useCommands } from '../../commands/useCommands';
import { FloatingStatusMessage, HandAnalysisWorkspace, ShareHandModal } from '../../handReview';
import { classes } from '../../look';
import { isStudyAnalysis } from '../../replay';
import { RangeScreen, StudyProgressSteps } from '../../study';
import { useStudyInFlight, useStudyTimingMarks } from '../../studyRuns';
import { PokerTable } from '../../table';
import { useHandFlow, useShownHand } from '../flow/handFlow';
import { resetHand } from '../flow/tellHand';
import { ANALYSIS_STAGE_LABELS, isInProgress, workspaceContentOf } from '../flow/toldHand';
import { CoachColumn } from './CoachColumn';
import { WorkspaceHeader } from './WorkspaceHeader';

/** The analysed hand and what is said about it, or how far both are. */
export function WorkspaceBody({ isUpright }: { isUpright: boolean }) {
  const phase = useShownHand(hand => hand.phase);
  const content = useShownHand(workspaceContentOf);
  const hand = useShownHand(hand => hand.hand);
  const analysis = useShownHand(hand => hand.analysis);
  const study = useShownHand(hand => hand.study);
  // The hook stands before the `&&` so that it runs on every render, as React requires. The veil
  // is for a finished hand on show while another loads; in the other phases the progress view
  // speaks for itself.
  const isHandLoading = useHandFlow(flow => flow.isHandLoading) && phase === 'success';
  // Success ends the steps even if the study still counts as in flight, so they can't cover a
  // finished analysis. Here too the hook has to come first.
  const isStudied = useStudyInFlight(study) && phase !== 'success';
  const isBusy = useShownHand(isInProgress);
  // A stray key ends no analysis that is under way.
  useCommands(COMMANDS.tableCover, { close: isBusy ? () => {} : resetHand });
  // The dialog is rendered only when there is an analysis, so setting this to true shows nothing
  // without one.
  const [isSharing, setSharing] = useState(false);
  // The marks open when three things hold: the view is past progress, no study steps cover the
  // hand, and the study has its `scoredAt`. It is compared with undefined, so a time of 0 would
  // count as set.
  useTimingMarks(content !== 'progress' && !isStudied && study?.scoredAt !== undefined);

  return (
    <div className="@container h-full">
      <div className="flex h-full @max-[48rem]:flex-col @max-[48rem]:overflow-y-auto">
        <div className="relative flex min-w-0 flex-1 flex-col @max-[48rem]:h-[32rem] @max-[48rem]:flex-none">
          <WorkspaceHeader />
          <div className="relative min-h-0 flex-1">
            {content === 'progress' ? (
              <div className="mx-auto h-full max-w-[56rem] p-4">
                <PokerTable showControls={false} fitsHeight widePlayerPositions forceVertical={isUpright} />
                <FloatingStatusMessage message={ANALYSIS_STAGE_LABELS[phase] ?? ''} visible={!isStudied} />
              </div>
            ) : (
              <HandAnalysisWorkspace onNewHand={resetHand} onShare={() => setSharing(true)} forceVertical={isUpright} />
            )}
            {isStudied && <StudyProgressSteps steps={study} heroCards={hand?.preflopSummary?.cards} />}
            {isHandLoading && <HandLoading />}
          </div>
          {isStudyAnalysis(analysis) && <RangeScreen />}
        </div>
        <aside
          inert={isHandLoading}
          className={classes(
            'flex w-[360px] shrink-0 flex-col border-line border-l p-4 transition-opacity min-[1500px]:w-[420px] min-[1800px]:w-[460px]',
            '@max-[48rem]:min-h-[28rem] @max-[48rem]:w-full @max-[48rem]:border-t @max-[48rem]:border-l-0',
            isHandLoading && 'opacity-40',
          )}
        >
          <CoachColumn content={content} isStudied={isStudied} />
        </aside>
      </div>
      {analysis && (
        <ShareHandModal isOpen={isSharing} onClose={() => setSharing(false)} analysis={analysis} handId={hand?._id} />
      )}
    </div>
  );
}

/**
 * Adds what the marks need from the shown hand, so that the caller only decides whether they are
 * open.
 */
function useTimingMarks(open: boolean) {
  const timingKey = useShownHand(hand => hand.timingKey);
  const studyMode = useShownHand(hand => hand.studyMode);
  const analysis = useShownHand(hand => hand.analysis);
  // The key is passed on only in study mode; otherwise the falsy `studyMode` takes its place. The
  // hook is called either way, which keeps the order of hooks the same.
  useStudyTimingMarks(studyMode && timingKey, { open, analysis });
}

/**
 * Fills the nearest positioned parent, the area below the header, and so leaves the header
 * uncovered. The column beside it isn't covered either; it is dimmed and made inert by the same
 * flag.
 */
const HandLoading = () => (
  <div role="status" className="absolute inset-0 z-20 grid place-items-center bg-ground/70">
    <p className="type-small flex items-center gap-2">
      <LoaderCircle size={16} strokeWidth={1.75} className="animate-spin" aria-hidden />
      Loading hand…
    </p>
  </div>
);
