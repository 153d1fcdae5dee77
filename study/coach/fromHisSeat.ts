import type { HandRecord } from '../../handHistory/handRecord';
import { heroDecisions } from '../heroDecisions';
import { raisesBefore } from '../preflop/table';
import { normalizePositionName, theSeat } from '../seatLabels';
import { type AskedDecision, opponentIn } from './decisionSpot';
import { chartsAsked } from './preflopCharts';
import type { CoachQuestion } from './question/coachQuestion';
import { asPocketPair, isKind } from './question/holdings';
import type { SupposedHand } from './supposedHand';

/**
 * "Would he have gone all-in with sixes?" Where no chart tells it before the flop, he is answered for as the player would be in his
 * place. Null for any other question.
 */
export function fromHisSeat(question: CoachQuestion, hand: HandRecord, decision: AskedDecision): SupposedHand | null {
  const { isAboutOpponent, subject, condition } = question;
  const holdings = question.holdings.map(asPocketPair);
  const isOfHand = holdings.length > 0 && !holdings.some(isKind);
  if (!isAboutOpponent || subject !== 'reply' || condition || !isOfHand) return null;
  if (typeof chartsAsked(question, hand, decision) !== 'string') return null;
  const his = hand.playerChips.findIndex(
    ({ pos }) => normalizePositionName(pos) === normalizePositionName(opponentIn(decision.input)),
  );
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
  // Who calls an all-in of the player's is known already.
  if (!asked || (decision.action.allin && asked.actionIndex > decision.actionIndex)) return null;
  return {
    hand: { ...seen, actionScript: hand.actionScript.slice(0, asked.actionIndex + 1) },
    words: `From ${theSeat(opponentIn(decision.input))}`,
    note: null,
  };
}
