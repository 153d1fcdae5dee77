import { roundTo } from '../figures/rounding';
import { sumOf } from '../figures/sums';
import { actionKindOf, actionSizeOf, isSizedAggression } from '../poker/actionCodes';
import { chipsToBb } from '../poker/numberFormats';
import type { SolveCombo } from '../poker/solverNode';
import { BIG_BLIND_CHIPS, type StreetArtifact, type StreetNode } from '../solver/street';
import { choiceOf } from './bestPlay';
import { knownValues, leastValueOf, OWN_CHOICE_FROM, solversSizeOf } from './knownValues';
import { lossOfSize, type SizeLoss } from './sizeLoss';
import { canWait, isPaidByPeople } from './slowPlay';

/** What one decision cost. */
export type PlayGrade = {
  /** By which the play is told. The menu may lack it. */
  playedCode: string;
  bestCode: string;
  label: GradeLabel;
  /** 0 for what the solve itself can't tell apart. */
  evLossBb: number;
  /** The same in percent of the pot, at most 100. */
  lossPct: number;
};

/** The same against the solve, with all that can be played there. */
export type Grade = PlayGrade & {
  actions: SolvedActions;
  /** What the hero did: one of them, or a size that the solve lacks. */
  played: SolvedAction;
  /** He bet or raised as the solver does, but so much less that it counts. */
  isSmaller?: true;
};
export type GradeLabel = 'correct' | 'inaccuracy' | 'mistake';

/** An action of the menu, for the hero's own hand. */
export type SolvedAction = {
  actionId: string;
  /** A bet or raise in total, and what a call adds. Null for a check or a fold. */
  amountBb: number | null;
  /** From 0 to 1. */
  frequency: number;
  evBb: number;
  /** What it gives up against the solver's choice. 0 where the solve can't tell them apart. */
  lossBb: number;
  /** Its solve undervalues it: a strong hand waits, or raises where hardly anybody does. */
  isSlowPlay?: true;
};
/** A decision always has one at least, and who asks for the best of them needn't wonder. */
export type SolvedActions = [SolvedAction, ...SolvedAction[]];

/** Losses from these on, in percent of the pot. */
export const LEAST_LOSS_PCT: Record<Exclude<GradeLabel, 'correct'>, number> = { inaccuracy: 2, mistake: 5 };
/** Several big blinds are a lot in every pot, so no more of a larger one counts. */
const MOST_COUNTED_BB = 60;
/** From which loss on a play is called so. */
export const leastLossBb = (label: Exclude<GradeLabel, 'correct'>, potBb: number) =>
  (LEAST_LOSS_PCT[label] / 100) * Math.min(potBb, MOST_COUNTED_BB);

/** What a best answer still wins from a solve. A smaller loss says nothing about the player. */
export const solveErrorChips = ({ metadata, viewer }: StreetArtifact) =>
  (metadata.exploitability_pct / 100) * viewer.nodes[0]!.pot;

export type GradedPlay = {
  code: string;
  /** The size that was played, where the solve lacks it. */
  chips?: number | undefined;
  /** The same as it was on the table, whose pot may differ a little from the solve's. */
  tableChips?: number | undefined;
};

/**
 * Older solves had two sizes, and a bet was worth what the nearest of them was: hands that were graded so keep their grades, whoever
 * reads the solve again.
 */
export const pricesSizes = ({ metadata: { bet_sizes } }: StreetArtifact) => {
  const { bets, raises } = bet_sizes.flop.oop;
  return !raises || bets.length > 2;
};

/** What was played, as it is graded. */
export const playIn = (
  artifact: StreetArtifact,
  code: string,
  otherSize: { chips: number; totalBb: number } | null,
): GradedPlay =>
  otherSize && pricesSizes(artifact)
    ? { code, chips: otherSize.chips, tableChips: otherSize.totalBb * BIG_BLIND_CHIPS }
    : { code };

/** The code of what the solver does most. */
export const choiceAt = (menu: readonly string[], frequencies: readonly number[]): string =>
  choiceOf(menu, code => frequencies[menu.indexOf(code)]!, actionKindOf)!;

/** The grade of a play. Null where the solve knows too little to say anything. */
export function gradeAction(
  node: StreetNode,
  combo: SolveCombo,
  { code, chips, tableChips = chips }: GradedPlay,
  errorChips: number,
): Grade | null {
  if (!combo.action_ev) return null;
  const { menu, pot } = node;
  const values = knownValues(node, combo);
  const judge = judgeBy(node, combo, values, errorChips);
  const plays = menu.map((actionId, i) => judge({ actionId, frequency: combo.frequencies[i]!, value: values[i]! }));

  const sizeChips = chips ?? actionSizeOf(code);
  const solved = plays.find(({ actionId }) => actionId === code && actionSizeOf(code) === sizeChips);
  const choice = choiceAt(menu, combo.frequencies);
  const between = solved ? 0 : lossOfSize(sizesAt(node, plays), sizeChips);
  if (between === null) return null;
  const otherValue = Math.max(values[menu.indexOf(choice)]! - between, leastValueOf(node, combo, sizeChips));
  const otherCode = `${code[0]} ${roundTo(tableChips ?? sizeChips, 2)}`;
  const own = solved ?? judge({ actionId: otherCode, frequency: 0, value: otherValue });
  if (own.isUnknown) return null;

  const [lossBb, potBb] = [chipsToBb(own.lossChips), chipsToBb(pot)];
  const isCostly = lossBb >= leastLossBb('inaccuracy', potBb);
  const solversSize = isSizedAggression(code) && isCostly && solversSizeOf(node, combo);
  const larger = solversSize && sizeChips < actionSizeOf(solversSize) ? solversSize : null;
  const actions = plays.map(play => solvedAction(node, play)) as SolvedActions;
  return {
    playedCode: code,
    bestCode: own.lossChips === 0 ? code : (larger ?? choice),
    label: labelOf(lossBb, potBb, larger !== null),
    ...(larger && { isSmaller: true as const }),
    evLossBb: roundTo(lossBb, 2),
    lossPct: lossPctOf(lossBb, potBb),
    actions,
    played: solved ? actions[plays.indexOf(solved)]! : solvedAction(node, own),
  };
}

