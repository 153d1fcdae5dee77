/*
 * Answers by the price of a call where the solve gives no usable grade. For a bet of another size
 * than the solved one, playByPrice first asks besideSolvedSize whether the solved decision carries
 * over, and an empty string from there sends it on. It then hands the node, the hand and the input
 * to unjudgedAnswer and builds its lines from what comes back.
 */
import { type ActionKind, actionKindOf } from '../../../poker/actionCodes';
import { chipsToBb } from '../../../poker/numberFormats';
import { bestPlayOf } from '../../bestPlay';
import { inBb } from '../../commentRules';
import type { SolvedAction } from '../../grading';
import { NO_GRADE_REASONS } from '../../noGrade';
import type { Asked } from '../question/asked';
import type { Spot } from '../spot/spot';
import { raiseInstead } from '../unsolved/raiseInstead';
import { unjudgedAnswer } from '../unsolved/unjudged';
import { linesOf } from './lines';
import { priceWords } from './priceWords';
import { isRaise, ownPlays } from './solvedPlays';

const NEVER_THERE = 'The solver practically never gets here with that hand, so it has no answer.';
const OTHER_SIZE = 'The solver has no bet of that size, so this goes by its price.';

/** Where the solve can't be relied on, the price of a call and likely hands still tell. */
export function playByPrice(spot: Spot, { plays }: Asked): string {
  const { node, combo, play, isPlayed, isOtherSize, odds } = spot;
  const bySolved = isOtherSize && besideSolvedSize(spot);
  if (bySolved) return bySolved;
  const leftBb = chipsToBb(node[`stack_${node.actor}`]) - odds.betAmountBB;
  const isAsPlayed = isPlayed && !isOtherSize;
  // The played input fits only the price that was really faced. Otherwise the odds and the stack
  // are replaced: with 40bb behind and 12bb to call, stack_bb becomes 28.
  const input = isAsPlayed ? play.input : { ...play.input, potOdds: odds, stack_bb: Math.max(0, leftBb) };
  const answer = unjudgedAnswer(node, combo, input);
  const isOfRaise = plays.some(deed => isRaise(deed) && deed !== 'bet') && !answer.best.includes('raise');
  const raises: ActionKind[] = plays.includes('all-in') ? ['all-in'] : ['raise'];
  const reason = isOtherSize ? OTHER_SIZE : (isPlayed && play.noGrade && NO_GRADE_REASONS[play.noGrade]) || NEVER_THERE;
  return linesOf(
    isOfRaise && raiseInstead({ node, combo, input }, answer, raises),
    `**${answer.headline}.** ${answer.reason}`,
    !answer.isOfPrice && reason,
  );
}

/** What may go on against a bet does so against a smaller one, and what may fold to it folds to a larger one. Empty where neither tells. */
function besideSolvedSize(spot: Spot): string {
  const { node, odds } = spot;
  // ownPlays gives null while isOtherSize is set, so a copy with the flag cleared fetches the
  // grades for the solved size.
  const plays = ownPlays({ ...spot, isOtherSize: false });
  if (!plays) return '';
  const solvedBb = chipsToBb(Math.abs(node.stack_oop - node.stack_ip));
  const isFold = odds.betAmountBB > solvedBb;
  // With 6bb solved, only a fold carries over to a bet of 9bb, and only a play other than a fold
  // to one of 4bb.
  const isSame = ({ actionId }: SolvedAction) => (actionKindOf(actionId) === 'fold') === isFold;
  const { best, equals } = bestPlayOf(plays);
  if (![best!, ...equals].some(isSame)) return '';
  const there = !isSame(best!)
    ? 'a call is as good as a fold'
    : isFold
      ? 'the solver folds already'
      : 'the solver goes on, too';
  return `**${isFold ? 'Fold' : 'Call'}.** Against ${inBb(solvedBb)} more ${there}. ${priceWords(odds)}`;
}
