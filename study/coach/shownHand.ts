import type { HandRecord } from '../../handHistory/handRecord';
import { orderedCombo } from '../../solver/hands';
import { normalizePositionName } from '../seatLabels';
import type { CoachQuestion } from './question/coachQuestion';
import { SHOWN } from './question/holdings';

/**
 * "What was he doing with that?" names the hand that he showed, and "Was I ahead?" is first of all about that one. `opponent` is the one
 * of the decision in view.
 */
export function withShownHand(question: CoachQuestion, { spoilers }: HandRecord, opponent: string): CoachQuestion[] {
  const { subject, holdings, condition, isPast } = question;
  const his = spoilers.find(({ pos }) => normalizePositionName(pos) === normalizePositionName(opponent)) ?? spoilers[0];
  const shown = his && orderedCombo(his.cards.card1 + his.cards.card2);
  if (holdings.includes(SHOWN)) {
    const named = holdings.flatMap(holding => (holding === SHOWN ? (shown ?? []) : holding));
    // Without one all that he does it with is told.
    const isOpen = named.length === 0 && subject === 'reply';
    return [{ ...question, holdings: named, subject: isOpen ? 'replyHands' : subject }];
  }
  const isOfMatch = subject === 'equity' && isPast && holdings.length === 0 && condition === null;
  return shown && isOfMatch ? [{ ...question, holdings: [shown] }, question] : [question];
}
