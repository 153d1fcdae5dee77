import type { Card } from '../../poker/cards';
import type { StreetArtifact } from '../../solver/street';

/** Solved streets. They refuse in a form of their own, `SolveRefusal`. */
export type SolvesService = {
  'GET /v1/solves/:key': { answer: SolveState };
  'GET /v1/artifacts/:key': { answer: StreetArtifact | StoredArtifact };
  /** The next street after an action that closes one. Answered at once: the solve itself takes its time. */
  'POST /v1/solves/continuation': { body: ContinuationRequest; answer: SolveState };
};

export type SolveRefusal = { error: { code: string; message: string } };

export type SolveState = {
  solve_key: string;
  status: 'queued' | 'running' | 'ready' | 'failed';
  /** From 0 to 1. */
  progress: number;
  error: { code: string; message: string } | null;
};

/** A large artifact lies at another address, which needs no token and lasts an hour. */
export type StoredArtifact = { url: string; solveKey: string; bytes: number; expiresAt: string };

export type ContinuationRequest = {
  parent_solve_id: string;
  closing_node_index: number;
  /** Its place in the menu of that node. */
  closing_action_index: number;
  runout: Card;
  /** From the suits of the solve to those of the hand, in which `runout` is given. */
  suitMap?: Record<string, string>;
};
