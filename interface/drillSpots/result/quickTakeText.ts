/*
 * Puts the solver's play for a spot into a sentence or two. The spot is first boiled down to a few
 * facts: the solver's choice, its rounded frequency, equity, board and the main alternative. A
 * choice played at least 80% of the time gets the first fitting text of an ordered table; below
 * that, or where no entry fits, the wording depends on how close the alternative comes. The result
 * is null where the solver has no choice.
 */
import { drillActionKind, isAggressiveAction } from '../../../drills/actionTexts';
import type { DrillSpot } from '../../../drills/drillSpot';
import { kindFrequencyOf, solverChoiceOf, spotActionsOf } from '../../../drills/grading';
import { scenarioTagOf } from '../../../drills/preflopSizes';
import { capitalized } from '../../../words/forms';

/**
 * Percentages are rounded before they get here, so the thresholds below compare whole numbers:
 * 79.6% counts as 80 and is a clear play.
 */
type Facts = {
  /** "top pair" */
  hand: string;
  /** "from BTN" */
  from: string;
  /** The solver's choice, in whatever size: "bet". */
  kind: string;
  /** How often it is played, in percent. */
  pct: number;
  /**
   * 0 when neither the hand features nor the combo strategy give an equity, so the limits of 50
   * and 60 aren't met.
   */
  equityPct: number;
  /**
   * The hero's range has more than 52% equity; exactly 52 isn't enough.
   */
  hasRangeEdge: boolean;
  isWet: boolean;
  isPreflop: boolean;
  isFacingBet: boolean;
  /** Nobody has raised before the flop. */
  isOpen: boolean;
  /**
   * True before the flop as soon as one of the spot's actions is an all-in, whatever the others
   * are.
   */
  isJamOrFold: boolean;
  /**
   * The first action of another kind than the choice that is played at least 15% of the time, in
   * the order of the spot's actions.
   */
  other: { kind: string; pct: number } | undefined;
};

/**
 * The kind is the lower-cased first word of the action, so the size of a bet plays no part here.
 */
const isBet = ({ kind }: Facts) => ['bet', 'raise', 'b', 'r'].includes(kind);
const isCheck = ({ kind }: Facts) => ['check', 'x'].includes(kind);

// The first whose condition holds is told, so the order matters.
const CLEAR_TAKES: { when: (facts: Facts) => boolean; text: (facts: Facts) => string }[] = [
  {
    // Has to precede the general preflop raise below, which would hold for an open too.
    when: facts => isBet(facts) && facts.isOpen,
    text: ({ hand, from, pct }) => `${capitalized(hand)} is a clear open ${from} at ${pct}% frequency.`,
  },
  {
    when: ({ kind }) => kind === 'all-in',
    text: ({ hand, pct }) => `${capitalized(hand)} is a clear all-in here at ${pct}% frequency.`,
  },
  {
    when: facts => isBet(facts) && facts.isPreflop,
    text: ({ hand, pct }) => `${capitalized(hand)} is a clear raise here at ${pct}% frequency.`,
  },
  {
    // Postflop bets go from strong to weak reasons. A bet with 55% equity and a range edge fails
    // here, takes the next text and never reaches the one for 50%.
    when: facts => isBet(facts) && facts.equityPct >= 60,
    text: ({ hand, equityPct }) =>
      `With ${hand} and ${equityPct}% equity, betting for value is clear. You're ahead of most of villain's range.`,
  },
  {
    when: facts => isBet(facts) && facts.hasRangeEdge,
    text: ({ hand, pct }) =>
      `With ${hand}, you should bet at ${pct}% frequency. Your range has a significant equity advantage on this board.`,
  },
  {
    when: facts => isBet(facts) && facts.equityPct >= 50,
    text: ({ hand, pct }) =>
      `${capitalized(hand)} is a clear bet here at ${pct}% frequency. This hand plays well as a value bet.`,
  },
  {
    when: isBet,
    text: ({ hand, pct }) =>
      `${capitalized(hand)} is a clear bet here at ${pct}% frequency. This hand plays well as a bluff: better hands fold.`,
  },
  {
    // The narrower check comes first, since the plain one below holds for every check.
    when: facts => isCheck(facts) && facts.isWet && facts.equityPct >= 60,
    text: ({ hand }) =>
      `Checking with ${hand} on this draw-heavy board protects your checking range. You don't need to bet every strong hand.`,
  },
  {
    when: isCheck,
    text: ({ hand, pct }) =>
      `With ${hand}, checking is preferred at ${pct}% frequency. This keeps your range balanced and avoids bloating the pot.`,
  },
  {
    when: ({ kind }) => kind === 'call',
    text: ({ hand, pct }) =>
      `Calling with ${hand} is correct at ${pct}% frequency. You have enough equity to continue but not enough to raise.`,
  },
  {
    // An open fold is told by seat; the next entry needs a bet to face, and the last takes the
    // folds that are left.
    when: ({ kind, isOpen }) => kind === 'fold' && isOpen,
    text: ({ hand, from }) => `Folding ${hand} is correct. It isn't strong enough to open ${from}.`,
  },
  {
    // Where only an all-in was the other choice, nothing is said about the price of a call.
    when: ({ kind, isFacingBet, isJamOrFold }) => kind === 'fold' && isFacingBet && !isJamOrFold,
    text: ({ hand }) =>
      `Folding ${hand} here is correct. You're not getting the right price to continue, and villain's range is too strong.`,
  },
  { when: ({ kind }) => kind === 'fold', text: ({ hand }) => `Folding ${hand} is correct here.` },
];

