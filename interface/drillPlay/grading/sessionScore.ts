import type { DrillPlaySummary } from '../../../bridge/service';
import { LEAST_DECISIONS } from '../../../insights/findings/chance';

/** The grade of a session of whole hands, or a mean of its hands' grades. Too few decisions have none. */
export const scoreIfTelling = <Score>(summary: DrillPlaySummary | null | undefined, score: Score): Score | null =>
  (summary?.accuracyBuckets?.decisionCount ?? LEAST_DECISIONS) >= LEAST_DECISIONS ? score : null;
