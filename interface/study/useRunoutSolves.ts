import { useCallback, useEffect, useRef, useState } from 'react';
import { remapArtifactSuits } from './artifactSuits';
import type { RunoutRequest, SolvedRunout } from './nextCard/runoutRequest';
import type { PendingRunout } from './path/solvedPath';
import { artifactForStatus, pageSolves } from './resolveSolve';
import { graphArtifactOf, jobOf } from './solveGraph';
import { isTerminalSolveStatus } from './solverClient';
import { type GraphArtifact, nodeAt, type SolveJob, STREET_WORDS, streetOfBoard } from './solves';
import { studyClient } from './studyClient';
import { studyStore } from './studyStore';

const CONTINUATION_POLL_MS = 1200;

/** Solves the streets that the player asks for. `show` opens the one that he waits for. */
export function useRunoutSolves(decisionKey: string, show: (artifactId: string) => void) {
  const [solved, setSolved] = useState<ReadonlyMap<string, SolvedRunout>>(new Map());
  const [pending, setPending] = useState<PendingRunout | null>(null);
  const wanted = useRef<string | null>(null);

  const drop = useCallback(() => {
    wanted.current = null;
    setPending(null);
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: all of it belongs to one decision
  useEffect(() => {
    drop();
    setSolved(new Map());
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
      const artifact = await solveRunout(request);
      if (!artifact) return; // the player has gone on to another hand
      studyStore.getState().addContinuation(artifact);
      if (wanted.current !== key) return setSolved(known => withRunout(known, request, artifact));
      setSolved(known => withRunout(known, request, artifact));
      drop();
      show(artifact.id);
    } catch (error) {
      const message = (error instanceof Error && error.message) || 'Solve failed';
      if (wanted.current === key) setPending({ ...request, job: runoutJob(request, 'failed', message) });
    }
  };

  return { solved, pending, run, drop };
}

const withRunout = (known: ReadonlyMap<string, SolvedRunout>, request: RunoutRequest, { id, job }: GraphArtifact) =>
  new Map(known).set(request.key, { ...request, artifactId: id, job });

const runoutJob = ({ key }: RunoutRequest, state: SolveJob['state'], message: string) =>
  jobOf({ solve_key: key, state, message, error: state === 'failed' ? message : null });

/** Null when another hand is studied by then: it may share the solve in other suits, and would show this one's cards. */
async function solveRunout(request: RunoutRequest): Promise<GraphArtifact | null> {
  const { handId, graph, playedArtifacts, solverRef } = studyStore.getState();
  const isSameHand = () => String(studyStore.getState().handId) === String(handId);
  const { sourceArtifactId, sourceNodeIndex, sourceAction, card, label, returnSelection } = request;
  const source = graph.artifacts[sourceArtifactId] ?? playedArtifacts[sourceArtifactId];
  const node = nodeAt(source?.job.result?.viewer ?? { nodes: [] }, sourceNodeIndex);
  const closingActionIndex = node?.menu.indexOf(sourceAction) ?? -1;
  if (closingActionIndex < 0) throw new Error('This action is not in the solve');

  const suitMap = solverRef?.suitMap;
  const ask = () =>
    studyClient.continuation({
      parentSolveKey: sourceArtifactId,
      nodeIndex: sourceNodeIndex,
      closingActionIndex,
      runout: card,
      ...(suitMap && { suitMap }),
    });
  let status = await ask().catch(ask);
  while (!isTerminalSolveStatus(status)) {
    await new Promise(resolve => setTimeout(resolve, CONTINUATION_POLL_MS));
    if (!isSameHand()) return null;
    status = await studyClient.status(status.solveKey);
  }
  const artifact = await artifactForStatus(pageSolves, status);
  if (!artifact) throw new Error(status.error?.message || 'Solve failed');
  if (!isSameHand()) return null;
  return {
    ...graphArtifactOf(remapArtifactSuits(artifact, suitMap), status.solveKey),
    parent: {
      artifactId: sourceArtifactId,
      nodeIndex: sourceNodeIndex,
      action: sourceAction,
      runout: card,
      label,
      returnSelection,
    },
  };
}
