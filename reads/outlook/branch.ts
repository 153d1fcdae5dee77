/*
 * Chooses between two branch builders by decision.isFacing: the faced one works from the decision
 * and buckets alone, while the open one also gets lookAhead, which may be null.
 */
import type { RangeBucketRow } from '../range/rangeBuckets';
import type { ReadDecision } from '../readDecision';
import { buildFacedBranch, type FacedBranch } from './facedBranch';
import type { LookAhead } from './nextCards';
import { buildOpenBranch, type OpenBranch } from './openBranch';

/** What each of the player's ways leads to. */
export type Branch = OpenBranch | FacedBranch;

export const buildBranch = (decision: ReadDecision, buckets: readonly RangeBucketRow[], lookAhead: LookAhead | null) =>
  decision.isFacing ? buildFacedBranch(decision, buckets) : buildOpenBranch(decision, buckets, lookAhead);
