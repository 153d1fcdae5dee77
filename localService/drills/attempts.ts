/*
 * Turns one answer to a drill spot into the record that is kept of it. The grade is worked out
 * from the spot, the chosen action and the size, and the verdict and the price are then derived
 * from that grade. What the solver prefers is read from the spot alone. Where no figure can be
 * given, the helpers leave the price out or put null for a size.
 */
import type { DrillAnswerSubmission, DrillAttempt, DrillSpot, SizeCategory } from '../../bridge/service';
import { actionAmountBB, drillActionKind } from '../../drills/actionTexts';
import { lossOfAnswer } from '../../drills/answerPrice';
import { solverChoiceOf } from '../../drills/grading';
import { drillVerdict, gradeSpotAnswer, type SpotGrade } from '../../drills/verdict';
import { roundTo } from '../../figures/rounding';

/** A bet's part of the pot, and how it is called. */
const SIZE_CATEGORIES: { upTo: number; category: SizeCategory }[] = [
  { upTo: 0.4, category: 'small' },
  { upTo: 0.75, category: 'medium' },
  { upTo: 1.1, category: 'large' },
  { upTo: Number.POSITIVE_INFINITY, category: 'overbet' },
];

/** Grades an answer like the page. What the page says of it is stored, and not believed. */
export function attemptOf(
  spot: DrillSpot,
  {
    selectedAction,
    selectedSizeBB,
    sessionId,
  }: Pick<DrillAnswerSubmission, 'selectedAction' | 'selectedSizeBB' | 'sessionId'>,
  createdAt: number,
): Omit<DrillAttempt, '_id'> {
  const grade = gradeSpotAnswer(spot, selectedAction, selectedSizeBB);
  // The spot needs a verdict and a solver's choice. If either were null, reading its fields below
  // would throw, and no attempt would be returned.
  const verdict = drillVerdict(spot, grade)!;
  const choice = solverChoiceOf(spot)!;
  const { concept = '', street, heroCards, board, heroPosition, villainPosition } = spot;
  return {
    spotId: spot._id,
    sessionId,
    createdAt,
    concept,
    street,
    heroCards,
    board,
    heroPosition,
    villainPosition,
    selectedAction,
    selectedSizeBB,
    sizingResult: grade.sizingResult,
    sizingDeviation: grade.sizingDeviation,
    selectedActionType: drillActionKind(selectedAction) ?? '',
    selectedSizeCategory: sizeCategoryOf(spot, selectedSizeBB),
    isAllIn: grade.isAllIn,
    optimalAction: choice.action,
    optimalSizeBB: optimalSizeOf(spot, choice.action),
    result: grade.result,
    resultTone: verdict.tone === 'neutral' ? 'warning' : verdict.tone,
    resultBanner: verdict.message,
    resultSubtext: verdict.subtext,
    ...priceOf(spot, grade),
  };
}

/** Charts name no price. */
function priceOf(spot: DrillSpot, answer: SpotGrade): Pick<DrillAttempt, 'lossBb' | 'lossPct'> {
  const lossBb = lossOfAnswer(spot, answer);
  if (lossBb === null || !spot.potBB) return {};
  // The share is taken from the unrounded loss: 1.234bb in a pot of 6bb is stored as 1.23 and
  // 20.6. A loss greater than the pot stays at 100.
  return { lossBb: roundTo(lossBb, 2), lossPct: roundTo(Math.min(100, (lossBb / spot.potBB) * 100), 1) };
}

/** Before the flop the pot says nothing about a raise. */
function sizeCategoryOf({ street, potBB }: DrillSpot, sizeBB: number | null): SizeCategory | null {
  if (sizeBB === null || !potBB || street === 'PREFLOP') return null;
  // The first limit that isn't exceeded wins, so the rows must stay in rising order. A bet of 3bb
  // into 4bb is 0.75 and still medium. The infinite last row catches whatever is larger.
  return SIZE_CATEGORIES.find(({ upTo }) => sizeBB / potBB <= upTo)!.category;
}

function optimalSizeOf({ stackBB, bbSizeChips }: DrillSpot, action: string): number | null {
  const kind = drillActionKind(action);
  if (kind === 'allin') return stackBB ?? null;
  // Only a bet or a raise has its size in the action's text. Other kinds have none, except all-in,
  // which is the stack.
  return kind === 'bet' || kind === 'raise' ? actionAmountBB(action, bbSizeChips) : null;
}
