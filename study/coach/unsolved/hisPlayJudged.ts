/*
 * Judges the opponent's play by turning the hand record round, so that his seat counts as the
 * player's and his cards as the cards held. His cards are those he showed, if they fit the
 * question, or else some that the question names. His decisions on the asked street then go
 * through the same unsolved-spot logic as the player's own, and each that can be judged gives one
 * paragraph. The helper at the end sets the verdict beside his equities, where "you" is the one
 * who asks.
 */
import type { HandRecord } from '../../../handHistory/handRecord';
import type { ActionKind } from '../../../poker/actionCodes';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import type { WeightedCombo } from '../../../poker/weightedCombos';
import { capitalized } from '../../../words/forms';
import { heroDecisions } from '../../heroDecisions';
import { heldWords } from '../../holdingWords';
import { rangeBefore, strongHandsOf } from '../../price/priceAnswer';
import { normalizePositionName } from '../../seatLabels';
import { unsolvedDecision } from '../../studyStreet';
import { isSuch } from '../askable';
import type { AskedDecision, DecisionSpot } from '../decisionSpot';
import { beside } from '../makeUp';
import { percent } from '../mix';
import { shownBy } from '../opponent/shownHand';
import { isBetweenTwo } from '../priceAnswers';
import type { CoachQuestion } from '../question/coachQuestion';
import { isHolding, isKind } from '../question/holdings';
import { STREET_WORDS } from '../question/questionInWords';
import { combosOf } from '../strangeHand';
import { isRight, nameOf, payersOf, playUnsolved } from './unsolvedPlay';
import { unsolvedSpot, withChipsLeft } from './unsolvedSpot';

/**
 * "He called me with king nine, was that good?" "Should he have raised his set?" His play is judged as the player's own would be in his
 * place. Null where nobody knows which hand is meant, or where he did nothing such on that street.
 */
export function hisPlayJudged(
  { holdings: [named], actions }: CoachQuestion,
  hand: HandRecord,
  { node, combo: own, opponent, decision }: DecisionSpot,
): string | null {
  const shown = shownBy(opponent, hand);
  const isHim = (pos: string) => normalizePositionName(pos) === normalizePositionName(opponent);
  // What was shown counts only if it was shown from his seat, since the result of shownBy carries
  // a position of its own.
  const seen = shown && isHim(shown.pos) ? shown.cards.card1 + shown.cards.card2 : null;
  // A kind of hand in the question doesn't rule out the cards he showed, but an exact holding that
  // differs does, and then the named one is judged.
  const isSeen = seen && (!named || isKind(named) || isHolding(named, seen, node.board));
  const others = named ? combosOf(named, node).map(combo => ({ combo })) : [];
  const combo = isSeen ? seen : beside(own, others)[0]?.combo;
  const his = hand.playerChips.findIndex(({ pos }) => isHim(pos));
  if (!combo || his < 0) return null;
  const [card1, card2] = [combo.slice(0, 2), combo.slice(2)];
  // Only the seat and the cards change. The script stays as it was, so the action indexes of his
  // decisions still fit it.
  const fromHim = {
    ...hand,
    info: { ...hand.info, heroSeatIndex: his },
    preflopSummary: { ...hand.preflopSummary, cards: { card1, card2 } },
  } as HandRecord;
  // "Should he have raised?" names what he didn't do, but could.
  const isOfBet = actions.some(type => type !== 'all-in') && !actions.includes('check') && !actions.includes('bet');
  // If he checked and then called, a question about a call or a raise leaves only the second
  // decision here.
  const there = heroDecisions(fromHim).filter(
    ({ street, input }) => street === decision.street && (!isOfBet || input.potOdds.isFacingBet),
  );
  const such = there.filter(({ action }) => actions.some(type => isSuch(type, action)));
  // Where he did nothing of what was named, his last decision there is judged: asked about a
  // raise, he may have called. With no decision left, the list stays empty and the answer is null.
  const told = (such.length > 0 ? such : there.slice(-1)).flatMap(one => {
    const asked = { ...unsolvedDecision(one), ...one, ref: null, noGrade: undefined, raises: null } as AskedDecision;
    const spot = isBetweenTwo(fromHim, asked) ? unsolvedSpot(fromHim, withChipsLeft(fromHim, asked)) : null;
    return spot ? judged(spot) : [];
  });
  return told.length > 0 ? told.join('\n\n') : null;
}

function judged(spot: DecisionSpot): string {
  const { combo, node, decision } = spot;
  const { potOdds } = decision.input;
  const played = decision.action.type as ActionKind;
  const told = playUnsolved(spot);
  const equityAgainst = (range: WeightedCombo[]) => comboEquityVsRange(combo, range, node.board)?.equity ?? 1;
  // He is the actor in this node, so the other side is the player's range. Where no equity comes
  // back, it counts as 1.
  const all = equityAgainst(rangeBefore(node, otherSide(node.actor)));
  const probably = told.headline.startsWith('Rather') ? 'probably ' : '';
  const verdict = isRight(spot, told)
    ? `his ${played} was right`
    : `a ${told.best[0]} was ${probably}better than his ${played}`;
  // Facing a bet, the second figure is set against the price of a call. Without one, it is set
  // against hands that would pay him.
  const figures = potOdds.isFacingBet
    ? `, and **${percent(equityAgainst(strongHandsOf(node, combo, potOdds)))}** against strong hands alone. A call needed ${potOdds.impliedOddsPercentage}%.`
    : `, and **${percent(equityAgainst(payersOf(spot, 1)))}** against the better half of it, which would pay a large bet.`;
  return `**${capitalized(STREET_WORDS[decision.street])} ${verdict}.** With ${nameOf(combo)} he had ${heldWords(combo, node.board)}. That has **${percent(all)}** against all that you are likely to hold${figures}`;
}