/** A play with one hand, in chips. */
type Play = { actionId: string; frequency: number; value: number };
type JudgedPlay = Play & { lossChips: number; isUnknown: boolean; isSlowPlay: boolean };

/**
 * What a play gives up against what the solver does most with the hand. What the solve can't know isn't held against the player: a loss
 * within its doubt passes, and so does whatever it often does itself. Where such a play passes though another one would win a mistake's
 * worth more, the solve has not learned the spot, and nobody can judge it.
 */
function judgeBy(node: StreetNode, combo: SolveCombo, values: readonly number[], errorChips: number) {
  const { menu, pot } = node;
  const { frequencies } = combo;
  const choiceValue = values[menu.indexOf(choiceAt(menu, frequencies))]!;
  const bestValue = Math.max(...values);
  const leastChips = (label: Exclude<GradeLabel, 'correct'>) => leastLossBb(label, chipsToBb(pot)) * BIG_BLIND_CHIPS;
  const mistakeChips = leastChips('mistake');
  const ownLossChips = sumOf([...menu.keys()], i => frequencies[i]! * (bestValue - values[i]!));
  const doubtChips = Math.max(ownLossChips, Math.min(errorChips, mistakeChips));
  return (play: Play): JudgedPlay => {
    const lossChips = Math.max(0, choiceValue - play.value);
    const passes = play.frequency >= OWN_CHOICE_FROM || lossChips <= doubtChips;
    const isUnknown = passes && bestValue - play.value >= mistakeChips;
    const isHeld = !passes || isUnknown;
    const isUndervalued = (code: string) =>
      canWait(node, combo, code) || isPaidByPeople(node, combo, code, actionSizeOf(code));
    const isSlowPlay = isHeld && lossChips >= leastChips('inaccuracy') && isUndervalued(play.actionId);
    return { ...play, lossChips: isHeld ? lossChips : 0, isUnknown: isUnknown && !isSlowPlay, isSlowPlay };
  };
}

const solvedAction = (node: StreetNode, play: JudgedPlay): SolvedAction => ({
  actionId: play.actionId,
  amountBb: amountOf(node, play.actionId),
  frequency: roundTo(play.frequency, 4),
  evBb: roundTo(chipsToBb(play.value), 2),
  lossBb: play.isSlowPlay ? 0 : roundTo(chipsToBb(play.lossChips), 2),
  ...(play.isSlowPlay && { isSlowPlay: true as const }),
});

/** The right play in too small a size is judged one step milder. */
export function labelOf(lossBb: number, potBb: number, isSmaller = false): GradeLabel {
  const steps = (['inaccuracy', 'mistake'] as const).filter(label => lossBb >= leastLossBb(label, potBb)).length;
  return (['correct', 'inaccuracy', 'mistake'] as const)[isSmaller ? Math.max(0, steps - 1) : steps]!;
}

/** In percent of the pot, at most 100. */
export const lossPctOf = (lossBb: number, potBb: number) => roundTo(Math.min(100, (lossBb / potBb) * 100), 1);

/** All that can be put in at a decision, with what it gives up. */
const sizesAt = ({ history }: StreetNode, plays: readonly JudgedPlay[]): SizeLoss[] =>
  plays.flatMap(({ actionId, lossChips }) => {
    if (actionId === 'F') return [];
    return { size: actionSizeOf(actionId === 'C' ? (history.at(-1) ?? '') : actionId), loss: lossChips };
  });

function amountOf({ stack_oop, stack_ip }: StreetNode, code: string): number | null {
  if (isSizedAggression(code)) return roundTo(chipsToBb(actionSizeOf(code)), 2);
  return code === 'C' ? roundTo(chipsToBb(Math.abs(stack_oop - stack_ip)), 2) : null;
}

/** Who gives up this much of a pot, in percent, keeps half of his score. */
const HALVED_BY_PCT = 20;

/** From 0 to 100 for all losses of a hand. */
export const handScoreOf = (lossPcts: readonly number[]) =>
  Math.round(100 * 0.5 ** (lossPcts.reduce((sum, pct) => sum + pct, 0) / HALVED_BY_PCT));
