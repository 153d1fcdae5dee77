/*
 * Draws the bar above a session: back and import progress on the left, the location in the middle,
 * updates and actions on the right. It takes no session from its parent but reads the open one
 * from the store, so the name and the actions appear only once that is read. Whether a hand is
 * chosen decides if "Overview" is a link back or just the place where the player is.
 */
import { ArrowLeft, Trash2 } from 'lucide-react';
import { Link, useNavigate } from 'react-router';
import { ImportProgressBanner } from '../imports/ImportProgressBanner';
import { IconButton } from '../pieces/IconButton';
import { MiddleCut } from '../pieces/MiddleCut';
import { useReplay } from '../replay/replayStore';
import { isOnlyWatched } from '../sessions/sessionResult';
import { UpdateBanner } from '../updates';
import { chosenHandId, leaveHand } from './chosenHand';
import { type SessionContainer, type ShownSession, useOpenSession } from './openSession';
import { sessionGameLabel } from './sessionGameLabel';
import { AnalysisStatus } from './study/AnalysisStatus';
import { useSessionAnalysis } from './study/useSessionAnalysis';
import { useDeleteSession } from './useDeleteSession';

/** Where the player is, and the way back. */
export function SessionTitleBar({ kind }: { kind: SessionContainer['kind'] }) {
  const session = useOpenSession(state => state.session);
  // With a hand chosen, "Overview" becomes a button that calls leaveHand. That changes the replay
  // store and not the route, so the session isn't read again.
  const hasHand = useReplay(chosenHandId) !== null;
  const navigate = useNavigate();
  const link = 'rounded text-text-2 transition hover:text-text';

  // The outer columns share the free width equally and may shrink to nothing, which keeps the
  // location centred however much stands on either side.
  return (
    <header className="grid h-10 shrink-0 grid-cols-[minmax(0,1fr)_auto_minmax(0,1fr)] items-center gap-4 border-line border-b px-3">
      <div className="flex items-center gap-2">
        <IconButton icon={ArrowLeft} label="Sessions" onClick={() => navigate('/sessions')} />
        <ImportProgressBanner />
      </div>
      <nav className="type-small flex min-w-0 items-center gap-2" aria-label="Location">
        <Link to="/sessions" className={link}>
          Sessions
        </Link>
        {session && (
          <>
            <span className="text-faint">/</span>
            <MiddleCut text={sessionGameLabel(session)} className="max-w-[300px] font-medium" />
            <span className="text-faint">/</span>
            {hasHand ? (
              <button type="button" onClick={leaveHand} className={link}>
                Overview
              </button>
            ) : (
              <span>Overview</span>
            )}
          </>
        )}
      </nav>
      <div className="flex items-center justify-end gap-2">
        <UpdateBanner />
        {session && <SessionActions kind={kind} session={session} />}
      </div>
    </header>
  );
}

type SessionActionsProps = { kind: SessionContainer['kind']; session: ShownSession };

/** Nothing is deleted under a running analysis. */
function SessionActions({ kind, session }: SessionActionsProps) {
  const analysis = useSessionAnalysis(session);
  // Uploading counts as well as analyzing, so the delete button is already off before the analysis
  // itself begins.
  const isBusy = analysis.status === 'uploading' || analysis.status === 'analyzing';
  // The kind goes along because an id alone doesn't tell a session from a sitting.
  const remove = useDeleteSession({ kind, id: session.id });
  // A session that was only watched shows no analysis status, but can still be deleted.
  return (
    <>
      <IconButton icon={Trash2} label="Delete session" onClick={remove} disabled={isBusy} />
      {!isOnlyWatched(session) && <AnalysisStatus analysis={analysis} />}
    </>
  );
}
