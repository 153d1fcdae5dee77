/*
 * Turns the figures for a hand's likely play into the sentences that give the reason for it, and
 * into a bet or raise size. The functions take the spot and its facts and return plain text
 * without bold marks. Two sentences are shared: raiseWords, closeWords and foldWords build on
 * answerWords, which sets equity against the price of a call, while valueWords, betWords and
 * checkWords build on calledWords, which tells how the hand fares when a bet is called.
 */
import { groupBy } from '../../../figures/groupBy';
import { swapComboCards } from '../../../poker/startingHands';
import { orderedCombo } from '../../../solver/hands';
import { allOf } from '../../../words/forms';
import { handArchetypeOf } from '../../archetype';
import { exampleClasses } from '../../blockerImpact';
import { inBb } from '../../commentRules';
import { neededEquity } from '../../price/potOdds';
import { theSeat } from '../../seatLabels';
import { comparedWith } from '../../strengths';
import { handKindOf, percent } from '../hands/kinds';
import { drawPriceWords, shortOutsWords } from '../hands/outs';
import { partOf } from '../spot/ranges';
import type { LikelyHands } from './likelyHands';
import type { Facts } from './likelyPlay';

/** "AcKd", as everywhere else. */
export const nameOf = (combo: string) => swapComboCards(orderedCombo(combo));

/** Why a hand calls, or nearly does. */
export function answerWords(spot: LikelyHands, { isPaidDraw, equity }: Facts): string {
  const { node, combo, opponent, rivals, input } = spot;
  // Only null skips the draw's own words: false still asks for them, and an empty result falls
  // through to the equity sentence below.
  const ofDraw = isPaidDraw !== null && drawPriceWords(combo, node.board, input.potOdds, input.stack_bb);
  if (ofDraw) return ofDraw.replaceAll('**', '');
  const against =
    rivals.length > 1
      ? 'all that the others are likely to have'
      : `the hands with which ${theSeat(opponent)} is likely to play so`;
  return `${neededEquity(input.potOdds)} ${nameOf(combo)} has ${percent(equity)} against ${against}.`;
}

/**
 * Clearing isPaidDraw forces the equity sentence, so the words about a raise never follow those
 * about a draw's price.
 */
export const raiseWords = (spot: LikelyHands, facts: Facts) =>
  `${answerWords(spot, { ...facts, isPaidDraw: null })} When a raise is called it wins ${percent(facts.called)}, so worse hands pay it, too.`;

/** Of a hand that has its price, but not much more. */
const withBetsToCome = (verdict: string) => (spot: LikelyHands, facts: Facts) =>
  facts.isPaidDraw === null && facts.equity >= spot.input.potOdds.requiredEquity
    ? `${answerWords(spot, facts)} With bets still to come that is ${verdict}.`
    : answerWords(spot, facts);
export const closeWords = withBetsToCome('about even');
export const foldWords = withBetsToCome('too little');

const calledWords = ({ combo }: LikelyHands, { called }: Facts) =>
  `When a bet of half the pot is called, ${nameOf(combo)} wins ${percent(called)}.`;

/** "Worse hands that pay are a lower pair like J8s." */
export function valueWords(spot: LikelyHands, facts: Facts): string {
  const { combo, node } = spot;
  const differenceOf = comparedWith(combo, node.board);
  // A negative difference means worse than the combo. Hands with nothing but a high card are left
  // out even if they pay.
  const worse = facts.payers.filter(
    one => differenceOf(one.combo) < 0 && handArchetypeOf(one.combo, node.board).madeTier !== 'HighCard',
  );
  // Sorted by share of the worse payers, largest first, so the cut keeps the most frequent kinds,
  // each with one example.
  const paying = [...groupBy(worse, one => handKindOf(one.combo, node.board))]
    .toSorted(([, a], [, b]) => partOf(b, worse) - partOf(a, worse))
    .slice(0, MOST_TOLD)
    .map(([kind, some]) => `${kind} like ${exampleClasses(some.map(({ combo }) => combo))[0]}`);
  const payers = paying.length > 0 ? ` Worse hands that pay are ${allOf(paying)}.` : '';
  return calledWords(spot, facts) + payers;
}
const MOST_TOLD = 3;

export const betWords = (spot: LikelyHands, facts: Facts) =>
  `${calledWords(spot, facts)} ${shortOutsWords(spot.combo, spot.node.board)}`.trim();

/**
 * Half the pot risks 0.5 to win 1, and 0.5 / 1.5 is 33%.
 */
export const bluffWords = ({ combo, node }: LikelyHands, { folds }: Facts) =>
  `A bluff of half the pot has to work 33% of the time, and everybody folds ${percent(folds)}. ${shortOutsWords(combo, node.board)}`.trim();

/**
 * A made hand gets its reason first. For others, folds are mentioned only below the third that a
 * half-pot bluff needs.
 */
export const checkWords = (spot: LikelyHands, facts: Facts) =>
  calledWords(spot, facts) +
  (facts.isMade
    ? ' Mostly better hands pay it.'
    : facts.folds < 1 / 3
      ? ` Everybody folds to it only ${percent(facts.folds)} of the time.`
      : '');

/** Who wins so often when called bets more. */
const LARGE_FROM = 0.6;

/** "Half the pot is enough: 5.3bb." A raise is so many times the bet that it answers. */
export function sizeWords({ input: { potOdds, stack_bb: leftBb } }: LikelyHands, { called }: Facts): string {
  if (potOdds.isFacingBet) {
    const facedBb = potOdds.raiseToBB ?? potOdds.betAmountBB;
    // True once no more than twice the faced bet is left: facing 7bb, 14bb behind means all-in,
    // 20bb gives 21bb.
    return 3 * facedBb >= facedBb + leftBb
      ? 'With so little left, go all-in.'
      : `Some three times his bet is a good size: ${inBb(3 * facedBb)}.`;
  }
  const isLarge = called >= LARGE_FROM;
  // With 6bb in the pot this is 4bb for a large bet and 3bb otherwise.
  const sizeBb = potOdds.potBB * (isLarge ? 2 / 3 : 1 / 2);
  if (sizeBb >= leftBb) return `With so little left, go all-in: ${inBb(leftBb)}.`;
  return `${isLarge ? 'Some two thirds of the pot is a good size' : 'Half the pot is enough'}: ${inBb(sizeBb)}.`;
}
