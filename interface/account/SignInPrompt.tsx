import { LoaderCircle } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Button, Dialog, Emblem } from '../pieces';
import { authStore, useAuthStore } from './authStore';

type SignInPromptProps = { isOpen: boolean; onClose: () => void; title?: string; lead?: string };

/** Stands before what only a signed-in player can have. */
export const SignInPrompt = ({
  isOpen,
  onClose,
  title = 'Sign in to analyze hands',
  lead = 'Create a free account to go on analyzing hands, and to save and review them.',
}: SignInPromptProps) => (
  <Dialog isOpen={isOpen} onClose={onClose} icon={<Emblem />} title={title} lead={lead}>
    <SignInButtons onSignedIn={onClose} />
  </Dialog>
);

function SignInButtons({ onSignedIn }: { onSignedIn: () => void }) {
  const isLoading = useAuthStore(state => state.isLoading);
  const [hasFailed, setFailed] = useState(false);
  // Heard at once, since the sidebar tells the failure too and then forgets it. Who gives up himself causes none.
  useEffect(
    () =>
      authStore.subscribe(
        ({ error }) => error,
        error => error && setFailed(true),
      ),
    [],
  );

  // The sign-in may have begun at another place.
  useEffect(
    () =>
      authStore.subscribe(
        ({ isAuthenticated }) => isAuthenticated,
        isSignedIn => isSignedIn && onSignedIn(),
      ),
    [onSignedIn],
  );

  function signIn() {
    setFailed(false);
    void authStore.getState().login();
  }
  return (
    <div className="flex flex-col gap-2">
      <Button look="main" disabled={isLoading} onClick={signIn} data-first>
        {isLoading && <LoaderCircle size={16} className="animate-spin" aria-hidden />}
        {isLoading ? 'Signing in...' : 'Create Free Account'}
      </Button>
      <Button disabled={isLoading} onClick={signIn}>
        I already have an account
      </Button>
      <p role="alert" className="type-small min-h-5 text-center text-bad">
        {hasFailed && 'Sign in failed. Please try again.'}
      </p>
    </div>
  );
}
