import { isSizedAggression } from '../../../poker/actionCodes';
import { eitherOf } from '../../../words/forms';
import { cardsOf } from '../../archetype';
import { codeWords, nounWords } from '../../playWords';
import type { DecisionSpot } from '../decisionSpot';
import { mixOf, percent, shareOfType } from '../mix';
import type { CoachQuestion } from '../question/coachQuestion';
import { isHolding } from '../question/holdings';
import { answerTo } from '../source/playSums';

/** "How much must I bet to get KT to fold?", "What size does a king still pay?" Null where the solve has no answer with such hands. */
export function answeredSizes(spot: DecisionSpot, { actions, holdings }: CoachQuestion): string | null {
  const { node, combo, opponent } = spot;
  const isOfFold = actions.includes('fold');
  const hands = eitherOf(holdings);
  const isMeant = (other: string) =>
    !cardsOf(other).some(card => combo.includes(card)) && holdings.some(one => isHolding(one, other, node.board));
  const sizes = node.menu.filter(isSizedAggression).flatMap(code => {
    const his = answerTo(spot, { code });
    const mix = his && mixOf(his, isMeant);
    const folds = mix && shareOfType(mix, 'fold');
    return folds == null ? [] : { name: nounWords(codeWords(code)), share: isOfFold ? folds : 1 - folds };
  });
  if (sizes.length === 0) return null;
  // The more it costs, the more he folds.
  const enough = sizes.filter(({ share }) => share > 0.5);
  const limit = isOfFold ? enough[0] : enough.at(-1);
  const isAny = enough.length === sizes.length;
  const deed = isOfFold ? 'folds' : 'goes on';
  const lead = limit
    ? `**${isAny ? (isOfFold ? 'Already' : 'Even') : isOfFold ? 'From' : 'Up to'} ${limit.name}.** ${opponent} mostly ${deed} with ${hands} then.`
    : `**No size does that.** With ${hands} ${opponent} mostly ${isOfFold ? 'goes on' : 'folds'}, whatever you bet.`;
  return [lead, '', ...sizes.map(({ name, share }) => `- Against ${name}: ${deed} ${percent(share)}`)].join('\n');
}
