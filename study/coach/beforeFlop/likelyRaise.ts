/*
 * Describes the range behind the last raise before the decision, from the weights lastRaise
 * estimates, when no chart covers that raise and no all-in answer exists. Conditions and named
 * holdings are left to others by returning null.
 */
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { raisesBefore } from '../../preflop/table';
import { theSeat } from '../../seatLabels';
import { type CoachQuestion, OPPONENT } from '../question/coachQuestion';
import { percentOfDeals, rangeWords } from './preflopRanges';
import { lastRaise, type PreflopFacts } from './preflopWorth';

/** "What does he 3-bet there?" where no chart knows his raise. */
export function likelyRaise(
  { hand, decision, question }: Omit<PreflopFacts, 'charts'>,
  allIn: AllInAnswer | null,
): string | null {
  const { subject, actions, condition, isAboutOpponent, holdings, preflop } = question;
  const raise = lastRaise({ hand, decision });
  const count = raisesBefore(hand, decision.actionIndex).length;
  if (!raise || raise.isCharted || allIn || condition || holdings.length > 0) return null;
  // When the question names no number of raises, the last raise is taken as meant. After an open
  // and a 3-bet the count is 2, so a named 1 fits and a named 0 is turned away.
  const isNamed = actions.join() === 'raise' && (preflop?.raises ?? count - 1) === count - 1;
  const isHis = isAboutOpponent || preflop?.seat === OPPONENT || preflop?.seat === raise.seat;
  const isAsked = subject === 'opponentRange' || (isNamed && OF_RAISE.includes(subject));
  if (!isHis || !isAsked) return null;
  const { seat, verb, weights } = raise;
  const wider = hand.playerChips.length === 2 ? ' Between two players it may be some more.' : '';
  return `**Some ${Math.round(percentOfDeals(weights))}% of all hands**, roughly: ${rangeWords(weights)}. No chart knows this raise, so that is what a good player ${verb} from ${theSeat(seat)}.${wider}`;
}
const OF_RAISE: readonly CoachQuestion['subject'][] = ['reply', 'replyHands', 'preflopRange', 'frequency'];
