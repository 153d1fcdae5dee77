/*
 * Tells what a call costs, how the hand's equity compares with that, and what stays behind. After
 * the flop the player to act and whether there is a bet to face decide first, and only the
 * player's own decision against a bet reaches the table of subjects. Before the flop the price
 * comes with the first line of the play answer.
 */
import { chipsToBb } from '../../../poker/numberFormats';
import { inBb } from '../../commentRules';
import { percent } from '../hands/kinds';
import { missingWhenHit } from '../hands/outs';
import { equityAgainst, hisHandsAt } from '../spot/ranges';
import { bluffWords } from './bluffs';
import { type Answer, aside, firstLineOf, linesFor, linesOf } from './lines';
import { playAnswer } from './play';
import { besidePrice, priceWords } from './priceWords';
import { LEAST_LOSS_BB, ownPlays } from './solvedPlays';

/** "wins 0.4bb on average", "comes out even" */
const resultOf = (evBb: number) =>
  Math.abs(evBb) < LEAST_LOSS_BB
    ? 'comes out even'
    : `${evBb > 0 ? 'wins' : 'loses'} ${inBb(Math.abs(evBb))} on average`;

/** The price of a call, what is left behind it, and what a draw has to win later. */
export const priceAnswer: Answer = {
  afterFlop(spot, { subject }) {
    const { odds, node, combo, side } = spot;
    const leftBb = Math.max(0, chipsToBb(node[`stack_${node.actor}`]) - odds.betAmountBB);
    if (node.actor !== side) return priceWords(odds, 'him');
    // A bluff breaks even at its bet divided by pot plus bet: 0.5 / 1.5 is 33%, and 1 / 2 is 50%.
    if (!odds.isFacingBet)
      return linesOf(
        `The pot is **${inBb(odds.potBB)}**, and ${inBb(leftBb)} are left behind.`,
        'A bluff of half the pot has to work 33% of the time, and one of the whole pot 50%.',
      );
    // Undefined equity leaves the callWorth row without words. Otherwise 35% against a needed 30%
    // is a lead of 0.05, and if folding is the only good play, besidePrice adds that later bets
    // cost more.
    const equity = equityAgainst(spot, hisHandsAt(spot));
    const call = ownPlays(spot)?.find(({ actionId }) => actionId === 'C');
    const missing = missingWhenHit(combo, node.board, odds, leftBb);
    return linesFor(subject, [
      [['odds', 'pot'], priceWords(odds)],
      [['neededBluffs'], bluffWords(spot)],
      [
        ['callWorth'],
        equity !== undefined &&
          `Your hand wins ${percent(equity)} against the hands he bets with${besidePrice(equity - odds.requiredEquity, ownPlays(spot) ?? [])}${call ? `, and a call ${resultOf(call.evBb)}` : ''}.`,
      ],
      [['impliedOdds'], leftBb > 0 && missing && missing.missingBb > 0 && missing.words],
      [
        ['commitment'],
        leftBb > 0 &&
          `After a call the pot is ${inBb(odds.potBB + odds.betAmountBB)}, with **${inBb(leftBb)}** left behind.`,
      ],
    ]);
  },
  beforeFlop: (spot, asked) =>
    linesOf(
      !spot.hand.header.isJamOrFold && priceWords(spot.play.input.potOdds),
      aside(firstLineOf(playAnswer.beforeFlop(spot, asked))),
    ),
};
