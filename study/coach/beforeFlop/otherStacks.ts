import { chipsToBb } from '../../../poker/numberFormats';
import { comboEquityVsRange } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import { inBb } from '../../commentRules';
import { reachOf } from '../../nodePolicy';
import type { DecisionSpot } from '../decisionSpot';
import { NO_RANGES } from '../makeUp';
import { exact } from '../opponent/otherPlayer';

/** "And with 30bb, still a call?" The price is that of the other all-in, and his hands are those of the one that he made. */
export function otherStacksWords({ node, combo, opponent, decision }: DecisionSpot, depthBb: number): string {
  const { potOdds } = decision.input;
  const equity = comboEquityVsRange(combo, reachOf(node, otherSide(node.actor)), node.board)?.equity;
  if (!potOdds.isFacingBet || equity === undefined) return NO_RANGES;
  const spare = equity - potOdds.requiredEquity;
  const lead = spare > CLEARLY ? '**Call.**' : spare < 0 ? '**Fold.**' : '**That is close.**';
  const isMore = potOdds.betAmountBB > chipsToBb(Math.abs(node.stack_oop - node.stack_ip));
  const bets = isMore
    ? 'With more to lose people do it with better hands.'
    : 'With less to lose people do it with more hands.';
  return `${lead} With stacks of ${inBb(depthBb)} you call ${inBb(potOdds.betAmountBB)}, which needs ${potOdds.impliedOddsPercentage}% equity. Against the hands with which ${opponent} goes all-in here ${combo} has **${exact(equity)}**. ${bets}`;
}
/** In equity: so much better his hands may well be. */
const CLEARLY = 0.1;
