import type { HandRecord } from '../../../handHistory/handRecord';
import { seatName } from '../../../handHistory/positions';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { preflopAdvice } from '../../preflop/advice';
import { decisionsBefore, raisersBefore } from '../../preflop/table';
import { normalizePositionName, theSeat } from '../../seatLabels';
import { type AskedSubject, type CoachQuestion, OPPONENT } from '../question/coachQuestion';
import { playedSo } from '../unsolved/likelyRange';
import { classesAsked } from './preflopClasses';
import { percentOfDeals, rangeWords } from './preflopRanges';
import type { PreflopFacts } from './preflopWorth';

type Facts = Omit<PreflopFacts, 'charts'>;

/** What no chart has: who comes in without a raise, with what, and what is raised over it. Null for any other question. */
export const aboutLimps = (facts: Facts, allIn: AllInAnswer | null): string | null =>
  raisedOverLimp(facts) ?? limpedWith(facts) ?? whetherToLimp(facts, allIn);

/** "What sort of hands does he limp?" */
function limpedWith({ hand, decision, question }: Facts): string | null {
  const { subject, actions, condition, isAboutOpponent, holdings, preflop } = question;
  const limp = limpBefore(hand, decision.actionIndex);
  const isNamed = isOfLimp(question) || (condition?.by === 'opponent' && condition.raise === 0);
  const isOpen = raisersBefore(hand, decision.actionIndex).length === 0;
  const isOther = condition !== null && !(condition.by === 'opponent' && condition.raise === 0);
  if (!limp || isOther || holdings.length > 0 || !(isNamed || (isAboutOpponent && isOpen))) return null;
  if (!OF_HIS_HANDS.includes(subject) || actions.some(type => type !== 'call')) return null;
  const { pos } = hand.playerChips[limp.playerIndex]!;
  // "Which hands do I limp behind?" The big blind has nothing to call, so he means the other one.
  const seat = preflop?.seat === OPPONENT ? null : preflop?.seat;
  const isOfOwn = !isAboutOpponent && !seat && hand.info.heroPos !== 'BB';
  if (isOfOwn || (seat && normalizePositionName(seat) !== normalizePositionName(pos))) return null;
  const strong = pos === 'SB' ? ' Good players limp some strong hands from there, too.' : '';
  return `**Mostly hands that are too weak for a raise:** ${likelyWords(playedSo(hand, limp, limp.index))}.${strong} No chart has limps, so this is what most players have who limp from ${theSeat(seatName(pos))}.`;
}

const OF_HIS_HANDS: readonly AskedSubject[] = [
  ...(['opponentRange', 'standing', 'replyHands', 'reply', 'rangeAdvantage', 'preflopRange'] as const),
];

/** "What does he raise my limp with, only good hands?" */
function raisedOverLimp({ hand, decision, question }: Facts): string | null {
  const { subject, actions, condition, holdings } = question;
  const { heroSeatIndex } = hand.info;
  const raise = decisionsBefore(hand, hand.actionScript.length).find(({ action }) => action.type === 'raise');
  const hasLimped = raise && limpBefore(hand, raise.index, true)?.playerIndex === heroSeatIndex;
  if (!hasLimped || raise.playerIndex === heroSeatIndex || holdings.length > 0) return null;
  const isOfRaise = condition?.by === 'player' && condition.raise === 0 && actions.join() === 'raise';
  const isFaced = !condition && raisersBefore(hand, decision.actionIndex).length === 1 && !actions.includes('call');
  if (!OF_HIS_HANDS.includes(subject) || subject === 'preflopRange' || !(isOfRaise || isFaced)) return null;
  return `**Mostly good ones, but not only:** ${likelyWords(playedSo(hand, raise, raise.index))}. No chart has limped pots, so this is what a good player raises over a limp.`;
}

/** "Is it ever ok to limp under the gun?" */
function whetherToLimp({ hand, decision, question }: Facts, allIn: AllInAnswer | null): string | null {
  const { subject, condition, preflop, isAboutOpponent } = question;
  if (!isOfLimp(question) || condition || !OF_LIMPING.includes(subject)) return null;
  const limper = limpBefore(hand, decision.actionIndex);
  const own = normalizePositionName(hand.info.heroPos);
  const named = preflop?.seat && preflop.seat !== OPPONENT ? normalizePositionName(preflop.seat) : null;
  // Who has a limper before him can come in behind, which is another matter. The big blind can only speak of the other one.
  const isOfHis = isAboutOpponent || (own === 'BB' && !named);
  const seat = named ?? (isOfHis && limper ? normalizePositionName(hand.playerChips[limper.playerIndex]!.pos) : own);
  if (seat === 'BB' || (seat === own && (limper || allIn?.isOnlyChoice))) return null;
  const isOwnTurn = seat === own && raisersBefore(hand, decision.actionIndex).length === 0;
  const advice = isOwnTurn
    ? classesAsked(question, hand).map(name => preflopAdvice(hand, decision.actionIndex, allIn, name)?.sentence)
    : [];
  const isSmallBlind = seat === 'SB' || (hand.playerChips.length === 2 && seat === 'BTN');
  const limp = isSmallBlind ? FROM_SMALL_BLIND : NEVER_FIRST;
  // "Do I always raise it, or can I limp?"
  const isOfRaise = isSmallBlind && question.actions.includes('raise');
  return (isOfRaise ? [...advice, limp] : [limp, ...advice]).filter(Boolean).join(' ');
}

const OF_LIMPING: readonly AskedSubject[] = [
  ...(['choice', 'comparison', 'frequency', 'verdict', 'mistakes', 'preflopRange', 'hisVerdict', 'reply'] as const),
];
const AGAINST_LIMPS =
  "Who comes in first raises or folds: a limp can't win the blinds at once, and lets others in cheaply.";
const NEVER_FIRST = `**No, the charts never limp there.** ${AGAINST_LIMPS}`;
const FROM_SMALL_BLIND =
  '**From the small blind a limp is fine, too.** It costs only half a big blind, and one player is left. The less chips there are, the more good players do so, with weak hands and some strong ones. The charts only raise or fold there.';

/** "Couldn't I just limp?" beside an all-in asks for more than that and a fold. Null for any other play. */
export function limpBesideAllIn({ actions }: CoachQuestion, allIn: AllInAnswer | null): string | null {
  if (allIn?.play !== 'all-in' || allIn.versus !== null || !actions.includes('call')) return null;
  return allIn.seat === 'SB'
    ? 'From the SB a limp is fine, too, but what it wins is not known.'
    : `**Better not.** ${AGAINST_LIMPS}`;
}

const isOfLimp = ({ actions, preflop }: CoachQuestion) => actions.includes('call') && preflop?.raises === 0;

/** The last who has come in without a raise, by default another one than the player. */
const limpBefore = (hand: HandRecord, actionIndex: number, isOfAll = false) =>
  decisionsBefore(hand, actionIndex).findLast(
    ({ action, playerIndex, index }) =>
      action.type === 'call' &&
      raisersBefore(hand, index).length === 0 &&
      (isOfAll || playerIndex !== hand.info.heroSeatIndex),
  );

/** "77-22, K9s and so on, some 20% of all hands" */
function likelyWords(names: readonly string[]): string {
  const weights = Object.fromEntries(names.map(name => [name, 1]));
  return `${rangeWords(weights)}, some ${Math.round(percentOfDeals(weights))}% of all hands`;
}
