import type { HandRecord } from '../../../handHistory/handRecord';
import { allInSpotAt } from '../../allIn/allInSpot';
import { inBb } from '../../commentRules';
import { heroDecisions } from '../../heroDecisions';
import { raisesBefore } from '../../preflop/table';
import { normalizePositionName, theSeat } from '../../seatLabels';
import { chartsAsked, whoAnswers } from '../beforeFlop/preflopCharts';
import type { AskedDecision } from '../decisionSpot';
import type { AskedSubject, CoachQuestion } from '../question/coachQuestion';
import { asPocketPair, isKind } from '../question/holdings';
import type { SupposedHand } from '../supposedHand';

/** "Would he have gone all-in with sixes?", "Is T9o a call in the big blind?" */
const OF_ONE_HAND: readonly AskedSubject[] = [
  ...(['reply', 'choice', 'verdict', 'mistakes', 'comparison', 'frequency', 'callWorth', 'preflopRange'] as const),
];
/** "What does he defend with against 2bb?" */
const OF_ALL_HANDS: readonly AskedSubject[] = ['preflopRange', 'replyHands'];

/**
 * Where no chart tells what another player does before the flop, he is answered for as the player would be in his place. Null for any
 * other question.
 */
export function fromHisSeat(question: CoachQuestion, hand: HandRecord, decision: AskedDecision): SupposedHand | null {
  const { subject, condition } = question;
  const seat = seatAsked(question, hand, decision);
  const holdings = question.holdings.map(asPocketPair);
  const isOfHand = holdings.length > 0 && !holdings.some(isKind);
  // "Why didn't he jam KQ suited?"
  const isOfJam = subject === 'hisReason' && question.actions.includes('all-in');
  if (!seat || !((isOfHand ? OF_ONE_HAND : OF_ALL_HANDS).includes(subject) || (isOfHand && isOfJam))) return null;
  // "What does he call if I make it 2bb?" So he did.
  const isOwnRaise = condition?.by === 'player' && condition.action === 'raise' && !decision.action.allin;
  const isCharted = !isOfJam && typeof chartsAsked(ofSeat(question, seat), hand, decision) !== 'string';
  if ((condition && !isOwnRaise) || isCharted) return null;
  const his = hand.playerChips.findIndex(({ pos }) => normalizePositionName(pos) === normalizePositionName(seat));
  if (his === -1 || his === hand.info.heroSeatIndex) return null;
  const seen: HandRecord = {
    ...hand,
    info: { ...hand.info, heroSeatIndex: his },
    playerChips: hand.playerChips.map((player, place) => ({ ...player, hero: place === his })),
  };
  // "Would he open 33?" is about the first of them.
  const raises = question.preflop?.raises ?? null;
  const asked = heroDecisions(seen).findLast(
    ({ street, actionIndex }) =>
      street === 'preflop' && (raises === null || raisesBefore(hand, actionIndex).length === raises),
  );
  if (!asked) return null;
  // Who calls an all-in of the player's is known already where that was worked out.
  const isBehind = asked.actionIndex > decision.actionIndex;
  const isKnown = decision.action.allin && allInSpotAt(hand, decision.actionIndex)?.play === 'all-in';
  if (isBehind ? isKnown : !question.isAboutOpponent) return null;
  return {
    hand: { ...seen, actionScript: hand.actionScript.slice(0, asked.actionIndex + 1) },
    words: `From ${theSeat(seat)}${isBehind ? `, against your raise to ${inBb(decision.action.amountBB!)}` : ''}`,
    note: null,
  };
}

const ofSeat = (question: CoachQuestion, seat: string): CoachQuestion => {
  const open = { raises: null, versus: null, isRaised: false, isStreetNamed: false, isCalled: false };
  return question.isAboutOpponent ? question : { ...question, preflop: { ...open, ...question.preflop, seat } };
};

/** Who is meant by "he" and "the big blind". Null for the player himself. */
function seatAsked(
  { isAboutOpponent, preflop, seat, actions, follows }: CoachQuestion,
  hand: HandRecord,
  decision: AskedDecision,
) {
  if (isAboutOpponent) return seat ?? whoAnswers(hand, decision);
  // "T9o in the big blind?" "I mean a call of my raise." Who comes in first has nothing to call himself.
  const isAnswer = decision.raises === 0 && decision.action.type === 'raise' && actions.includes('call');
  return isAnswer ? (preflop?.seat ?? follows?.preflop?.seat ?? null) : null;
}
