import type { BettingStreet, HandRecord } from '../../handHistory/handRecord';
import type { ActionKind } from '../../poker/actionCodes';
import type { Card } from '../../poker/cards';
import { handClassOfCombo } from '../../poker/startingHands';
import { orderedCombo } from '../../solver/hands';
import { cardsOf } from '../archetype';
import { raisesBefore } from '../preflop/table';
import { normalizePositionName } from '../seatLabels';
import { isWholeHand } from './decisionsAsked';
import type { AskedSubject, CoachQuestion } from './question/coachQuestion';
import { type Holding, isHolding, isKind, ofCardMeant, SHOWN } from './question/holdings';

/**
 * A question with the cards that it leaves to the hand: "What was he doing with that?", "Would I call without the flush draw?", "And with
 * the ace of hearts?" Who asks whether he was ahead asks first of all about the hand that he was shown. `opponent` is the one of the
 * decision in view.
 */
export function withCardsKnown(question: CoachQuestion, hand: HandRecord, opponent: string): CoachQuestion[] {
  // A spot that is practised ends before anybody shows.
  const { spoilers = [], preflopSummary } = hand;
  const { subject, holdings, condition, isPast, isAboutOpponent } = question;
  const { card1, card2 } = preflopSummary.cards!;
  const his = spoilers.find(({ pos }) => normalizePositionName(pos) === normalizePositionName(opponent)) ?? spoilers[0];
  const shown = his && orderedCombo(his.cards.card1 + his.cards.card2);
  // "Was I ahead?" "Was he bluffing?"
  const isOfMatch = subject === 'equity' || (subject === 'bluffs' && isAboutOpponent && isPast);
  if (shown && isOfMatch && holdings.length === 0 && condition === null)
    return [{ ...question, ...OF_MATCH, holdings: [shown] }, question];
  // "Did I play it badly, or was it bad luck?"
  const isOfAll = shown && isWholeHand(question) && (subject === 'mistakes' || subject === 'verdict');
  if (isOfAll) return [question, { ...question, ...OF_MATCH, streets: [], holdings: [shown] }];
  if (shown && his && subject === 'reply' && holdings.includes(SHOWN) && isWholeHand(question))
    return hisPlays(hand, his.pos).map(({ street, type, raises }) => ({
      ...question,
      streets: [street],
      actions: [type],
      holdings: [shown],
      preflop: street === 'preflop' ? { ...NO_VERSUS, raises, seat: normalizePositionName(his.pos) } : null,
    }));
  const ofHim = shown && asHisAnswer(question, shown, card1 + card2);
  if (ofHim) return [ofHim];
  const named = holdings.flatMap((holding): Holding[] => {
    if (holding === SHOWN) return shown ? [shown] : [];
    if (holding.startsWith('without')) return [`${handClassOfCombo(card1 + card2).slice(0, 2)} ${holding}`];
    // "How far ahead was I of his J9?" He has shown which one.
    const isShown = shown && OF_BOTH.includes(subject) && !isKind(holding) && isHolding(holding, shown, []);
    if (isShown) return [shown];
    const other = ofCardMeant(holding);
    return [other ? withCard([card1, card2], other) : holding];
  });
  // Without a hand that he showed, all that he does it with is told.
  const isOpen = holdings.includes(SHOWN) && named.length === 0 && subject === 'reply';
  return [{ ...question, holdings: named, subject: isOpen ? 'replyHands' : subject }];
}

/** What somebody did last on each street. */
function hisPlays(hand: HandRecord, seat: string): { street: BettingStreet; type: ActionKind; raises: number }[] {
  const player = hand.playerChips.findIndex(({ pos }) => pos === seat);
  return STREETS.flatMap(street => {
    const place = hand.actionScript.findLastIndex(
      entry => !entry.isNewStreet && entry.street === street && entry.playerIndex === player,
    );
    const last = hand.actionScript[place];
    if (!last || last.isNewStreet) return [];
    const { allin, type } = last.action;
    const play = allin && type !== 'call' ? 'all-in' : type;
    return isPlay(play) ? [{ street, type: play, raises: raisesBefore(hand, place).length }] : [];
  });
}
const NO_VERSUS = { versus: null, isRaised: false, isCalled: false, isStreetNamed: true };
const STREETS: readonly BettingStreet[] = ['preflop', 'flop', 'turn', 'river'];
const isPlay = (type: string): type is ActionKind => ['fold', 'check', 'call', 'bet', 'raise', 'all-in'].includes(type);

const OF_MATCH: Pick<CoachQuestion, 'subject' | 'isAboutOpponent' | 'actions' | 'condition'> = {
  subject: 'equity',
  isAboutOpponent: false,
  actions: [],
  condition: null,
};

/** "Would QJ call a shove?" "Up to which bet does it call?" It is the hand that he showed, so he answers a bet of the player's. */
function asHisAnswer(question: CoachQuestion, shown: string, own: string): CoachQuestion | null {
  const { subject, holdings, actions, condition, preflop, streets } = question;
  const [holding, ...others] = holdings;
  const isNamed = holding && others.length === 0 && !isKind(holding);
  const isShown = isNamed && isHolding(holding, shown, []) && !isHolding(holding, own, []);
  const isAnswer = actions.length > 0 && actions.every(type => type === 'call' || type === 'fold');
  const isOfPlay = subject === 'choice' || subject === 'sizing';
  const isBefore = streets.includes('preflop') || preflop?.raises != null;
  if (!isShown || !isAnswer || !isOfPlay || isBefore || condition?.after) return null;
  return {
    ...question,
    subject: 'reply',
    isAboutOpponent: true,
    holdings: [shown],
    condition: condition && { ...condition, by: 'player', seat: null },
    preflop: null,
  };
}

/** About his hand, or about both. */
const OF_BOTH: readonly AskedSubject[] = ['equity', 'standing', 'reply', 'replyHands', 'hisReason'];

/** It takes the place of the card that is named, of his one of the same rank, or else of the lower one. */
function withCard(
  own: readonly [Card, Card],
  { card, insteadOf = card[0] }: NonNullable<ReturnType<typeof ofCardMeant>>,
) {
  const [lower, higher] = cardsOf(orderedCombo(own[0] + own[1]));
  if (own.includes(card)) return orderedCombo(lower + higher);
  return orderedCombo(card + (higher[0] === insteadOf ? lower : higher));
}
