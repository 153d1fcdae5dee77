import type { HandRecord } from '../../../handHistory/handRecord';
import { normalizePositionName } from '../../seatLabels';
import { type AskedDecision, opponentIn } from '../decisionSpot';
import { type AskedSubject, type CoachQuestion, OPPONENT } from '../question/coachQuestion';

const ownSeatOf = (hand: HandRecord) => normalizePositionName(hand.playerChips[hand.info.heroSeatIndex]!.pos);

/** "Why does UTG check so much there?" Who sits there himself asks for his own range. Null for any other question. */
export function ownSeatMeant({ subject, isAboutOpponent, seat }: CoachQuestion, hand: HandRecord) {
  const isOfOwn = isAboutOpponent && seat === ownSeatOf(hand);
  const asked = subject === 'hisReason' ? 'rangeAdvantage' : OF_HIS_RANGE.includes(subject) ? 'bettingRange' : null;
  return isOfOwn && asked
    ? ({ subject: asked, isAboutOpponent: false, seat: null, preflop: null, holdings: [] as string[] } as const)
    : null;
}
const OF_HIS_RANGE: readonly AskedSubject[] = ['reply', 'replyHands', 'opponentRange'];

/** Nobody is answered with the play of another. Null for a question about the two players of this decision. */
export function seatOutside(question: CoachQuestion, hand: HandRecord, { input }: AskedDecision) {
  const { isAboutOpponent, condition, preflop } = question;
  const opponent = opponentIn(input);
  const own = ownSeatOf(hand);
  const seat = isAboutOpponent ? question.seat : (condition?.seat ?? null);
  // "What would I do from the small blind?"
  if (seat === null) return preflop?.seat && ![own, OPPONENT].includes(preflop.seat) ? OTHER_SEAT : null;
  if (seat === own) return `${seat} is your own seat. Ask what you should do, or how ${opponent} plays.`;
  const isAtTable = hand.playerChips.some(({ pos }) => normalizePositionName(pos) === seat);
  return isAtTable && seat !== normalizePositionName(opponent)
    ? `${seat} has no part in this decision. Your opponent is ${opponent}.`
    : null;
}
const OTHER_SEAT = 'After the flop the solve knows this hand only from your own seat.';
