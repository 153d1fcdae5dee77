/*
 * Turns the read worker's tag block into the solver part of a decision snapshot. EVs in chips
 * become big blinds, and the actions of the range, the hand and each hand category all go through
 * the same conversion, so they come out in one shape.
 */
import { roundTo } from '../../figures/rounding';
import { chipsToBb } from '../../poker/numberFormats';
import type { NodeRead } from '../../readWorker/ranges/nodeRead';
import { kindOf } from '../../readWorker/tags/decision';
import type { TagAction, TagBlock } from '../../readWorker/tags/tagBlock';
import type { DecisionAction, DecisionSolver } from '../../study/decisionSnapshot';
import { actionLabel } from '../../study/strategyAction';
import { capitalized } from '../../words/forms';

/** What the read worker found out about a decision, as the service would put it into the analysis: in words and big blinds. */
export function solverBlockForSnapshot(block: TagBlock, { heroEvMean }: Pick<NodeRead, 'heroEvMean'>): DecisionSolver {
  const { boardAnalysis, rangeAdvantage, heroRange, optimalStrategy, comboStrategy } = block;
  // A category without actions gets an empty list instead of none.
  const categories = heroRange.categories.map(({ strategyActions = [], ...category }) => ({
    ...category,
    strategyActions: strategyActions.map(normalizeSolverAction),
  }));
  // The spread has to come first, so that the converted parts replace the raw ones of the same
  // name. An unknown EV stays null, as 0 would be a figure.
  return {
    ...block,
    evHero: heroEvMean === null ? null : roundTo(chipsToBb(heroEvMean), 2),
    boardAnalysis: { ...boardAnalysis, wetness: boardAnalysis.wetness?.split('_').map(capitalized).join(' ') },
    rangeAdvantage: rangeAdvantage && { ...rangeAdvantage, delta: rangeAdvantage.equityDelta },
    heroRange: { ...heroRange, categories },
    optimalStrategy: {
      recommendedAction: normalizeSolverAction(optimalStrategy.recommendedAction),
      actionFrequencies: optimalStrategy.actionFrequencies.map(normalizeSolverAction),
    },
    comboStrategy: comboStrategy && {
      ...comboStrategy,
      topActions: comboStrategy.topActions.map(normalizeSolverAction),
    },
  };
}

/** "B 33" is "Bet 3.3". */
export function normalizeSolverAction({ action, frequency, ev, sizing }: TagAction): DecisionAction {
  // Only a code with a digit is given a new label. The kind is taken from the code as it came, not
  // from that label.
  return {
    action: /\d/.test(action) ? actionLabel(action) : action,
    actionType: kindOf({ action }),
    isAggressive: sizing !== null,
    frequency,
    freq: frequency,
    ev: ev === null ? null : roundTo(chipsToBb(ev), 2),
    sizing: sizing && { bb: sizing.amountBB, potFraction: sizing.potFraction },
  };
}
