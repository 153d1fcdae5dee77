/*
 * Converts a drill spot into the snapshot of an analysed hand, so that panels made for such hands
 * can show drills too. Actions are rewritten with a readable label and their frequency, and
 * positions are sorted into in and out of position. The betting history is reduced to the one bet
 * or raise that the hero faces.
 */
import { solverActionLabel } from '../../../drills/actionTexts';
import type { DrillSpot, SpotAction, SpotRange } from '../../../drills/drillSpot';
import { facingBetBB, frequencyOf } from '../../../drills/grading';
import type { DecisionSnapshot } from '../../../study/decisionSnapshot';

/** The spot as the decision of an analysed hand, which all that explains one can read. */
export function spotSnapshot(spot: DrillSpot): DecisionSnapshot {
  // The default matters twice: the street is also the key under which the faced action is stored.
  const { street = 'FLOP', comboStrategy, optimalStrategy, coachExplanation } = spot;
  const { heroPosition, villainPosition, heroPositionRelative: side = 'oop' } = spot;
  // A missing list becomes an empty one, so optimalStrategy is filled in even for a spot without a
  // strategy.
  const actionsIn = (actions: readonly SpotAction[] = []) =>
    actions.map(action => ({
      action: action.action,
      displayName: solverActionLabel(action.action, spot.bbSizeChips),
      frequency: frequencyOf(action),
    }));
  // An absent range stays undefined, which lets the panels tell it from an empty one.
  const rangeOf = (range: SpotRange | undefined) =>
    range && {
      ...range,
      categories: range.categories.map(category => ({
        ...category,
        // Whoever shows ranges takes actions as they are written.
        strategyActions: actionsIn(category.strategyActions).map(one => ({ ...one, action: one.displayName })),
      })),
    };
  const { rangeAdvantage, boardAnalysis, blockerImpact, handFeatures } = spot;
  // The hero counts as out of position when the spot doesn't say. With the hero in the BB and
  // 'oop', the villain's seat lands in ip and BB in oop.
  const [ip, oop] = side === 'ip' ? [heroPosition, villainPosition] : [villainPosition, heroPosition];
  return {
    street,
    streetComment: coachExplanation?.explanation,
    glossaryHits: coachExplanation?.glossaryHits,
    heroCombo: spot.heroCards,
    solverTags: spot.solverTags,
    solver: {
      rangeAdvantage,
      boardAnalysis,
      blockerImpact,
      handFeatures,
      heroRange: rangeOf(spot.heroRange),
      villainRange: rangeOf(spot.villainRange),
      comboStrategy: comboStrategy && { topActions: actionsIn(comboStrategy.topActions) },
      optimalStrategy: { actionFrequencies: actionsIn(optimalStrategy?.actionFrequencies) },
    },
    snapshotInput: {
      street,
      next_to_act: side,
      positions: { ip: ip ?? '', oop: oop ?? '' },
      pot_bb: spot.potBB,
      stack_bb: spot.stackBB,
      board: spot.board,
      pot_type: spot.potType,
      streetActionsHistory: { [street]: [facedAction(spot), ''] },
    },
  };
}

function facedAction(spot: DrillSpot): string {
  const facingBB = facingBetBB(spot);
  // Facing 5 BB gives "raise 5" before the flop and "bet 5" after it; facing nothing gives an
  // empty string.
  return facingBB > 0 ? `${spot.street === 'PREFLOP' ? 'raise' : 'bet'} ${facingBB}` : '';
}
