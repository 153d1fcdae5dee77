/*
 * Chooses what stands in the place of the highlights by going through the states of a session in a
 * fixed order. Milestones come first, so those that are there already stay in view while an upload
 * runs. Next comes work in progress, then a session that was only watched, and last whether an
 * analysis found nothing or is still to be made. The progress comes from useSessionAnalysis, the
 * milestones and the current hand from the replay store.
 */
import { EmptyState } from '../../pieces/EmptyState';
import { LoadingShape } from '../../pieces/LoadingShape';
import { ProgressBar } from '../../pieces/ProgressBar';
import { useReplay } from '../../replay/replayStore';
import { isOnlyWatched } from '../../sessions/sessionResult';
import { SessionHighlights } from '../insights';
import { type ShownSession, useOpenSession } from '../openSession';
import { openOrFollowMoment } from '../study/openMoment';
import { useOpenStudy } from '../study/openStudy';
import { NOTHING_PLAYED } from '../study/useAnalyzeSession';
import { useSessionAnalysis } from '../study/useSessionAnalysis';

/** The key moments of the session, or what becomes of them. */
export function HighlightsView({ session, hasKeys }: { session: ShownSession; hasKeys: boolean }) {
  const { status, current, total, isAnalyzed } = useSessionAnalysis(session);
  const hasAllHands = useOpenSession(state => state.hasAllHands);
  const milestones = useReplay(replay => replay.milestones);
  const hand = useReplay(replay => replay.hand);
  const study = useOpenStudy(open => open);
  const isUploading = status === 'uploading';

  if (milestones.length > 0) {
    return (
      <SessionHighlights
        milestones={milestones}
        onMilestoneClick={openOrFollowMoment}
        selectedHand={hand}
        studySession={study.started ? study : null}
        isParsing={isUploading}
        hasKeys={hasKeys}
      />
    );
  }
  // Until all hands are there it is too early to say that there are no highlights, so the
  // placeholders stand here then too. The counter and the bar need a total above 0, which keeps
  // 0/0 out of the percentage; 3 of 12 gives 25.
  if (isUploading || status === 'analyzing' || !hasAllHands) {
    return (
      <div role="status" aria-label="Looking for highlights" className="p-5">
        {isUploading && (
          <div className="type-small mb-4 rounded-xl border border-line bg-card p-4">
            <p className="flex justify-between">
              Uploading {total > 0 && <span className="text-text-2">{`${current}/${total}`}</span>}
            </p>
            {total > 0 && <ProgressBar label="Uploading" pct={(current / total) * 100} className="mt-2" />}
          </div>
        )}
        {PLACEHOLDERS.map(opacity => (
          <div key={opacity} style={{ opacity }}>
            <LoadingShape className="mb-4 h-[108px]" />
          </div>
        ))}
      </div>
    );
  }
  // Comes before the last choice, so that nobody is told to analyze a session that was only
  // watched.
  if (isOnlyWatched(session)) return <EmptyState title="Only watched" text={NOTHING_PLAYED} />;
  return isAnalyzed ? (
    <EmptyState title="No highlights found" text="This session didn't surface notable moments" />
  ) : (
    <EmptyState title="Insights locked" text="Analyze this session to unlock timeline highlights" />
  );
}

/**
 * Opacities from top to bottom. They are also the React keys, so no value may stand here twice.
 */
const PLACEHOLDERS = [1, 0.85, 0.7, 0.55, 0.4];
