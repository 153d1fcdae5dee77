import { sumOf } from '../../figures/sums';
import { actionKindOf } from '../../poker/actionCodes';
import { comboEquityVsRange, rangeVsRangeEquity } from '../../poker/rangeEquity';
import { otherSide, type SolveSide } from '../../poker/solverNode';
import { swapComboCards } from '../../poker/startingHands';
import type { WeightedCombo } from '../../poker/weightedCombos';
import { orderedCombo } from '../../solver/hands';
import type { StreetNode, StreetReach } from '../../solver/street';
import type { SnapshotInput } from '../heroDecisions';
import { theSeat } from '../seatLabels';
import { callAgainst } from './allInAnswer';
import { allInHeadline, allInSentence } from './allInWords';

/** A player who goes all-in where nobody should has at least these hands. */
const STRONGEST = 1 / 5;

/**
 * What to answer to an all-in after the flop that the solver never makes, so that it has learned nothing of it: the price is known, and
 * so is what the opponent came to the street with. Null for any other decision.
 */
export function answerAllInBet(
  node: StreetNode,
  combo: string,
  { potOdds, positions, next_to_act }: SnapshotInput,
): { headline: string; sentence: string } | null {
  const { actor, board, history } = node;
  if (!potOdds.isFacingBet || actionKindOf(history.at(-1) ?? '') !== 'all-in') return null;
  const versus = otherSide(actor);
  const opponent = positions[otherSide(next_to_act)];
  const range = rangeBefore(node, versus);
  const against = [
    { words: `all that ${theSeat(opponent)} can have here`, range },
    { words: 'the strongest fifth of it', range: strongestOf(range, rangeBefore(node, actor), node) },
  ];
  const equities = against.flatMap(({ range }) => comboEquityVsRange(combo, range, board)?.equity ?? []);
  if (equities.length < against.length) return null;
  const name = swapComboCards(orderedCombo(combo));
  const answer = {
    play: 'call' as const,
    versus: opponent,
    isOnlyChoice: true,
    isTournament: false,
    hands: { [name]: callAgainst(equities, potOdds.requiredEquity) },
    neededPct: potOdds.impliedOddsPercentage,
    against,
    opponents: 1,
  };
  return { headline: allInHeadline(answer, name), sentence: allInSentence(answer, name) };
}

/** What somebody began the street with. */
const rangeBefore = (node: StreetNode, side: SolveSide): WeightedCombo[] =>
  node[`range_${side}`].flatMap(({ combo, root_weight }: StreetReach) =>
    root_weight > 0 ? { combo, weight: root_weight } : [],
  );

/** By what they win from all that the other one can have. */
function strongestOf(range: WeightedCombo[], other: WeightedCombo[], { board }: StreetNode): WeightedCombo[] {
  const equities = rangeVsRangeEquity(range, other, board)?.hero;
  const equityOf = ({ combo }: WeightedCombo) => equities?.get(combo) ?? 0;
  let left = sumOf(range, ({ weight }) => weight) * STRONGEST;
  return range
    .toSorted((a, b) => equityOf(b) - equityOf(a))
    .filter(({ weight }) => {
      left -= weight;
      return left + weight > 0;
    });
}
