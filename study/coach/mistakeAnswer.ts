/*
 * Tells whether the asked decision was a mistake, then lists the other graded missteps of the
 * hand. The verdict goes from no grade, over a wrong play, to a correct one, and each step returns
 * early, so the later ones can rely on what the earlier ones ruled out.
 */
import { roundTo } from '../../figures/rounding';
import { actionKindOf, inThirdPerson } from '../../poker/actionCodes';
import { shareInAnySize } from '../bestPlay';
import { inBb } from '../commentRules';
import { NO_GRADE_REASONS } from '../noGrade';
import { codeWords, infinitiveWords, pastWords } from '../playWords';
import type { AskedDecision } from './decisionSpot';
import { percent } from './mix';

/** Whether a decision was a mistake, by its grade, and where else the hand has one. */
export function mistakesIn(decision: AskedDecision, decisions: readonly AskedDecision[]): string {
  // Compared by identity: `decision` has to be the very object from `decisions`, or it would be
  // listed as its own "elsewhere".
  const others = decisions.filter(other => other !== decision && isMisstep(other));
  const elsewhere = others.map(
    ({ street, row }) => `on the ${street} you ${pastWords(row.played)} and gave up ${inBb(row.evLossBb!)}`,
  );
  // Before the flop the verdict is null and drops out; with no misstep elsewhere either, the
  // answer is an empty string.
  return [verdictOn(decision), elsewhere.length > 0 && `Elsewhere in this hand: ${elsewhere.join('; ')}.`]
    .filter(Boolean)
    .join(' ');
}

/** Before the flop nothing is graded. */
function verdictOn({ street, row }: AskedDecision): string | null {
  if (street === 'preflop') return null;
  const { graded, noGrade, label, played, playedActionId, bestActionId, evLossBb, actions = [] } = row;
  if (!graded) return NO_GRADE_REASONS[noGrade ?? 'line'];
  if (label !== 'correct') {
    return `**${label === 'mistake' ? 'A mistake' : 'An inaccuracy'}.** You ${pastWords(played)} and gave up ${inBb(evLossBb!)}. The solver would ${infinitiveWords(codeWords(bestActionId!))}.`;
  }
  const own = actions.find(({ actionId }) => actionId === playedActionId);
  // A loss counts only if it shows at one decimal: 0.04bb rounds to 0 and is told as nothing given
  // up.
  if (roundTo(evLossBb ?? 0, 1) > 0) {
    return `**No mistake.** You ${pastWords(played)}, and the solver would rather ${infinitiveWords(codeWords(bestActionId!))}, but that wins only ${inBb(evLossBb!)} more.`;
  }
  const ownShare = own?.frequency ?? 0;
  const share = shareInAnySize(actions, playedActionId!);
  // True when other sizes make up more than half of the play: with 10% for his own size and 30%
  // for all of them, 30 > 20.
  const ofSolver =
    share > 2 * ownShare
      ? `The solver ${inThirdPerson(actionKindOf(playedActionId!))} your hand ${percent(share)} of the time, mostly in another size.`
      : `The solver does so with your hand ${percent(ownShare)} of the time.`;
  return `**No mistake.** You ${pastWords(played)}, which gave nothing up. ${ofSolver}`;
}

const isMisstep = ({ row: { label } }: AskedDecision) => label === 'mistake' || label === 'inaccuracy';
