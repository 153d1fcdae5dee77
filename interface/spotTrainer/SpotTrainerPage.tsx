/*
 * Turns the query of the address into wishes and hands them to the trainer behind the sign-in
 * gate. If a named concept is marked as coming soon, it leads back to the list of drills instead.
 */
import { useEffect } from 'react';
import { useNavigate, useSearchParams } from 'react-router';
import { DRILL_CONCEPTS } from '../../drills/concepts';
import { SignInGate } from '../drills';
import { SpotTrainer } from './SpotTrainer';
import type { DrillWishes } from './trainerSession';

/** Drills what the address names: "#/drill?concepts=cbet-ip,double-barrel&stackDepth=100bb". */
export function SpotTrainerPage() {
  const [query] = useSearchParams();
  const navigate = useNavigate();
  const wishes = drillWishes(query);
  const named = (wishes.concepts ?? wishes.concept ?? '').split(',');
  const isComing = named.some(slug => DRILL_CONCEPTS.get(slug)?.comingSoon);
  useEffect(() => {
    // Replacing the entry keeps the back button from returning to this address, which would only
    // redirect again.
    if (isComing) navigate('/drills', { replace: true });
  }, [isComing, navigate]);
  if (isComing) return null;
  return (
    <SignInGate>
      <SpotTrainer wishes={wishes} />
    </SignInGate>
  );
}

/** What is empty isn't wished. */
export function drillWishes(query: URLSearchParams): DrillWishes {
  const text = (key: string) => query.get(key) || undefined;
  // " cbet-ip,,double-barrel" becomes "cbet-ip,double-barrel". A lone "," leaves an empty string,
  // which counts as not wished below.
  const concepts = text('concepts')
    ?.split(',')
    .map(slug => slug.trim())
    .filter(Boolean)
    .join();
  // `concept` is read only when no `concepts` are left, so the two never come together.
  return {
    ...(concepts ? { concepts } : { concept: text('concept') }),
    format: text('format'),
    boardTexture: text('boardTexture'),
    highCard: text('highCard'),
    heroPos: text('heroPos')?.toUpperCase(),
    villainPos: text('villainPos')?.toUpperCase(),
    stackDepth: text('stackDepth')?.toLowerCase(),
    startStreet: text('startStreet')?.toLowerCase(),
  };
}
