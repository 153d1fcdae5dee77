/*
 * Offers a sign-in and moves on by itself once there is nothing to offer. The login state lives in
 * the auth store: the button starts the login there, and the change that comes back redraws the
 * screen or ends it through onDone.
 */
import { LoaderCircle, LogIn } from 'lucide-react';
import { useEffect } from 'react';
import { authStore, useAuthStore } from '../account/authStore';
import { Button } from '../pieces/Button';
import { hasOwnService, outside } from '../service/outside';
import { BrandMark } from './marks';
import { StepTitle } from './StepHeading';

/** Offers an account. Nobody needs one to go on. */
export function SignInStep({ onDone }: { onDone: () => void }) {
  // Turns false when the login succeeds, and that is what leads on; no code here waits for login
  // itself.
  const isNeeded = !useAuthStore(state => state.isAuthenticated) && outside.serviceUrl !== '';
  const isLoading = useAuthStore(state => state.isLoading);
  const error = useAuthStore(state => state.error);
  // The actions are read without subscribing, as only the three values above need to redraw the
  // screen.
  const { cancelLogin, clearError, login } = authStore.getState();

  // A failure from before is none of this screen's, and none of its own is shown again later.
  useEffect(() => {
    clearError();
    return clearError;
  }, [clearError]);
  useEffect(() => {
    // Called from an effect because it changes the parent's state, which mustn't happen during
    // rendering.
    if (!isNeeded) onDone();
  }, [isNeeded, onDone]);
  // Stands after the hooks, which React needs in the same order on every render.
  if (!isNeeded) return null;
  const Icon = isLoading ? LoaderCircle : LogIn;

  return (
    <div className="flex flex-col items-center text-center">
      <BrandMark size={80} />
      <p className="type-caption mt-8 text-text-2">Almost there</p>
      <div className="mt-2">
        <StepTitle title="Sign in to unlock everything" />
      </div>
      <p className="mt-1 text-balance text-text-2">
        {hasOwnService
          ? 'Drills and deep analysis are waiting for you. Your hands stay on this computer.'
          : 'Drills, deep analysis, and cloud sync — all waiting for you.'}
      </p>
      <Button look="main" className="mt-8 h-11! px-6!" disabled={isLoading} onClick={login}>
        <Icon size={16} strokeWidth={1.75} className={isLoading ? 'animate-spin' : undefined} aria-hidden />
        {isLoading ? 'Signing in...' : 'Sign In'}
      </Button>
      <Button
        look="quiet"
        className="mt-2"
        onClick={() => {
          // The same button cancels and skips. A running login is cancelled before the step is
          // left.
          if (isLoading) cancelLogin();
          onDone();
        }}
      >
        {isLoading ? 'Cancel' : 'Skip for now'}
      </Button>
      <p role="alert" className="type-small mt-4 h-5 text-bad">
        {error && 'Sign in failed. Please try again.'}
      </p>
    </div>
  );
}
