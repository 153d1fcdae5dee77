/*
 * Shows the invitation to sign in over the decorative chips, with a fan of cards above the
 * heading. The auth store supplies the login action and its state: while it is loading, the button
 * is disabled and shows a spinner, so a second click starts no second login.
 */
import { LoaderCircle } from 'lucide-react';
import { useAuth } from '../../account/authStore';
import { Button } from '../../pieces';
import { ConceptChipCloud } from './ConceptChipCloud';
import { DrillCardsFan } from './DrillCardsFan';

/** Stands in place of the drills until the player is signed in. */
export function DrillSignIn() {
  // The error goes into a paragraph that is rendered even when empty. Its minimum height keeps the
  // layout still when a message appears, and the alert role has it read out.
  const { isLoading, error, login } = useAuth();
  return (
    <div className="relative grid h-full place-items-center overflow-hidden px-6">
      <ConceptChipCloud />
      <section className="relative flex max-w-[420px] flex-col items-center text-center">
        <DrillCardsFan width={260} />
        <h1 className="type-heading mt-6 low:mt-2">
          Sign in to drill<span className="text-accent">.</span>
        </h1>
        <p className="mt-3 text-text-2">
          Practice spots from your library, get instant coaching, and track your patterns over time.
        </p>
        <Button look="main" disabled={isLoading} onClick={login} className="mt-6 h-11! px-6! low:mt-4">
          {isLoading && <LoaderCircle size={16} className="animate-spin" aria-hidden />}
          Sign in to continue
        </Button>
        <p role="alert" className="type-small mt-3 min-h-5 text-bad">
          {error}
        </p>
      </section>
    </div>
  );
}
