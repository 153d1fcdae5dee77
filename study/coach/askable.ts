import { cardsOn } from '../../handHistory/board';
import type { HandRecord } from '../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../poker/actionCodes';
import { heroDecisions } from '../heroDecisions';
import { normalizePositionName } from '../seatLabels';
import type { AskedSubject, CoachQuestion } from './question/coachQuestion';
import { JUDGED } from './question/coachQuestion';
import { type Holding, isHolding, isKind } from './question/holdings';

/** Only what was done can be right or wrong, and has a reason. */
const OF_CALL: readonly AskedSubject[] = ['odds', 'callWorth', 'neededBluffs', 'defence'];
const OF_OWN_PLAY: readonly AskedSubject[] = ['choice', 'comparison', 'frequency', 'bettingRange'];

/** Whether somebody may ask so beside this hand. What it rules out is hardly what a message means. */
export function isAskable(question: CoachQuestion, hand: HandRecord): boolean {
  const { subject, actions, streets, condition, preflop, holdings, talk, size, isAboutOpponent } = question;
  // "Why don't I bet? I got a set": the solver doesn't speak of him.
  const { cards } = hand.preflopSummary;
  const board = cardsOn(hand.board);
  const isOwn = (holding: Holding) => isKind(holding) && isHolding(holding, cards!.card1 + cards!.card2, board);
  if (subject === 'hisReason' && board.length >= 3 && holdings.length > 0 && holdings.every(isOwn)) return false;
  if (talk || condition || size || holdings.length > 0) return true;
  // Who names his own seat asks for his own range.
  if (preflop?.seat && normalizePositionName(preflop.seat) === normalizePositionName(hand.info.heroPos)) return false;
  const isOn = (street: string) => streets.length === 0 || streets.some(named => named === street);
  const isAnswer = actions.length > 0 && actions.every(type => type === 'call' || type === 'fold');
  const isOfCall = OF_CALL.includes(subject) || (OF_OWN_PLAY.includes(subject) && isAnswer);
  const decisions = heroDecisions(hand);
  const hasFaced = (street: string) =>
    decisions.some(one => one.street === street && isOn(street) && one.input.potOdds.isFacingBet);
  // "What did he call with before the flop?" Who has opened called nothing there.
  const isOfOwnCalls = subject === 'preflopRange' && actions.join() === 'call' && streets.join() === 'preflop';
  if (isOfOwnCalls && !isAboutOpponent && !preflop) return hasFaced('preflop');
  // Before the flop everybody may fold.
  const isOfOpening = actions.includes('fold') && decisions.every(({ street }) => street === 'preflop');
  if (isOfCall && !isAboutOpponent && !preflop) return isOfOpening || decisions.some(({ street }) => hasFaced(street));
  const isOfHero = JUDGED.includes(subject);
  if (!(isOfHero || subject === 'hisReason') || actions.length === 0) return true;
  return hand.actionScript.some(
    entry =>
      !entry.isNewStreet &&
      (entry.playerIndex === hand.info.heroSeatIndex) === isOfHero &&
      isOn(entry.street) &&
      actions.some(type => isSuch(type, entry.action)),
  );
}

export const isSuch = (type: ActionKind, action: { type: string; allin?: boolean }) =>
  type === 'all-in'
    ? Boolean(action.allin)
    : type === action.type || (isSizedAggression(type) && isSizedAggression(action.type));
