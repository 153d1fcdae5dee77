import type { HandRecord } from '../../handHistory/handRecord';
import type { PlayerArchetype } from '../../insights/opponents/archetype';
import { type Counterplay, counterplaysAgainst, mayAdvise } from '../../insights/opponents/counterplay';
import type { Hint } from '../../insights/opponents/hints';
import type { FlopSpot } from '../flopSpot';
import type { HeroDecision } from '../heroDecisions';
import type { AnalysisSnapshot } from '../studyRecords';
import { hintsAt, type SolversActions } from './hintsAt';
import { type PoolStance, poolTendencyOf } from './poolTendency';
import { preflopTagsOf } from './preflopTags';

type OpponentFacts = Pick<AnalysisSnapshot, 'solverTags' | 'villainContext' | 'populationData'>;

/** The best hints come first. */
export type KnownOpponent = { archetype: PlayerArchetype | null; hints: Hint[] };

/** What is known of a decision beside its solve. What the pool does is left out where it's no way to play against this opponent. */
export function opponentFacts(
  hand: HandRecord,
  spot: FlopSpot,
  decision: HeroDecision,
  { archetype, hints }: KnownOpponent,
  actions?: SolversActions,
): OpponentFacts {
  const isPreflop = decision.street === 'preflop';
  const pool = isPreflop ? null : poolTendencyOf(hand, spot, decision);
  const [exploitAdvice, ...others] = hintsAt(hand, spot, decision, hints, actions);
  const isMeant = mayAdvise(ADVISED_BY[pool?.pressure?.stance ?? 'neutral'], counterplaysAgainst(archetype));
  return {
    ...(isPreflop && { solverTags: preflopTagsOf(hand, decision, spot.startStackBb) }),
    ...(exploitAdvice && {
      villainContext: { exploitAdvice, ...(others.length > 0 && { adjustments: others.join(' ') }) },
    }),
    ...(pool && isMeant && { populationData: pool }),
  };
}

/** What follows from how the pool answers. */
const ADVISED_BY: Record<PoolStance, Counterplay[]> = { overfolds: ['bluff'], sticky: ['thinValue'], neutral: [] };
