/*
 * Offers a button that starts the analysis, or a spinning disabled one while it runs. Whether a
 * user is signed in is looked up at the click, so the button doesn't need to follow the account.
 */
import { LoaderCircle, Sparkles } from 'lucide-react';
import { useState } from 'react';
import { authStore } from '../../account/authStore';
import { SignInPrompt } from '../../account/SignInPrompt';
import { Button } from '../../pieces/Button';

type AnalyzeButtonProps = { isRunning: boolean; onAnalyze: () => void };

/** Has the hand analysed. Who isn't signed in is asked to do that first, and then presses again. */
export function AnalyzeButton({ isRunning, onAnalyze }: AnalyzeButtonProps) {
  // Signing in closes nothing here and starts no analysis; the prompt reports back through
  // onClose.
  const [isSignInOpen, setSignInOpen] = useState(false);
  if (isRunning) {
    return (
      <Button disabled>
        <LoaderCircle size={16} strokeWidth={1.75} className="animate-spin" aria-hidden />
        Analyzing...
      </Button>
    );
  }
  return (
    <>
      <Button
        look="main"
        icon={Sparkles}
        onClick={() => (authStore.getState().user ? onAnalyze() : setSignInOpen(true))}
      >
        Analyze
      </Button>
      <SignInPrompt isOpen={isSignInOpen} onClose={() => setSignInOpen(false)} />
    </>
  );
}
