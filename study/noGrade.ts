import type { DecisionSnapshot } from './decisionSnapshot';
import type { SnapshotInput } from './heroDecisions';

/** Why a decision that is in a solve has no grade from it. */
export const NO_GRADE_REASONS = {
  drill: 'The drill played this for you, to bring you to the decision that you practise. So it is not graded.',
  play: 'The solver never plays anything like this here, so it has no value to grade the decision by.',
  price:
    'The solver has no bet of this size here, and what is right against its nearest one can be wrong against this one. So this decision is not graded.',
  waiting:
    "Strong hands and draws can still raise on a later street, which this solve doesn't know. So it can't tell what waiting costs, and this decision is not graded.",
  raising:
    'The solver hardly ever raises here, so its opponent folds more to it than people do. A strong hand wins more by a raise than this solve knows, so this decision is not graded.',
  folds:
    'So large a bet wins by what folds, and nobody knows how much people fold to it. So this decision is not graded.',
  alone:
    'The solver never gets here with your hand, and the hands with which it does hardly ever bet. What it would do with yours alone says little, so this decision is not graded.',
  rare: 'The solver practically never plays this line, so it knows too little to say anything about it.',
  line: 'The solver knows too little of this line to grade the decision.',
  // Stored analyses have this name for any bet that is answered by its price alone.
  allIn:
    'The solver has no answer here that one could rely on. What is told follows from the price and from what the opponent can hold.',
  hand: "The solver hardly ever gets here with your hand, and so its opponent doesn't reckon with it. That would make whatever you do look worse than it was, so this decision is not graded.",
  question: 'The solver knows too little of this line to give an answer.',
};
export type NoGrade = keyof typeof NO_GRADE_REASONS;

/** The same of a decision that no solve has. */
export const LEFT_SOLVE =
  "This hand left the solve's lines: the solver rarely or never plays this, so there's nothing exact to grade it on.";

/** What the solve holds of the decision is no answer to it, so none of it is told, be it a figure or a sentence. */
const UNKNOWN = new Set<NoGrade>(['price', 'rare', 'line', 'allIn', 'hand', 'question']);

/** Why nothing is told of a decision though its solve is there. Null where it is known. */
export const unknownReason = (noGrade: NoGrade | null | undefined): string | null =>
  noGrade && UNKNOWN.has(noGrade) ? NO_GRADE_REASONS[noGrade] : null;

/**
 * Why the solver has no advice there. It has some for a hand that hardly ever gets there, unless that faces a bet: who bets doesn't
 * reckon with it.
 */
export const unansweredReason = (
  noGrade: NoGrade | null | undefined,
  { potOdds }: Pick<SnapshotInput, 'potOdds'>,
): string | null => (noGrade === 'hand' && !potOdds.isFacingBet ? null : unknownReason(noGrade));

type Stored = Pick<DecisionSnapshot, 'noGrade' | 'ungraded' | 'solverRef' | 'streetComment'>;

/** Every stored analysis is read through this: older ones hold figures of decisions that their solve doesn't know. */
export const withKnownFigures = <Snapshot extends Stored>(snapshots: Snapshot[]): Snapshot[] =>
  snapshots.map(snapshot => {
    const noGrade = snapshot.noGrade ?? earlierNoGrade(snapshot);
    if (!noGrade) return snapshot;
    return unknownReason(noGrade)
      ? { ...snapshot, noGrade, solver: undefined, exploitations: undefined }
      : { ...snapshot, noGrade };
  });

/** Older analyses have the reason in their comment alone. */
function earlierNoGrade({ ungraded, solverRef, streetComment }: Stored): NoGrade | undefined {
  if (!ungraded || solverRef?.version !== 'v3') return undefined;
  if (streetComment === NO_GRADE_REASONS.drill) return 'drill';
  return streetComment === NO_GRADE_REASONS.hand ? 'hand' : 'line';
}
