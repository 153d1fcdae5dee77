import type { SolveGraph } from '../study/solves';
import type { NodeRead } from './ranges/nodeRead';
import type { NextStreetEquity } from './record/heroEquity';
import type { StepChainRecord } from './record/stepChainRecord';
import type { StepChain } from './steps/stepChain';
import type { SolverTag } from './tags/solverTag';
import type { TagBlock } from './tags/tagBlock';

/** What the page tells the worker. A graph has no answer; it replaces the one before and all that was read from it. */
export type LedgerMessage = LedgerGraphMessage | LedgerBuildMessage;

export type LedgerGraphMessage = {
  type: 'graph';
  graph: SolveGraph;
  /** 10 where the page knows none. */
  bbSizeChips?: number;
};

export type LedgerBuildMessage = {
  type: 'build';
  /** Comes back with every answer. */
  requestId: number;
  activeArtifactId: string;
  nodeIndex: number;
  /** Written as the solve writes it. Without one the whole range is read. */
  combo?: string | null;
};

/**
 * A question about a combo has one answer. The first about a whole range has two: the range itself, and a moment later the
 * same with its tags. A repeated one has one.
 */
export type LedgerResultMessage = { type: 'result'; requestId: number; envelope: ReadEnvelope };

export type ReadEnvelope = {
  /** Why the combo plays as it does. */
  chain: StepChain | null;
  /** Everything that the chain is told from. */
  record: StepChainRecord | null;
  nextStreet: NextStreetEquity | null;
  nodeRead: NodeRead | null;
  /** Left out, like the block, where nothing could be read. */
  tags?: SolverTag[] | null;
  tagBlock?: TagBlock | null;
  /** "fast" is a provisional answer. This worker gives none, but the page can show them. */
  stage: 'fast' | 'deep';
  evAvailable: boolean;
  elapsedMs: number;
  failReason?: string;
};
