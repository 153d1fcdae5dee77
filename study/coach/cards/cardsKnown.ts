import type { HandRecord } from '../../../handHistory/handRecord';
import type { Card } from '../../../poker/cards';
import { GRID_RANKS, handClassOfCombo } from '../../../poker/startingHands';
import { orderedCombo } from '../../../solver/hands';
import { cardsOf } from '../../archetype';
import { type AskedDecision, opponentIn } from '../decisionSpot';
import { askedOfHisPlays, askedOfShown, isOfShown, shownBy } from '../opponent/shownHand';
import { betterThanOwn } from '../question/betterHands';
import { cardNamed } from '../question/cardNamed';
import type { CoachQuestion } from '../question/coachQuestion';
import { type Holding, inSuits, OFFSUIT, OWN_HAND, ofCardMeant, SHOWN, SUITED, suitMeant } from '../question/holdings';

/**
 * A question with the cards that it leaves to the hand: "What was he doing with that?", "Would I call without the flush draw?", "And with
 * the ace of hearts?" Who asks whether he was ahead asks first of all about the hand that he was shown. The decision in
 * view tells who is meant, and which of his plays.
 */
export function withCardsKnown(
  asked: CoachQuestion,
  hand: HandRecord,
  { input, street }: AskedDecision,
): CoachQuestion[] {
  const opponent = opponentIn(input);
  const { card1, card2 } = hand.preflopSummary.cards!;
  const own = orderedCombo(card1 + card2);
  const question = { ...asked, holdings: asked.holdings.map(one => betterThanOwn(one, own)) };
  const { subject, holdings, condition } = question;
  if (subject === 'hisVerdict') return askedOfHisPlays(question, hand, opponent, street);
  // "Would it be better with a heart?" "And with the queen of hearts?"
  const ownCard = subject === 'ownCards' && holdings.map(ofCardMeant).find(Boolean);
  if (ownCard) return [{ ...question, card: ownCard.card, holdings: [] }];
  // "If mine were diamonds?" A pair has one at most, and who has them already asks what they change.
  const suit = holdings.map(suitMeant).find(Boolean);
  if (suit && (card1[0] === card2[0] || [card1, card2].every(card => card.endsWith(suit))))
    return [{ ...question, card: cardNamed(suit), holdings: [] }];
  const his = shownBy(opponent, hand);
  const shown = his && orderedCombo(his.cards.card1 + his.cards.card2);
  const ofShown = his && askedOfShown(question, hand, his, street);
  if (ofShown) return ofShown;
  const named = holdings.flatMap((holding): Holding[] => {
    if (holding === SHOWN) return shown ? [shown] : [];
    if (suit) return [orderedCombo([card1, card2].map(card => card.charAt(0) + suit).join(''))];
    if (holding === OWN_HAND) return [own];
    // "What if it was offsuit?"
    if (subject === 'choice' && (holding === SUITED || holding === OFFSUIT))
      return inSuits(holding, [handClassOfCombo(card1 + card2).slice(0, 2)]);
    if (holding.startsWith('without')) return [`${handClassOfCombo(card1 + card2).slice(0, 2)} ${holding}`];
    // "How far ahead was I of his J9?" He has shown which one.
    if (shown && isOfShown(holding, subject, shown)) return [shown];
    const other = ofCardMeant(holding);
    return [other ? withCard([card1, card2], other) : holding];
  });
  // Without a hand that he showed, all that he does it with is told.
  const isOpen = holdings.includes(SHOWN) && named.length === 0 && subject === 'reply';
  // "How much do I have against his AK?"
  const isOfMatch = subject === 'equity' && shown !== undefined && named.join() === shown && !condition;
  const isAboutOpponent = question.isAboutOpponent && !isOfMatch;
  // "Would KTs be a much clearer call?" Before the flop each is told by itself, and so is his own.
  const isBeside = subject === 'ownCards' && street === 'preflop' && named.length > 0;
  if (isBeside) return [{ ...question, holdings: [...new Set([...named, handClassOfCombo(card1 + card2)])] }];
  return [{ ...question, holdings: named, subject: isOpen ? 'replyHands' : subject, isAboutOpponent }];
}

/** It takes the place of the card that is named, of his one of the same rank, or else of the lower one. */
function withCard(
  own: readonly [Card, Card],
  { card, insteadOf = card[0] }: NonNullable<ReturnType<typeof ofCardMeant>>,
) {
  const [lower, higher] = cardsOf(orderedCombo(own[0] + own[1]));
  // "If my pair was threes instead of sevens?" is about any three.
  if (card.length === 1) {
    const kept = higher![0] === insteadOf ? lower! : higher!;
    const [one, two] = GRID_RANKS.indexOf(card) < GRID_RANKS.indexOf(kept[0]!) ? [card, kept[0]!] : [kept[0]!, card];
    return `${one}${two}${one !== two && lower![1] === higher![1] ? 's' : ''}`;
  }
  if (own.includes(card)) return orderedCombo(lower + higher);
  return orderedCombo(card + (higher[0] === insteadOf ? lower : higher));
}
