import { roundTo } from '../../../figures/rounding';
import type { HandRecord } from '../../../handHistory/handRecord';
import { isSizedAggression } from '../../../poker/actionCodes';
import { type Card, countBySuit } from '../../../poker/cards';
import { inBb } from '../../commentRules';
import { potOddsOf } from '../../price/potOdds';
import { type AskedDecision, opponentIn } from '../decisionSpot';
import { percent } from '../mix';
import { betMade, ownBetAt } from '../ownBet';
import type { CoachQuestion, Deed } from '../question/coachQuestion';
import { hisEquityOn, shownBy } from './shownHand';

/** "Did he get the right price?" It is that of the player's own bet, and with the hand that he showed it can be judged. */
export function priceForHim(decision: AskedDecision, question: CoachQuestion, hand: HandRecord): string {
  const opponent = opponentIn(decision.input);
  const bet = ownBetAt(decision, ownBetIn(decision, question), hand);
  if (!bet) {
    return decision.row.played === ''
      ? `That depends on your bet. Against half the pot ${opponent} gets 3:1 and needs ${neededFor(0.5)} equity, against the whole pot 2:1 and ${neededFor(1)}.`
      : `You made no bet there that ${opponent} had to call, so there was no price for him.`;
  }
  const price = potOddsOf(bet.potBb, { toCallBb: bet.toCallBb, addedBb: bet.paidBb, raiseToBb: null });
  if (!price.isFacingBet) return '';
  const told = `${opponent} calls **${inBb(bet.toCallBb)}** for a pot of ${inBb(bet.potBb)}: **${price.potOddsRatio}**. So he needs **${price.impliedOddsPercentage}%** equity.`;
  return [told, judged(decision, price.requiredEquity, hand) ?? drawWords(decision)].filter(Boolean).join(' ');
}

const neededFor = (potShare: number) => `${roundTo((potShare / (1 + 2 * potShare)) * 100, 0)}%`;

/** The one that is supposed, or else the one that was made. */
function ownBetIn(decision: AskedDecision, { condition, size }: CoachQuestion): Deed {
  const open = { raise: null, street: null, isInstead: false };
  if (condition?.by === 'player' && isSizedAggression(condition.action)) return condition;
  if (size) return { ...open, action: 'bet', size };
  return betMade(decision) ?? { ...open, action: 'bet', size: null };
}

/** Before the river, where it isn't known yet who wins. */
function judged({ input, street }: AskedDecision, needed: number, hand: HandRecord): string | null {
  const shown = shownBy(opponentIn(input), hand);
  const equity = shown && street !== 'river' ? hisEquityOn(street, hand, shown) : null;
  if (!shown || equity === null) return null;
  const verdict = equity >= needed ? 'enough for that price' : 'too little for that price alone';
  return `The ${shown.cards.card1}${shown.cards.card2} that he showed had ${percent(equity)} against your hand, **${verdict}**.`;
}

/** "Did I charge his flush draw enough?" */
function drawWords({ input: { board } }: AskedDecision): string | null {
  if (!isFlushDrawPossible(board)) return null;
  const unseen = 52 - board.length - 2;
  return `A flush draw gets there with the next card ${percent(9 / unseen)} of the time.`;
}

/** Whether somebody needs one more card for a flush, and there is one to come. */
export const isFlushDrawPossible = (board: readonly Card[]): boolean =>
  (board.length === 3 || board.length === 4) && Math.max(...Object.values(countBySuit(board))) === 2;
