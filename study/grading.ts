import { roundTo } from '../figures/rounding';
import { sumOf } from '../figures/sums';
import { actionSizeOf, isBetOrRaise, isSizedAggression } from '../poker/actionCodes';
import { chipsToBb } from '../poker/numberFormats';
import type { SolveCombo } from '../poker/solverNode';
import { BIG_BLIND_CHIPS, type StreetArtifact, type StreetNode } from '../solver/street';
import { choiceOf } from './bestPlay';
import { knownValues, leastValueOf, OWN_CHOICE_FROM, solversSizeOf } from './knownValues';
import { lossOfSize, type PricedSize } from './sizePrice';
import { canWait } from './slowPlay';

/** What one decision cost against the solve. */
export type Grade = {
  /** By which the play is told. The menu may lack it. */
  playedCode: string;
  bestCode: string;
  label: GradeLabel;
  /** 0 for what the solve itself can't tell apart. */
  evLossBb: number;
  /** The same in percent of the pot, at most 100. */
  lossPct: number;
  actions: SolvedAction[];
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
  /** Its solve has no price for it. */
  isSlowPlay?: true;
};

/** From these losses on, in percent of the pot. */
export const INACCURACY_FROM_PCT = 2;
export const MISTAKE_FROM_PCT = 5;
/** It plays so itself, and gives up too little by it to tell the two apart. */
export const isOwnChoice = (frequency: number, lossPct: number) =>
  frequency >= OWN_CHOICE_FROM && lossPct < MISTAKE_FROM_PCT;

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
  choiceOf(menu, code => frequencies[menu.indexOf(code)]!, isBetOrRaise)!;

/**
 * What a play gives up against what the solver does most with the hand, and what that makes of it. What the solve can't know isn't
 * held against the player: its own error, what it hasn't learned in a rare line, what a hand wins that can still raise on a later
 * street, and how people answer another size. Null where that leaves nothing to say: the play passes, though another one would win
 * a mistake's worth more.
 */
export function gradeAction(
  node: StreetNode,
  combo: SolveCombo,
  { code, chips, tableChips = chips }: GradedPlay,
  errorChips: number,
): Grade | null {
  const { menu, pot } = node;
  const { frequencies } = combo;
  if (!combo.action_ev) return null;
  const values = knownValues(node, combo);
  const choice = menu.indexOf(choiceAt(menu, frequencies));
  const inPct = (chips: number) => (chips / pot) * 100;
  const bestValue = Math.max(...values);
  const ownLossChips = sumOf([...menu.keys()], i => frequencies[i]! * (bestValue - values[i]!));
  const doubtChips = Math.max(ownLossChips, Math.min(errorChips, (MISTAKE_FROM_PCT / 100) * pot));
  const judge = (value: number, frequency: number): JudgedPlay => {
    const lossChips = Math.max(0, values[choice]! - value);
    const passes = frequency >= OWN_CHOICE_FROM || lossChips <= doubtChips;
    const isUnknown = passes && inPct(bestValue - value) >= MISTAKE_FROM_PCT;
    return { lossChips: passes && !isUnknown ? 0 : lossChips, isUnknown };
  };
  const plays = menu.map((code, i): JudgedPlay => {
    const play = judge(values[i]!, frequencies[i]!);
    const isSlowPlay = inPct(play.lossChips) >= INACCURACY_FROM_PCT && canWait(node, combo, code);
    return isSlowPlay ? { lossChips: 0, isUnknown: false, isSlowPlay } : play;
  });

  const place = menu.indexOf(code);
  const sizeChips = chips ?? actionSizeOf(code);
  const isSolved = place >= 0 && sizeChips === actionSizeOf(code);
  const between = isSolved ? null : lossOfSize(sizesAt(node, plays), sizeChips);
  if (!isSolved && between === null) return null;
  const own =
    between === null
      ? plays[place]!
      : judge(Math.max(values[choice]! - between, leastValueOf(node, combo, sizeChips)), 0);
  if (own.isUnknown) return null;

  const actionOf = (actionId: string, frequency: number, ev: number, loss: number): SolvedAction => ({
    actionId,
    amountBb: amountOf(node, actionId),
    frequency: roundTo(frequency, 4),
    evBb: roundTo(chipsToBb(ev), 2),
    lossBb: roundTo(chipsToBb(loss), 2),
  });
  const actions = menu.map((actionId, i) => ({
    ...actionOf(actionId, frequencies[i]!, values[i]!, plays[i]!.lossChips),
    ...(plays[i]!.isSlowPlay && { isSlowPlay: true as const }),
  }));
  const { lossChips } = own;
  const lossPct = Math.min(100, inPct(lossChips));
  const solversSize = isSizedAggression(code) && lossPct >= INACCURACY_FROM_PCT && solversSizeOf(node, combo);
  const larger = solversSize && sizeChips < actionSizeOf(solversSize) ? solversSize : null;
  return {
    playedCode: code,
    bestCode: lossChips === 0 ? code : (larger ?? menu[choice]!),
    label: labelOf(lossPct, larger !== null),
    ...(larger && { isSmaller: true as const }),
    evLossBb: roundTo(chipsToBb(lossChips), 2),
    lossPct: roundTo(lossPct, 1),
    actions,
    played: isSolved
      ? actions[place]!
      : actionOf(
          `${code[0]} ${roundTo(tableChips ?? actionSizeOf(code), 2)}`,
          0,
          values[choice]! - lossChips,
          lossChips,
        ),
  };
}

type JudgedPlay = { lossChips: number; isUnknown: boolean; isSlowPlay?: boolean };

/** The right play in too small a size is judged one step milder. */
export function labelOf(lossPct: number, isSmaller = false): GradeLabel {
  const steps = [INACCURACY_FROM_PCT, MISTAKE_FROM_PCT].filter(from => lossPct >= from).length;
  return (['correct', 'inaccuracy', 'mistake'] as const)[isSmaller ? Math.max(0, steps - 1) : steps]!;
}

/** All that can be put in at a decision, with what it gives up. */
const sizesAt = ({ menu, history }: StreetNode, plays: readonly JudgedPlay[]): PricedSize[] =>
  menu.flatMap((code, i) => {
    if (code === 'F') return [];
    const size = isSizedAggression(code) ? actionSizeOf(code) : code === 'C' ? actionSizeOf(history.at(-1) ?? '') : 0;
    return { size, loss: plays[i]!.lossChips };
  });

function amountOf({ stack_oop, stack_ip }: StreetNode, code: string): number | null {
  if (isSizedAggression(code)) return chipsToBb(actionSizeOf(code));
  return code === 'C' ? chipsToBb(Math.abs(stack_oop - stack_ip)) : null;
}

/** Who gives up this much of a pot, in percent, keeps half of his score. */
const HALVED_BY_PCT = 20;

/** From 0 to 100 for all losses of a hand. */
export const handScoreOf = (lossPcts: readonly number[]) =>
  Math.round(100 * 0.5 ** (lossPcts.reduce((sum, pct) => sum + pct, 0) / HALVED_BY_PCT));
