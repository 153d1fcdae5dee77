import { useMemo } from 'react';
import { capitalized } from '../../../words/forms';
import { comingDecision, formatDecisionLabel, getHandDecisions, type HandDecision, useReplay } from '../../replay';

/** The decisions of the hand in view, and the one that comes next: null once the player's own question is all that is left. */
export function useHandDecisions() {
  const hand = useReplay(({ hand }) => hand);
  const decision = useReplay(replay => comingDecision(replay).decision);
  const decisions = useMemo(() => (hand ? getHandDecisions(hand) : []), [hand]);
  return { decisions, at: decision ? decisions.indexOf(decision) : decisions.length, decision };
}

/** "BTN decision · Flop" */
export const decisionTitle = ({ seat, street }: HandDecision) =>
  `${(seat || 'Villain').toUpperCase()} decision · ${capitalized(street)}`;

/** "You raise to 9bb", "BTN calls 2.5bb" */
export function decisionSentence(decision: HandDecision): string {
  const label = formatDecisionLabel(decision);
  if (decision.hero) return `You ${label.charAt(0).toLowerCase()}${label.slice(1)}`;
  return `${decision.seat || 'Villain'} ${label.toLowerCase().replace(/^\w+/, verb => `${verb}s`)}`;
}
