import { roundTo } from '../figures/rounding';
import { actionKindOf, actionSizeOf, isSizedAggression } from '../poker/actionCodes';
import { chipsToBb } from '../poker/numberFormats';
import type { SolveCombo } from '../poker/solverNode';
import { BIG_BLIND_CHIPS, type StreetArtifact, type StreetNode } from '../solver/street';
import { choiceOf } from './bestPlay';
import { lossOfSize, type PricedSize } from './sizePrice';
import { isSlowPlay } from './slowPlay';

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
/** What the solve itself does this often is no inaccuracy, whatever small difference it still sees. */
export const OWN_CHOICE_FROM = 0.2;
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
  choiceOf(menu, code => frequencies[menu.indexOf(code)]!, actionKindOf)!;

/**
 * The solver's choice is what it does most with the hand. Null when it can't judge: it has no values for the hand, or the line
 * is so rare that neither player has learned it, and the solver's own play there gives up more than the hero did. The same where a
 * mistake is as good as the solver's choice, or where it makes the mistake itself.
 */
export function gradeAction(
  node: StreetNode,
  combo: SolveCombo,
  { code, chips, tableChips = chips }: GradedPlay,
  errorChips: number,
): Grade | null {
  const { menu, pot } = node;
  const { action_ev: evs, frequencies } = combo;
  if (!evs) return null;
  const choice = menu.indexOf(choiceAt(menu, frequencies));
  const inPct = (chips: number) => (chips / pot) * 100;
  const bestEv = Math.max(...evs);
  const ownLossChips = bestEv - frequencies.reduce((sum, frequency, i) => sum + frequency * evs[i]!, 0);
  const withinError = (chips: number) => (chips <= Math.max(errorChips, ownLossChips) ? 0 : chips);
  const isMistake = (chips: number) => inPct(chips) >= MISTAKE_FROM_PCT;
  const slowPlays = menu.map(
    (code, i) => inPct(evs[choice]! - evs[i]!) >= INACCURACY_FROM_PCT && isSlowPlay(node, combo, code),
  );
  const losses = menu.map((_, i) => {
    const lossChips = evs[choice]! - evs[i]!;
    if (slowPlays[i]) return 0;
    if (isMistake(bestEv - evs[i]!)) return Math.max(0, lossChips);
    return isOwnChoice(frequencies[i]!, inPct(lossChips)) ? 0 : withinError(lossChips);
  });

  const place = menu.indexOf(code);
  const isSolved = place >= 0 && (chips === undefined || chips === actionSizeOf(code));
  const between = isSolved ? null : lossOfSize(sizesAt(node, losses), chips ?? actionSizeOf(code));
  if (!isSolved && between === null) return null;
  const lossChips = between === null ? losses[place]! : withinError(between);
  const realLossChips = between ?? evs[choice]! - evs[place]!;
  if (isMistake(ownLossChips) && realLossChips <= ownLossChips) return null;
  const isOwnPlay = isSolved && frequencies[place]! >= OWN_CHOICE_FROM;
  const isForgiven = isOwnPlay || inPct(lossChips) < INACCURACY_FROM_PCT;
  if (!slowPlays[place] && isForgiven && isMistake(bestEv - evs[choice]! + realLossChips)) return null;

  const actionOf = (actionId: string, frequency: number, ev: number, loss: number): SolvedAction => ({
    actionId,
    amountBb: amountOf(node, actionId),
    frequency: roundTo(frequency, 4),
    evBb: roundTo(chipsToBb(ev), 2),
    lossBb: roundTo(chipsToBb(loss), 2),
  });
  const actions = menu.map((actionId, i) => ({
    ...actionOf(actionId, frequencies[i]!, evs[i]!, losses[i]!),
    ...(slowPlays[i] && { isSlowPlay: true as const }),
  }));
  const lossPct = Math.min(100, inPct(lossChips));
  return {
    playedCode: code,
    bestCode: lossChips === 0 ? code : menu[choice]!,
    label: lossPct >= MISTAKE_FROM_PCT ? 'mistake' : lossPct >= INACCURACY_FROM_PCT ? 'inaccuracy' : 'correct',
    evLossBb: roundTo(chipsToBb(lossChips), 2),
    lossPct: roundTo(lossPct, 1),
    actions,
    played: isSolved
      ? actions[place]!
      : actionOf(`${code[0]} ${roundTo(tableChips ?? actionSizeOf(code), 2)}`, 0, evs[choice]! - lossChips, lossChips),
  };
}

/** All that can be put in at a decision, with what it gives up. */
const sizesAt = ({ menu, history }: StreetNode, losses: readonly number[]): PricedSize[] =>
  menu.flatMap((code, i) => {
    if (code === 'F') return [];
    const size = isSizedAggression(code) ? actionSizeOf(code) : code === 'C' ? actionSizeOf(history.at(-1) ?? '') : 0;
    return { size, loss: losses[i]! };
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
