import { roundTo } from '../../figures/rounding';
import { meanOf } from '../../figures/sums';
import { comboEquityVsRange } from '../../poker/rangeEquity';
import { otherSide } from '../../poker/solverNode';
import { handGridNames, liveCombosOfClass } from '../../poker/startingHands';
import type { StreetNode } from '../../solver/street';
import { reachOf } from '../nodePolicy';
import { neededEquity } from '../price/potOdds';
import { mostLikely } from './byEquity';
import { type DecisionSpot, hisHandsWords } from './decisionSpot';
import { type Holding, isKind } from './question/holdings';

/** The suits change little where no flush lies there, and each combo takes a moment. */
const MOST_COMBOS = 4;

/** Some combos of a hand such as "AK", "77" or "KhQh" that can still be held. None of a kind of hand. */
export function combosOf(holding: Holding, { board }: Pick<StreetNode, 'board'>): string[] {
  if (isKind(holding)) return [];
  const all =
    holding.length === 4
      ? [holding].filter(combo => !board.some(card => combo.includes(card)))
      : handGridNames.filter(name => name.startsWith(holding)).flatMap(name => liveCombosOfClass(name, board));
  const step = Math.ceil(all.length / MOST_COMBOS);
  return all.filter((_, place) => place % step === 0);
}

/** How a hand stands with which the solver never comes here. Null for a kind of hand. */
export function strangeHandWords(
  { node, opponent, decision }: Pick<DecisionSpot, 'node' | 'opponent' | 'decision'>,
  holding: Holding,
): string | null {
  const range = reachOf(node, otherSide(node.actor));
  const equities = combosOf(holding, node).flatMap(combo => comboEquityVsRange(combo, range, node.board)?.equity ?? []);
  if (equities.length === 0) return null;
  const { potOdds } = decision.input;
  const equity = meanOf(equities, one => one);
  const isFold = equity < potOdds.requiredEquity;
  const price = neededEquity(potOdds);
  return [
    `${holding} has **${roundTo(equity * 100, 1)}%** equity against ${hisHandsWords({ node, opponent })}.`,
    price,
    // Before the river later bets count, too.
    price && node.board.length === 5 && `So it is ${isFold ? 'a' : 'no'} fold.`,
    price &&
      node.board.length < 5 &&
      mostLikely(equity * 100, potOdds, node.board.length, decision.input.stack_bb).trim(),
  ]
    .filter(Boolean)
    .join(' ');
}
