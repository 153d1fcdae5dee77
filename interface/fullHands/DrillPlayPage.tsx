/*
 * Decides what a signed-in player sees on the full-hands page: the running drill, a spinner, a
 * retry notice, or the way back to the drills. Signing in comes first; then the session is resumed
 * from the address, the store or the stored id, in that order. Nothing is judged missing until
 * that check has finished, which `isChecked` records. The resume logic sits in one hook, and the
 * retry button calls the same function.
 */
import { LoaderCircle, Spade } from 'lucide-react';
import { useCallback, useEffect, useRef, useState } from 'react';
import { Link, useNavigate, useSearchParams } from 'react-router';
import { useAuth } from '../account/authStore';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { drillSessionStore, followDrillPlay, getStoredDrillSessionId, useDrillSession } from '../drillPlay';
import { SignInGate } from '../drills';
import { Button } from '../pieces';
import { FailedState } from '../pieces/FailedState';
import { DrillPlay, type DrillPlayProps } from './DrillPlay';

/** Whole hands are played here: those of the session that the address names, or those of the last one. */
export function DrillPlayPage(props: DrillPlayProps) {
  useGlobalShortcuts();
  return (
    <SignInGate question={<SignInCard />}>
      <OpenedSession {...props} />
    </SignInGate>
  );
}

/**
 * The error line is always rendered with a minimum height, so the card does not jump when a
 * message appears.
 */
function SignInCard() {
  const { isLoading, error, login } = useAuth();
  return (
    <div className="grid h-full place-items-center px-6">
      <section className="flex max-w-[420px] flex-col items-center rounded-card border border-line bg-card p-8 text-center">
        <Spade size={20} strokeWidth={1.75} className="text-accent" aria-hidden />
        <h1 className="type-title mt-4">Sign in to drill full hands</h1>
        <p className="mt-2 text-text-2">Sessions, analysis, and summaries are tied to your Ostelvan account.</p>
        <Button look="main" disabled={isLoading} onClick={login} className="mt-6">
          Sign in
        </Button>
        <BackToDrills />
        <p role="alert" className="type-small mt-3 min-h-5 text-bad">
          {error}
        </p>
      </section>
    </div>
  );
}

const BackToDrills = () => (
  <Link to="/drills" className="type-small mt-3 rounded text-text-2 transition hover:text-text">
    Back to drills
  </Link>
);

function OpenedSession(props: DrillPlayProps) {
  const { isAuthenticated, user } = useAuth();
  // The id may come under any of three names, and the first that is not empty counts.
  const { user_id, _id, sub } = (user ?? {}) as { user_id?: string; _id?: string; sub?: string };
  const userId = isAuthenticated ? user_id || _id || sub : undefined;
  // Does nothing until the id is known. When the player changes, React runs the cleanup of the
  // earlier following before it starts the next.
  useEffect(() => (userId ? followDrillPlay(userId) : undefined), [userId]);

  const { isChecked, resume } = useResumedSession();
  const sessionId = useDrillSession(session => session.sessionId);
  const status = useDrillSession(session => session.status);
  const error = useDrillSession(session => session.error);
  // True only after the check, with no session held and none being started. Without `isChecked`
  // the page would leave for the drills on its first render.
  const isGone = isChecked && !sessionId && status !== 'starting';
  // Tells two cases apart: an id that is still stored means the session could not be reached and
  // may be retried, while null means there is nothing to go on with.
  const storedId = isGone ? getStoredDrillSessionId() : null;

  const navigate = useNavigate();
  useEffect(() => {
    // Replaces the entry in the history, so the browser's Back button does not lead here again
    // only to be sent away.
    if (isGone && !storedId) navigate('/drills', { replace: true });
  }, [isGone, storedId, navigate]);

  if (isChecked && sessionId && status !== 'idle') return <DrillPlay {...props} />;
  return (
    <div className="grid h-full place-items-center">
      {storedId ? (
        <div className="text-center">
          <FailedState
            title="Your session can't be reached"
            text={`${error ?? ''} Your hand stays where it was.`}
            onRetry={() => resume(storedId)}
            className="pb-4!"
          />
          <BackToDrills />
        </div>
      ) : (
        <LoaderCircle
          size={20}
          strokeWidth={1.75}
          className="animate-[arrive_0.25s_0.15s_backwards,spin_1s_linear_infinite] text-text-2"
          aria-label="Loading your session"
        />
      )}
    </div>
  );
}

/** Goes on with the session that the address names, and later with whichever is the player's own. */
function useResumedSession() {
  const [query] = useSearchParams();
  const named = query.get('sid') || null;
  const { isLoading, isAuthenticated } = useAuth();
  const sessionId = useDrillSession(session => session.sessionId);
  const status = useDrillSession(session => session.status);
  // Turns true once it is settled whether there was anything to resume, whether or not that
  // worked, and is not set back.
  const [isChecked, setChecked] = useState(false);
  /** An address names its session once: what is started afterwards takes its place. */
  const heeded = useRef<string | null>(null);
  // The id whose last attempt has not succeeded. The effect below skips it, for a failed attempt
  // that changes the store would otherwise set off the next one without end. The retry button
  // calls `resume` directly and so is not held back.
  const failed = useRef<string | null>(null);

  const resume = useCallback(async (id: string) => {
    // Marked before waiting, so that an effect which runs during the attempt does not start a
    // second one for the same id.
    failed.current = id; // until it has worked
    if (await drillSessionStore.getState().resumeSession(id)) failed.current = null;
    setChecked(true);
  }, []);
  useEffect(() => {
    // While a session is starting, resuming another could displace it, so the effect waits for the
    // status to change.
    if (isLoading || !isAuthenticated || status === 'starting') return;
    const isHeld = sessionId !== null && status !== 'idle';
    const isNews = named !== null && named !== heeded.current;
    heeded.current = named;
    // A newly named session wins, a held one needs nothing, and otherwise the store's id or the
    // stored one is tried. If the address names 'a' and the player later starts 'b', 'a' is
    // already heeded and 'b' is held, so nothing is resumed.
    const wanted = isNews ? named : isHeld ? null : (sessionId ?? getStoredDrillSessionId());
    // Three ways to be finished without loading: there is no id, the id has just failed, or that
    // session is already held.
    if (!wanted || wanted === failed.current || (isHeld && wanted === sessionId)) setChecked(true);
    else void resume(wanted);
  }, [isLoading, isAuthenticated, named, sessionId, status, resume]);
  return { isChecked, resume };
}
