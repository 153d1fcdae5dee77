/*
 * Answers requests for the state of a solve, for its artifact, and for the street that follows one
 * of its closing actions. An artifact goes from the store, through the unpacking where it is
 * packed, into the reply itself or out through the storage. A continuation takes a stored parent,
 * derives the next problem from it and puts that in the queue, whose state is the answer.
 */
import type { ContinuationRequest, SolveRefusal, StoredArtifact } from '../../bridge/service';
import { FULL_DECK } from '../../poker/cards';
import type { StreetArtifact } from '../../solver/street';
import { renameSuits, reverseSuits, type SuitMap } from '../../solver/suits';
import { Answer, type Endpoints, forUser, ZippedJson } from '../ground/http';
import type { Storage } from '../ground/storage';
import { isPacked } from './packedSolve';
import type { SolveQueue } from './solveQueue';
import type { Solver } from './solver';
import { RANK, type Solves } from './solves';
import type { StudyCalls } from './studyCalls';

type Parts = { solves: Solves; queue: SolveQueue; solver: Solver; calls: StudyCalls; storage: Storage };

/** A larger artifact is fetched from the storage. */
const LARGEST_INLINE_BYTES = 1_000_000;

/** Solved streets, and the streets that somebody wants to see next. */
export const solveEndpoints = ({ solves, queue, solver, calls, storage }: Parts): Endpoints => ({
  'GET /v1/solves/:key': forUser(({ params }) => queue.stateOf(params.key!) ?? NO_SOLVE),

  'GET /v1/artifacts/:key': forUser(async ({ params }) => {
    const solveKey = params.key!;
    const stored = solves.readArtifact(solveKey);
    // A key that the queue knows but that has no artifact yet, or whose solve failed, gets a
    // different code from a key that nobody ever asked for.
    if (!stored) return queue.stateOf(solveKey) ? NOT_READY : NO_SOLVE;
    solver.prepare(); // who reads a solve may soon want the next street
    const { artifactBytes: bytes } = stored;
    const artifact = await zippedArtifact(stored.artifact, calls);
    // `bytes` counts the JSON text before zipping, so the limit is about what the reader has to
    // parse, not about what is sent.
    if (bytes <= LARGEST_INLINE_BYTES) return new ZippedJson<StreetArtifact | StoredArtifact>(artifact);
    return { solveKey, bytes, ...storage.lend(() => artifact) };
  }),

  'POST /v1/solves/continuation': forUser(async ({ body }) => {
    // The cast checks nothing. A missing field turns into the text "undefined" or into NaN in the
    // conversions below.
    const { parent_solve_id, closing_node_index, closing_action_index, runout, suitMap } =
      body as Partial<ContinuationRequest>;
    const parent = solves.readArtifact(String(parent_solve_id));
    if (!parent) return NO_SOLVE;
    // The runout comes in the suits that the asker sees, and the parent is stored in its own. If
    // the map turns spades into hearts, Ah has to become As again.
    const card = suitMap ? renameSuits(String(runout), reverseSuits(suitMap as SuitMap)) : String(runout);
    if (!FULL_DECK.includes(card)) return refuseSolve(400, 'NO_CARD', `${runout} is no card`);
    const nodeIndex = Number(closing_node_index);
    const actionIndex = Number(closing_action_index);
    try {
      const problem = await calls.continueSolve(parent.artifact, { nodeIndex, actionIndex, card });
      // The request answers with a key before anything is solved, so this state is usually queued
      // or running.
      if (problem) return queue.stateOf(queue.request(problem, RANK.watched))!;
    } catch (error) {
      // Anything can be asked for, but the thread that reads solves can fail as well.
      console.warn(`[LocalService] The solve ${parent_solve_id} could not be continued:`, error);
      return refuseSolve(400, 'NO_CONTINUATION', 'This action and this card lead to no next street.');
    }
    // Without a problem there is nothing to hash, so the key is put together from the question:
    // parent abc, node 4, action 1 and Ts give abc-4-1-Ts. Asking again leads to the same key.
    const key = [parent_solve_id, nodeIndex, actionIndex, card].join('-');
    solves.fail(key, { code: 'NO_BETTING', message: 'No betting is left.' });
    return queue.stateOf(key)!;
  }),
});

/** A packed solve is written out again: that takes a moment. */
const zippedArtifact = async (artifact: Buffer, calls: StudyCalls) =>
  isPacked(artifact) ? Buffer.from(await calls.unpackSolve(artifact)) : artifact;

const refuseSolve = (status: number, code: string, message: string) =>
  new Answer<SolveRefusal>(status, { error: { code, message } });

/**
 * Both refusals are 404, so only the code tells them apart. They are built once and shared by all
 * requests.
 */
const NO_SOLVE = refuseSolve(404, 'SOLVE_NOT_FOUND', 'There is no such solve.');
const NOT_READY = refuseSolve(404, 'SOLVE_NOT_READY', 'This solve is not finished.');
