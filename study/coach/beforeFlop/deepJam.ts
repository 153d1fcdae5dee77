import type { HandRecord } from '../../../handHistory/handRecord';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { deepJamAt } from '../../allIn/deepJam';
import type { AskedDecision } from '../decisionSpot';
import type { AskedSubject, CoachQuestion } from '../question/coachQuestion';
import type { Equities } from './preflopWorth';

/** "Does he fold AK if I jam over his 4-bet?" What that all-in is worth with many chips. Null for any other question. */
export function deepJamAsked(
  question: CoachQuestion,
  hand: HandRecord,
  decision: AskedDecision,
  equities: Equities | null,
): AllInAnswer | null {
  return equities && decision.street === 'preflop' && isOfOwnJam(question, decision)
    ? deepJamAt(hand, decision.actionIndex, equities)
    : null;
}

function isOfOwnJam({ subject, condition, actions, isAboutOpponent }: CoachQuestion, { action }: AskedDecision) {
  if (condition?.by === 'player') return condition.action === 'all-in';
  // "Is it a flip when he calls?" beside the all-in that he has made
  const hasJammed = action.allin && action.type === 'raise';
  const isOfCall = condition ? condition.action === 'call' : OF_CALLERS.includes(subject) && actions.includes('call');
  if (hasJammed && isOfCall) return true;
  return !condition && !isAboutOpponent && actions.includes('all-in');
}
const OF_CALLERS: readonly AskedSubject[] = ['reply', 'replyHands', 'standing', 'hisReason', 'hisVerdict'];
