import { isSizedAggression } from '../../../poker/actionCodes';
import type { AskedDecision } from '../decisionSpot';
import { BEFORE } from '../decisionsAsked';
import type { CoachQuestion } from '../question/coachQuestion';
import { AFTER } from './nextStreetAsked';

/**
 * "Does checking the turn invite that bet?" Who checks behind is bet into on the next street: how often the other one does so there, and
 * how often he would have done so after a bet. Any other question stays as it is.
 */
export function ofInvitedBet(
  question: CoachQuestion,
  decisions: readonly AskedDecision[],
  inView: AskedDecision,
): CoachQuestion[] {
  const { subject, actions, condition, streets } = question;
  const isOfBet =
    subject === 'bluffs' || (subject === 'reply' && actions.length > 0 && actions.every(isSizedAggression));
  if (!isOfBet || condition?.by !== 'player' || condition.action !== 'check') return [question];
  const named = condition.street ?? streets[0];
  const checked = decisions.findLast(
    ({ street, action, input }) =>
      action.type === 'check' && input.next_to_act === 'ip' && (!named || street === named || street === BEFORE[named]),
  );
  const next = checked && decisions.find(({ street }) => BEFORE[street] === checked.street);
  if (!next) return ofCheckToCome();
  const there = { ...question, streets: [next.street], card: null, follows: null };
  const afterBet = { ...condition, action: 'bet', size: null, street: checked.street, isInstead: true } as const;
  return [
    { ...there, subject: 'bluffs', condition: null },
    { ...there, subject: 'reply', actions: ['bet'], condition: afterBet },
  ];

  /** "How often does he bluff if I check?" Where a check ends the street, he does so on the next one. */
  function ofCheckToCome(): CoachQuestion[] {
    const isLast = ({ input }: AskedDecision) => input.next_to_act === 'ip' && !input.potOdds.isFacingBet;
    const canEnd = (one: AskedDecision) => isLast(one) && (!named || one.street === named);
    const ending = canEnd(inView) ? inView : (decisions.findLast(canEnd) ?? inView);
    const { street } = ending;
    const later = AFTER[street];
    return later && isLast(ending) && (canEnd(inView) || named)
      ? [{ ...question, streets: [later], condition: { ...condition!, street } }]
      : [question];
  }
}
