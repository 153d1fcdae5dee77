import type { HandRecord } from '../../handHistory/handRecord';
import type { FlopSpot } from '../flopSpot';
import type { HeroDecision } from '../heroDecisions';
import type { AnalysisSnapshot } from '../studyRecords';
import { poolTendencyOf } from './poolTendency';
import { preflopTagsOf } from './preflopTags';

type OpponentFacts = Pick<AnalysisSnapshot, 'solverTags' | 'villainContext' | 'populationData'>;

/** What is known of a decision beside its solve. `tendencies` are sentences about the opponent, the best first. */
export function opponentFacts(
  hand: HandRecord,
  spot: FlopSpot,
  decision: HeroDecision,
  [exploitAdvice, ...others]: readonly string[],
): OpponentFacts {
  const isPreflop = decision.street === 'preflop';
  const populationData = isPreflop ? null : poolTendencyOf(hand, spot, decision);
  return {
    ...(isPreflop && { solverTags: preflopTagsOf(hand, decision, spot.startStackBb) }),
    ...(exploitAdvice && {
      villainContext: { exploitAdvice, ...(others.length > 0 && { adjustments: others.join(' ') }) },
    }),
    ...(populationData && { populationData }),
  };
}
