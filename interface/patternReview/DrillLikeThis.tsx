/*
 * Turns a reviewed example into a drill signature and offers a button that starts a drill from it.
 * A start that fails comes back as a key into FAILURES and is told in a toast.
 */
import { Dumbbell } from 'lucide-react';
import { useEffect } from 'react';
import { type StartFailure, useSignatureDrill } from '../drillPlay';
import type { LeakPattern, LeakPatternExample } from '../patterns';
import { Button } from '../pieces/Button';
import { useToast } from '../toasts';
import { exampleSignature } from './exampleSignature';

const FAILURES: Record<StartFailure, string> = {
  nothing: 'No hands like this can be dealt yet. Try it again in a minute.',
  failed: 'Could not start this drill. Try again.',
};

/** Leads from a mistake to a drill against it. */
export function DrillLikeThis({ pattern, example }: { pattern: LeakPattern; example: LeakPatternExample }) {
  const { startingKey, failure, start } = useSignatureDrill();
  const toasts = useToast();
  useEffect(() => {
    if (failure) toasts.error(FAILURES[failure]);
  }, [failure, toasts]);
  // Worked out after the hooks, so the early return below never changes how many of them run.
  // Without exactly two hero cards and at least three board cards it is null, and no button is
  // drawn.
  const signature = exampleSignature(pattern, example);
  if (!signature) return null;
  return (
    <Button look="main" icon={Dumbbell} disabled={startingKey !== null} onClick={() => start(signature)}>
      Drill this
    </Button>
  );
}
