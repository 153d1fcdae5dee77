/*
 * Explains the opponent's bet with the hands asked about by what it makes the player fold, then
 * adds the general reply about how he bets. The place in the tree and the bet code are found
 * first, since the purpose of each holding is judged against that one bet.
 */
import { isSizedAggression } from '../../../poker/actionCodes';
import { purposeAt } from '../betPurpose';
import type { DecisionSpot } from '../decisionSpot';
import { beside } from '../makeUp';
import { opponentPlaceFor } from '../otherLines';
import type { CoachQuestion } from '../question/coachQuestion';
import { isKind } from '../question/holdings';
import { combosHeld, combosOf } from '../strangeHand';
import { OPPONENT_ANSWERS } from './opponentAnswers';

/** "Was his bet with KJ a bluff or for value?" What the player would fold to it tells, and what goes on. */
export function hisPurposeWords(spot: DecisionSpot, question: CoachQuestion): string {
  const { combo, before, nodeAfter } = spot;
  const actions = ['bet', 'raise'] as const;
  const place = opponentPlaceFor(spot, actions, question.condition);
  const bets = place?.node.menu.filter(isSizedAggression) ?? [];
  // The bet he really made counts only at his own earlier decision, where cause is null; otherwise
  // the first size on the menu stands in.
  const code = bets.find(one => place?.cause === null && one === before?.code) ?? bets[0];
  const purposes = question.holdings.flatMap(holding => {
    if (!place || !code) return [];
    const { node } = place;
    const all = isKind(holding) ? combosHeld(holding, node) : combosOf(holding, node);
    const hands = beside(
      combo,
      all.map(one => ({ combo: one })),
    );
    const whose = { folds: 'you fold', his: 'your' };
    return purposeAt({ node, nodeAfter }, hands, code, holding, whose) ?? [];
  });
  // This reply is given even when no purpose was found.
  const reply = OPPONENT_ANSWERS.reply(spot, { ...question, actions: [...actions] });
  return [...purposes, reply].join(' ');
}
