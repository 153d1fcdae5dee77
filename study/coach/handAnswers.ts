import { roundTo } from '../../figures/rounding';
import { actionKindOf, inThirdPerson } from '../../poker/actionCodes';
import { shareInAnySize } from '../bestPlay';
import { inBb } from '../commentRules';
import { NO_GRADE_REASONS } from '../noGrade';
import { codeWords, infinitiveWords, pastWords } from '../playWords';
import type { AskedDecision } from './decisionSpot';
import { percent } from './mix';

type Answer = (decision: AskedDecision, decisions: readonly AskedDecision[]) => string;

/** What the hand and its grades tell without a look into the solve. */
export const HAND_ANSWERS = {
  odds: ({ street, input: { potOdds } }) => {
    if (!potOdds.isFacingBet) {
      const price =
        street === 'preflop' ? 'raised, so you pay a big blind at most' : 'bet, so there is no price to pay';
      return `Nobody has ${price}. The pot is ${inBb(potOdds.potBB)}.`;
    }
    const { betAmountBB, potBB, potOddsRatio, impliedOddsPercentage } = potOdds;
    return `You call **${inBb(betAmountBB)}** for a pot of ${inBb(potBB)}: **${potOddsRatio}**. The call needs ${impliedOddsPercentage}% equity to pay for itself.`;
  },

  mistakes: (decision, decisions) => {
    const others = decisions.filter(other => other !== decision && isMisstep(other));
    const elsewhere = others.map(
      ({ street, row }) => `on the ${street} you ${pastWords(row.played)} and gave up ${inBb(row.evLossBb!)}`,
    );
    return [verdictOn(decision), elsewhere.length > 0 && `Elsewhere in this hand: ${elsewhere.join('; ')}.`]
      .filter(Boolean)
      .join(' ');
  },
} satisfies Record<string, Answer>;

/** Before the flop nothing is graded. */
function verdictOn({ street, row }: AskedDecision): string | null {
  if (street === 'preflop') return null;
  const { graded, noGrade, label, played, playedActionId, bestActionId, evLossBb, actions = [] } = row;
  if (!graded) return NO_GRADE_REASONS[noGrade ?? 'line'];
  if (label !== 'correct') {
    return `**Yes, ${label === 'mistake' ? 'a mistake' : 'an inaccuracy'}.** You ${pastWords(played)} and gave up ${inBb(evLossBb!)}. The solver would ${infinitiveWords(codeWords(bestActionId!))}.`;
  }
  const own = actions.find(({ actionId }) => actionId === playedActionId);
  if (roundTo(evLossBb ?? 0, 1) > 0) {
    return `**No.** You ${pastWords(played)}, and the solver would rather ${infinitiveWords(codeWords(bestActionId!))}, but that wins only ${inBb(evLossBb!)} more.`;
  }
  const ownShare = own?.frequency ?? 0;
  const share = shareInAnySize(actions, playedActionId!);
  const ofSolver =
    share > 2 * ownShare
      ? `The solver ${inThirdPerson(actionKindOf(playedActionId!))} your hand ${percent(share)} of the time, mostly in another size.`
      : `The solver does so with your hand ${percent(ownShare)} of the time.`;
  return `**No.** You ${pastWords(played)}, which gave nothing up. ${ofSolver}`;
}

const isMisstep = ({ row: { label } }: AskedDecision) => label === 'mistake' || label === 'inaccuracy';
