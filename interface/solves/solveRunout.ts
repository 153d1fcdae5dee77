/*
 * Gets the next street after a closing action and a card, and puts it into the study. `openRunout`
 * shows a street that is there already, or else marks the request as pending and lets
 * `solveRunout` ask the service, poll until the solve ends and download it. The study's store is
 * shared and can change during each wait, so both functions look at it again before they act on a
 * result.
 */
import { type GraphArtifact, nodeAt, type SolveJob, STREET_WORDS, streetOfBoard } from '../../study/solves';
import { streetWithCard } from './actionLead';
import { remapArtifactSuits } from './artifactSuits';
import { artifactForStatus, pageSolves } from './resolveSolve';
import type { RunoutRequest } from './runoutRequest';
import { graphArtifactOf, jobOf, solveOf } from './solveGraph';
import { isTerminalSolveStatus } from './solverClient';
import { studyClient } from './studyClient';
import type { Study } from './studyStore';

const CONTINUATION_POLL_MS = 1200;

/** Shows the street that comes with a card. It is solved first, unless it is there, and opens if the player has waited for it. */
export async function openRunout(study: Study, request: RunoutRequest) {
  const { sourceArtifactId: artifactId, sourceNodeIndex: nodeIndex, sourceAction: action, card, root } = request;
  const { goTo, setPendingRunout, addContinuation } = study.getState();
  // A card that was solved before needs neither a request nor a pending state.
  const known = streetWithCard({ artifactId, nodeIndex, action }, card, study.getState());
  if (known) return goTo({ to: 'street', artifactId: known.id });

  const street = STREET_WORDS[streetOfBoard(root.board)].toLowerCase();
  const pending = { ...request, job: runoutJob(request, 'running', `Solving the ${street} on ${card}`) };
  setPendingRunout(pending);
  try {
    const artifact = await solveRunout(study, request);
    if (artifact) addContinuation(artifact, pending); // or the player has gone on to another hand
  } catch (error) {
    const message = (error instanceof Error && error.message) || 'Solve failed';
    // The object itself serves as the mark of this request: if another one has become pending
    // meanwhile, its state must not be overwritten by this failure.
    if (study.getState().pendingRunout === pending)
      setPendingRunout({ ...request, job: runoutJob(request, 'failed', message) });
  }
}

const runoutJob = ({ key }: RunoutRequest, state: SolveJob['state'], message: string) =>
  jobOf({ solve_key: key, state, message, error: state === 'failed' ? message : null });

/**
 * Has the next street solved and waits for it.
 * Null when another hand is studied by then: it may share the solve in other suits, and would show this one's cards.
 */
export async function solveRunout(study: Study, request: RunoutRequest): Promise<GraphArtifact | null> {
  // Taken before the first wait, so that the later comparisons and the suits refer to the hand
  // that asked.
  const { handId, solverRef } = study.getState();
  const isSameHand = () => String(study.getState().handId) === String(handId);
  const { sourceArtifactId, sourceNodeIndex, sourceAction, card, label, returnSelection } = request;
  const source = solveOf(study.getState(), sourceArtifactId);
  const node = nodeAt(source?.job.result?.viewer ?? { nodes: [] }, sourceNodeIndex);
  // The service is told the place of the action in the menu, not its code. A missing node and a
  // missing action both end as -1.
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
  // Whatever the first failure was, the request is sent once more; a second failure goes to the
  // caller.
  let status = await ask().catch(ask);
  while (!isTerminalSolveStatus(status)) {
    await new Promise(resolve => setTimeout(resolve, CONTINUATION_POLL_MS));
    // Checked right after the pause, which spares a request for a hand that has been left.
    if (!isSameHand()) return null;
    status = await studyClient.status(status.solveKey);
  }
  // Null here means that the solve failed, since the loop ends with `ready` or `failed`.
  const artifact = await artifactForStatus(pageSolves, status);
  if (!artifact) throw new Error(status.error?.message || 'Solve failed');
  // The download was another wait, so the hand may have changed again. The artifact stays in the
  // cache in its own suits; the remapping below is for this hand alone.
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
