import { sumOf } from '../../figures/sums';
import type { HandRecord } from '../../handHistory/handRecord';
import { type ActionKind, isSizedAggression } from '../../poker/actionCodes';
import { inBb } from '../commentRules';
import { type AskedDecision, opponentIn } from './decisionSpot';
import { outcomeAgainst, shownBy } from './opponent/shownHand';
import type { CoachQuestion } from './question/coachQuestion';

/**
 * "Would I have lost less if I had only called?" What another play would have brought in this one hand, as far as anybody can know. Null
 * for what he has really done, and in a hand that goes on.
 */
export function resultInstead(
  { actions, condition, holdings, isAboutOpponent }: CoachQuestion,
  hand: HandRecord,
  decision: AskedDecision,
): string | null {
  const play = actions[0] ?? (condition?.by === 'player' ? condition.action : undefined);
  const { action, row, input, street } = decision;
  if (!play || row.played === '' || isAboutOpponent || holdings.length > 0 || isPlayed(play, decision)) return null;
  const { potOdds, next_to_act } = input;
  if (potOdds.isFacingBet === (play === 'check')) return null;
  const callBb = potOdds.betAmountBB;
  const shown = shownBy(opponentIn(input), hand);
  const share = shown ? outcomeAgainst(hand, shown) : null;
  if (action.type === 'fold') {
    if (play !== 'call') return null;
    const isLast = street === 'river' || input.stack_bb === 0;
    if (share !== null && isLast)
      return share > 0
        ? `**This time a call would have won.** ${inBb(potOdds.potBB)} lay there.`
        : `**This time a call would have lost ${inBb(callBb)}.**`;
    return `What he had nobody saw. A call would have cost **${inBb(callBb)}**${isLast ? '' : ' and more if he bet again'}, for the ${inBb(potOdds.potBB)} that lay there.`;
  }
  const paidBb = paidFrom(hand, decision);
  const hasLost = hand.info.heroWinningBB < 0;
  if (paidBb < 0.05) return hasLost ? '**Not less this time.** You put nothing more in after that.' : null;
  if (!hasLost) return play === 'fold' ? '**This time it would have cost you the pot**, which you won.' : null;
  if (play === 'fold')
    return `**This time it would have saved you ${inBb(paidBb)}**: so much you put in from there on.`;
  if (isSizedAggression(play)) return null;
  // Nothing is bet after a call on the river, nor after a check behind.
  const isLast = street === 'river' && (play === 'call' || next_to_act === 'ip');
  const leastBb = play === 'call' ? callBb : 0;
  const isLess = paidBb - leastBb >= 0.05;
  if (isLast && isLess) return `**This time it would have saved you ${inBb(paidBb - leastBb)}.**`;
  return isLess
    ? `**Perhaps, this time.** You put in ${inBb(paidBb)} from there on, and ${play === 'call' ? `a call costs ${inBb(callBb)}` : 'a check costs nothing'}, but what he would have bet then nobody knows.`
    : null;
}

/** "Four jacks! Any way to lose less?" Who has raised the river could have called. Null where he didn't, or has lost no more by it. */
export function lostByRaise(hand: HandRecord, decision: AskedDecision): string | null {
  const { action, street, input } = decision;
  const { potOdds } = input;
  const isRaise = street === 'river' && potOdds.isFacingBet && isSizedAggression(action.type);
  if (!isRaise || hand.info.heroWinningBB >= 0) return null;
  const moreBb = paidFrom(hand, decision) - potOdds.betAmountBB;
  return moreBb < 0.05 ? null : `**With a call on the river you would have lost ${inBb(moreBb)} less this time.**`;
}

const isPlayed = (play: ActionKind, { action }: AskedDecision) =>
  play === 'all-in'
    ? action.allin
    : play === action.type || (isSizedAggression(play) && isSizedAggression(action.type));

/** What the player put in with this decision and after it. */
function paidFrom({ actionScript, info, header }: HandRecord, { actionIndex }: AskedDecision): number {
  const own = actionScript
    .slice(actionIndex)
    .flatMap(entry =>
      entry.isNewStreet || entry.playerIndex !== info.heroSeatIndex || entry.action.type === 'collect'
        ? []
        : entry.action,
    );
  return sumOf(own, ({ chips, chipsAfter }) => chips - chipsAfter) / header.bb;
}
