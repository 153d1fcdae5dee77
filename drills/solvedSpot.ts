import { roundTo } from '../figures/rounding';
import { actionKindOf, actionSizeOf } from '../poker/actionCodes';
import type { Card } from '../poker/cards';
import { handClassOfCombo, swapComboCards } from '../poker/startingHands';
import { orderedCombo } from '../solver/hands';
import { canonicalBoard, renameSuits, type SuitMap } from '../solver/suits';
import type { DecisionAdvice } from '../study/adviseDecision';
import { glossaryHitsOf } from '../study/glossary/glossaryHits';
import type { RangeSide } from '../study/rangeSide';
import type { StrategyAction } from '../study/strategyAction';
import type { SolverRef } from '../study/studyRecords';
import { DRILL_CHIPS_PER_BB } from './actionTexts';
import type { ConceptSpot } from './conceptSpots';
import { CONCEPTS_WITH_COACH_BREAKDOWN } from './concepts';
import type { DrillSpot, SpotAction, SpotRange, SpotStreet } from './drillSpot';
import { postflopSeatsOf } from './seats';
import { playSpot } from './spotPlay';

/** A decision as it was drawn, in the suits of its solves. */
type DrawnSpot = {
  place: ConceptSpot;
  board: Card[];
  /** The codes of all actions since the flop. */
  codes: string[];
  combo: string;
};

const STREETS: Record<number, SpotStreet> = { 3: 'FLOP', 4: 'TURN', 5: 'RIVER' };

/**
 * From the suits of a solve to those of a hand on its flop in other suits. Those that are alike on the flop can be named in several
 * ways: this is the one in which the solve of the turn is found again.
 */
export const suitsOnFlop = (board: readonly Card[], suits: SuitMap): SuitMap =>
  canonicalBoard(board.slice(0, 3).map(card => renameSuits(card, suits))).suitMap;

/** The spot before the solver has its say, in other suits. */
export function drawnFacts({ place, board, codes, combo }: DrawnSpot, suits: SuitMap): DrillSpot {
  const { concept, line, hero, villain } = place;
  const suitMap = suitsOnFlop(board, suits);
  const inHand = (cards: string) => renameSuits(cards, suitMap);
  const facts: DrillSpot = {
    _id: '',
    concept,
    street: STREETS[board.length],
    board: board.map(inHand),
    boardSig: canonicalBoard(board).board.join(''),
    // Players name the higher card first.
    heroCards: swapComboCards(orderedCombo(inHand(combo))),
    heroPosition: hero,
    villainPosition: villain,
    heroPositionRelative: postflopSeatsOf(hero, villain).heroIsIP ? 'ip' : 'oop',
    potType: line.split(' ')[0],
    gameType: 'cash',
    effectiveStackBB: 100,
    bbSizeChips: DRILL_CHIPS_PER_BB,
    actionHistory: codes.map(code =>
      actionKindOf(code) === 'all-in' ? `all-in ${actionSizeOf(code)}` : actionText(code),
    ),
    solverTags: [],
  };
  const { steps, hero: own } = playSpot(facts);
  return { ...facts, stackBB: steps.findLast(step => step.place === own)!.stackBB };
}

/** "bet 35" for the code "B 35". An all-in needs no amount: it is all that is left. */
function actionText(code: string): string {
  const type = actionKindOf(code);
  return type === 'bet' || type === 'raise' ? `${type} ${actionSizeOf(code)}` : type;
}

/** The spot with everything that its solve says. Null when the solve doesn't have the decision. */
export function answeredSpot(
  facts: DrillSpot,
  { answer, comment, solver }: DecisionAdvice,
  solverRef: SolverRef | null,
): DrillSpot | null {
  const { comboStrategy, handFeatures } = solver ?? {};
  if (!solver || !comboStrategy || !handFeatures) return null;
  const topActions = answer.actions
    .map(({ actionId, frequency, evBb, lossBb, isSlowPlay }) => ({
      action: actionText(actionId),
      freq: roundTo(frequency * 100, 1),
      ev: evBb,
      ...(lossBb !== undefined && { lossBb }),
      ...(isSlowPlay && { isSlowPlay }),
    }))
    .sort((a, b) => b.freq - a.freq);
  const { recommendedAction, actionFrequencies } = solver.optimalStrategy;
  return {
    ...facts,
    potBB: solver.pot,
    solverRef,
    comboStrategy: { topActions, archetype: comboStrategy.archetype, equityVsRange: comboStrategy.equityVsRange },
    optimalStrategy: {
      recommendedAction: spotAction(recommendedAction),
      actionFrequencies: actionFrequencies.map(spotAction),
    },
    handFeatures: { ...handFeatures, handNotation: handClassOfCombo(facts.heroCards!) },
    rangeAdvantage: solver.rangeAdvantage,
    boardAnalysis: solver.boardAnalysis,
    blockerImpact: solver.blockerImpact,
    heroRange: spotRange(solver.heroRange),
    villainRange: spotRange(solver.villainRange),
    ...(CONCEPTS_WITH_COACH_BREAKDOWN.has(facts.concept!) && {
      coachExplanation: { explanation: comment, glossaryHits: glossaryHitsOf(comment) },
    }),
  };
}

/** Drills write amounts in chips. */
const spotAction = ({ actionType, freq, ev, sizing }: StrategyAction): SpotAction => ({
  action:
    sizing && actionType !== 'all-in' ? `${actionType} ${roundTo(sizing.bb * DRILL_CHIPS_PER_BB, 0)}` : actionType,
  freq,
  ev,
});

const spotRange = ({ categories, totalCombos }: RangeSide<StrategyAction>): SpotRange => ({
  totalCombos,
  categories: categories.map(({ strategyActions, ...category }) => ({
    ...category,
    ...(strategyActions && { strategyActions: strategyActions.map(spotAction) }),
  })),
});
