import { isSizedAggression } from '../../../poker/actionCodes';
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
