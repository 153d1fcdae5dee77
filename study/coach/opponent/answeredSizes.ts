/*
 * Works out, for each bet or raise on the menu, how often the opponent folds or goes on with the
 * hands asked about, and leads with the size where that passes one half. The answer to each size
 * comes from the solve, narrowed to those hands; a flush draw asked about alone also gets the
 * price that its next card pays for.
 */
import { isSizedAggression } from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import { eitherOf } from '../../../words/forms';
import { cardsOf } from '../../archetype';
import { inBb } from '../../commentRules';
import { codeWords, nounWords } from '../../playWords';
import { chancesOf } from '../cards/outs';
import type { DecisionSpot } from '../decisionSpot';
import { mixOf, percent, shareOfType } from '../mix';
import type { CoachQuestion } from '../question/coachQuestion';
import { type Holding, isHolding } from '../question/holdings';
import { answerTo } from '../source/playSums';

/** "Which size gives his flush draw the wrong price?" */
function drawPrice({ node: { board, menu, pot } }: DecisionSpot, holdings: readonly Holding[]): string[] {
  // Of a raise he pays only a part.
  if (board.length === 5 || menu.includes('F') || holdings.join() !== 'a flush draw') return [];
  const hits = chancesOf(9, board).next;
  // A call of B into a pot of P needs B / (P + 2B) equity, and solved for B that is P * hits / (1
  // - 2 * hits). With hits at 0.2 it gives 0.2 / 0.6, a third of the pot.
  const mostBb = chipsToBb(pot) * (hits / (1 - 2 * hits));
  return [
    '',
    `The next card brings his flush ${percent(hits)} of the time. By that alone a call has its price up to a bet of **${inBb(mostBb)}**, and what he wins later pays for more.`,
  ];
}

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
    // A size without a known answer or fold share drops out here, so the later count of sizes
    // covers only the answered ones.
    return folds == null ? [] : { name: nounWords(codeWords(code)), share: isOfFold ? folds : 1 - folds };
  });
  if (sizes.length === 0) return null;
  // The more it costs, the more he folds.
  const enough = sizes.filter(({ share }) => share > 0.5);
  // Takes the smallest size that makes him fold, or the largest that he still pays, which holds
  // only while the menu runs from small to large.
  const limit = isOfFold ? enough[0] : enough.at(-1);
  const isAny = enough.length === sizes.length;
  const deed = isOfFold ? 'folds' : 'goes on';
  const lead = limit
    ? `**${isAny ? (isOfFold ? 'Already' : 'Even') : isOfFold ? 'From' : 'Up to'} ${limit.name}.** ${opponent} mostly ${deed} with ${hands} then.`
    : `**No size does that.** With ${hands} ${opponent} mostly ${isOfFold ? 'goes on' : 'folds'}, whatever you bet.${isOfFold ? '' : REAL_CALLS}`;
  return [
    lead,
    ...drawPrice(spot, holdings),
    '',
    ...sizes.map(({ name, share }) => `- Against ${name}: ${deed} ${percent(share)}`),
  ].join('\n');
}
const REAL_CALLS = ' People pay a small bet more readily than the solver, but how often no solve can tell.';
