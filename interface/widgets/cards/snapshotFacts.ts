import type { DecisionPotOdds, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { wordsOf } from '../decision/handFeatureLabel';

/** In percent. Null where nobody has worked it out. */
export function snapshotEquityPercent(snapshot: DecisionSnapshot | null | undefined): number | null {
  const equity = snapshot?.solver?.handFeatures?.equityVsRange;
  if (!equity) return null;
  return equity > 1 ? equity : equity * 100; // some analyses tell a fraction
}

/** What a call needs, in percent. */
export function requiredEquityPercent(potOdds: DecisionPotOdds | number | null | undefined): number | null {
  if (typeof potOdds === 'number') return potOdds;
  const { requiredEquity, impliedOddsPercentage, potOdds: price } = potOdds ?? {};
  if (requiredEquity !== undefined) return requiredEquity * 100;
  return impliedOddsPercentage ?? (typeof price === 'number' ? price * 100 : null);
}

/** "Top Pair" */
export function heroHandClassLabel(snapshot: DecisionSnapshot | null | undefined): string | null {
  const { handFeatures, archetype } = snapshot?.solver?.comboStrategy ?? {};
  if (handFeatures?.pairSubtype) return wordsOf(handFeatures.pairSubtype);
  if (handFeatures?.madeTier && handFeatures.madeTier !== 'HighCard') return handFeatures.madeTier;
  return archetype?.displayName || (archetype?.pairSubtype ? wordsOf(archetype.pairSubtype) : null);
}

/** "FLOP" */
export const streetOf = (snapshot: DecisionSnapshot | null | undefined) =>
  (snapshot?.snapshotInput?.street ?? snapshot?.street ?? '').toUpperCase();

export const isCallOrFold = (snapshot: DecisionSnapshot) =>
  snapshot.snapshotInput?.decisionContext?.decision_type === 'call_fold_decision';