/** The solver's play in a sentence or two, for spots on which the coach has written nothing. */
export function quickTakeText(spot: DrillSpot): string | null {
  const facts = factsOf(spot);
  if (!facts) return null;
  const { hand, kind, pct, other } = facts;
  // False below 80% and undefined when no entry fits; either way the mixed texts below take over.
  const clear = pct >= 80 && CLEAR_TAKES.find(({ when }) => when(facts));
  if (clear) return clear.text(facts);
  // Compares rounded figures, so 40.4% and 39.6% are told as equally often.
  if (other?.pct === pct)
    return `This is a mixed spot — ${kind} and ${other.kind} are played equally often with ${hand}.`;
  if (pct < 50) {
    return `This is a mixed spot — ${kind} at ${pct}% is slightly preferred with ${hand}, but the EVs are close.`;
  }
  // At 50% or more, the alternative is named if there is one. With 65% bet and 35% check both
  // figures are told; with 75% and two others below 15% the general sentence is used.
  return other
    ? `${capitalized(kind)} is slightly preferred with ${hand} at ${pct}%, though ${other.kind} at ${other.pct}% is also fine. This is a close spot.`
    : `${capitalized(kind)} with ${hand} is preferred at ${pct}% frequency, though mixing in other actions is acceptable.`;
}

function factsOf(spot: DrillSpot): Facts | null {
  const { handFeatures, comboStrategy, boardAnalysis, rangeAdvantage, heroPosition, actionHistory = [] } = spot;
  // Without a choice there is nothing to tell, and quickTakeText passes the null on.
  const choice = solverChoiceOf(spot);
  if (!choice) return null;
  const archetype = handFeatures?.archetype ?? comboStrategy?.archetype;
  const isPreflop = spot.street === 'PREFLOP';
  // The last action counts as a bet to face if it is aggressive, except in a spot tagged RFI,
  // which stays an open whatever the history ends with.
  const isFacingBet = isAggressiveAction(actionHistory.at(-1)) && scenarioTagOf(spot) !== 'RFI';
  // Other sizes of the chosen play are filtered out by kind, so a small bet isn't offered as the
  // alternative to a big one.
  const other = spotActionsOf(spot)
    .filter(action => drillActionKind(action) !== drillActionKind(choice))
    .map(action => ({ kind: firstWord(action.action), pct: Math.round(kindFrequencyOf(spot, action)) }))
    .find(({ pct }) => pct >= 15);
  return {
    hand: archetype?.displayName?.toLowerCase() || handFeatures?.handNotation || 'your hand',
    from: heroPosition ? `from ${heroPosition}` : 'from this position',
    kind: firstWord(choice.action),
    pct: Math.round(kindFrequencyOf(spot, choice)),
    equityPct: Math.round(handFeatures?.equityVsRange ?? comboStrategy?.equityVsRange ?? 0),
    hasRangeEdge: (rangeAdvantage?.heroEquity ?? 0) > 52,
    // On the river there is nothing left to draw to.
    isWet:
      spot.street !== 'RIVER' && (boardAnalysis?.textureTags ?? []).some(tag => tag === 'wet' || tag === 'draw-heavy'),
    isPreflop,
    isFacingBet,
    isOpen: isPreflop && !isFacingBet,
    isJamOrFold: isPreflop && spotActionsOf(spot).some(({ action }) => drillActionKind(action) === 'allin'),
    other,
  };
}

/**
 * "Bet 6.5" becomes "bet". Splitting a string gives at least one piece, so the assertion holds.
 */
const firstWord = (action: string) => action.split(' ')[0]!.toLowerCase();
