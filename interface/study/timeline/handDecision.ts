import { useMemo } from 'react';
import { capitalized } from '../../../words/forms';
import { findDecisionAt, formatDecisionLabel, getHandDecisions, type HandDecision, useReplay } from '../../replay';

/** The decisions of the hand in view, and the one that comes next. */
export function useHandDecisions() {
  const hand = useReplay(({ hand }) => hand);
  const scriptIndex = useReplay(({ currentActionIndex }) => currentActionIndex);
  const decisions = useMemo(() => (hand ? getHandDecisions(hand) : []), [hand]);
  const at = decisions.length > 0 ? findDecisionAt(decisions, scriptIndex) : -1;
  return { decisions, at, decision: decisions[at] ?? null };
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
