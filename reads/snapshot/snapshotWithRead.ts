import type { ReadEnvelope } from '../../readWorker/protocol';
import type { DecisionSnapshot } from '../../study/decisionSnapshot';
import { readDecision } from '../readDecision';
import { solverBlockForSnapshot } from './solverBlockForSnapshot';

type Read = Pick<ReadEnvelope, 'chain' | 'nodeRead' | 'tags' | 'tagBlock'>;

/** A decision with what was read of it on this computer. Figures that came with it stay. */
export function snapshotWithRead(snapshot: DecisionSnapshot, { chain, nodeRead, tags, tagBlock }: Read) {
  const solver = snapshot.solver ?? (tagBlock && nodeRead ? solverBlockForSnapshot(tagBlock, nodeRead) : undefined);
  // The reads speak of the same bet.
  const bet = chain && readDecision(chain).truths.bet;
  const blockerImpact = solver?.blockerImpact && bet && { ...solver.blockerImpact, callsBlockedPct: bet.blocked * 100 };
  return { ...snapshot, solver: blockerImpact ? { ...solver, blockerImpact } : solver, solverTags: tags ?? [] };
}
