import { isSizedAggression } from '../../../poker/actionCodes';
import type { AskedDecision } from '../decisionSpot';
import { isWholeHand } from '../decisionsAsked';
import type { CoachQuestion } from '../question/coachQuestion';
import { AFTER, OPEN } from './nextStreetAsked';

/** "If I check the flop and he bets, how many streets do I call?" There is the first call, and the one against his next bet. */
export function callsInARow(question: CoachQuestion): CoachQuestion[] {
  const { condition, actions } = question;
  const first = condition?.after?.street ?? condition?.street;
  const next = first && AFTER[first];
  const isHisBet = condition?.by === 'opponent' && isSizedAggression(condition.action);
  if (!next || !isHisBet || !isWholeHand(question) || actions.join() !== 'call') return [question];
  const after = { ...OPEN, action: 'call', size: condition.size } as const;
  return [
    { ...question, streets: [first] },
    { ...question, streets: [next], condition: { ...condition, action: 'bet', size: null, street: next, after } },
  ];
}

/** "Call and then?" asks for the street after it. */
export function afterOwnCall(question: CoachQuestion, { street, row }: AskedDecision): CoachQuestion {
  const { subject, condition, actions, streets, card } = question;
  const next = AFTER[street];
  const isCall = condition?.by === 'player' && condition.action === 'call' && !condition.isTold;
  const isOpen = actions.length === 0 && !card && streets.every(one => one === street) && row.played === '';
  return subject === 'choice' && isCall && isOpen && next ? { ...question, streets: [next] } : question;
}

export const LATER_FOLD =
  "**A later fold doesn't make the call wrong.** He won't always bet again, and what you lose when he does is counted in the call.";

export const isOfLaterFold = ({ subject, condition, actions }: CoachQuestion): boolean =>
  subject === 'comparison' && actions.includes('call') && condition?.by === 'player' && condition.action === 'fold';

/** "Why did I call the flop if I fold the turn anyway?" There is the call, and how often he checks the next street. */
export function callToFold(question: CoachQuestion, decisions: readonly AskedDecision[]): CoachQuestion[] {
  if (!isOfLaterFold(question)) return [question];
  const call = { ...question, condition: null };
  const next = question.streets[0] && AFTER[question.streets[0]];
  const checks = { ...call, subject: 'reply', actions: ['check'], isAboutOpponent: true, isPast: false } as const;
  return decisions.some(({ street }) => street === next)
    ? [call, { ...checks, actions: ['check'], streets: [next!] }]
    : [call];
}
