/*
 * Reads a call's price and the name of hero's hand from fields that may come in several forms,
 * taking the first usable one.
 */
import type { DecisionPotOdds, DecisionSnapshot } from '../../../study/decisionSnapshot';
import { wordsOf } from '../decision/handFeatureLabel';

/** What a call needs, in percent. */
export function requiredEquityPercent(potOdds: DecisionPotOdds | number | null | undefined): number | null {
  // A bare number is already a percentage and passes unchanged.
  if (typeof potOdds === 'number') return potOdds;
  const { requiredEquity, impliedOddsPercentage, potOdds: price } = potOdds ?? {};
  // Fractions are scaled, so 0.25 becomes 25, and 0 stays 0 instead of falling through.
  if (requiredEquity !== undefined) return requiredEquity * 100;
  return impliedOddsPercentage ?? (typeof price === 'number' ? price * 100 : null);
}

/** "Top Pair" */
export function heroHandClassLabel(snapshot: DecisionSnapshot | null | undefined): string | null {
  const { handFeatures, archetype } = snapshot?.solver?.comboStrategy ?? {};
  // The pair's subtype is the most exact name, so it goes first. A plain high card is passed over
  // in favour of the archetype's name.
  if (handFeatures?.pairSubtype) return wordsOf(handFeatures.pairSubtype);
  if (handFeatures?.madeTier && handFeatures.madeTier !== 'HighCard') return handFeatures.madeTier;
  return archetype?.displayName || (archetype?.pairSubtype ? wordsOf(archetype.pairSubtype) : null);
}
