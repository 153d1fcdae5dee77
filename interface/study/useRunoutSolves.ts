/*
 * Solves runouts on request and tracks them in two states: `solved`, a map by request key that
 * holds each finished one, and `pending`, the single one that is running or has failed. A request
 * passes through `run`, which awaits the solver, adds the artifact to the study store and the map,
 * and calls `show` if that key is still the wanted one. A new `decisionKey` empties both states.
 */
import { useCallback, useEffect, useRef, useState } from 'react';
import { type GraphArtifact, type SolveJob, STREET_WORDS, streetOfBoard } from '../../study/solves';
import type { RunoutRequest, SolvedRunout } from '../solves/runoutRequest';
import { jobOf } from '../solves/solveGraph';
import { solveRunout } from '../solves/solveRunout';
import { useStudyStore } from '../solves/studyStore';
import type { PendingRunout } from './path/solvedPath';

/** Solves the streets that the player asks for. `show` opens the one that he waits for. */
export function useRunoutSolves(decisionKey: string, show: (artifactId: string) => void) {
  const study = useStudyStore();
  const [solved, setSolved] = useState<ReadonlyMap<string, SolvedRunout>>(new Map());
  const [pending, setPending] = useState<PendingRunout | null>(null);
  // A ref and not state, because a `run` that is still awaiting has to read the key as it is now,
  // not as it was at the render that started it.
  const wanted = useRef<string | null>(null);

  const drop = useCallback(() => {
    wanted.current = null;
    setPending(null);
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: all of it belongs to one decision
  useEffect(() => {
    drop();
    setSolved(new Map());
    // This also runs on unmount, so a solve that ends later neither opens its artifact nor reports
    // a failure.
    return () => {
      wanted.current = null;
    };
  }, [decisionKey, drop]);

  const run = async (request: RunoutRequest) => {
    const { key, card, root } = request;
    const street = STREET_WORDS[streetOfBoard(root.board)].toLowerCase();
    wanted.current = key;
    setPending({ ...request, job: runoutJob(request, 'running', `Solving the ${street} on ${card}`) });
    try {
      const artifact = await solveRunout(study, request);
      if (!artifact) return; // the player has gone on to another hand
      study.getState().addContinuation(artifact);
      setSolved(known => withRunout(known, request, artifact));
      // If A is asked for and then B, A's result is still kept in `solved`, but B stays pending
      // and only B is shown.
      if (wanted.current !== key) return;
      drop();
      show(artifact.id);
    } catch (error) {
      const message = (error instanceof Error && error.message) || 'Solve failed';
      if (wanted.current === key) setPending({ ...request, job: runoutJob(request, 'failed', message) });
    }
  };

  return { solved, pending, run, drop };
}

/**
 * Copies the map, since React skips the render when a state setter gets the same object back.
 */
const withRunout = (known: ReadonlyMap<string, SolvedRunout>, request: RunoutRequest, { id, job }: GraphArtifact) =>
  new Map(known).set(request.key, { ...request, artifactId: id, job });

const runoutJob = ({ key }: RunoutRequest, state: SolveJob['state'], message: string) =>
  jobOf({ solve_key: key, state, message, error: state === 'failed' ? message : null });
