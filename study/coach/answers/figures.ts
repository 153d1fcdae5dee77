/*
 * Explains where the numbers in the other answers come from. After the flop that is the price of a
 * call, what each of the player's plays is worth, and how hands are counted. Before it, the play
 * answer comes first and a note on the charts follows.
 */
import { inBb } from '../../commentRules';
import { codeWords } from '../../playWords';
import { type Answer, linesOf } from './lines';
import { playAnswer } from './play';
import { ownPlays } from './solvedPlays';

/** How the figures of the other answers come about. */
export const figuresAnswer: Answer = {
  afterFlop(spot) {
    const { odds } = spot;
    const worth = ownPlays(spot)?.map(play => `${codeWords(play.actionId)} ${inBb(play.evBb)}`);
    // The price sentence appears only when facing a bet. With potBB at 9 and 3 to call, 3 is
    // divided by 12, which is 25%.
    return linesOf(
      odds.isFacingBet &&
        `The price: ${inBb(odds.betAmountBB)} to call, divided by the ${inBb(odds.potBB + odds.betAmountBB)} that then lie in the middle, is **${odds.impliedOddsPercentage}%**.`,
      worth &&
        `What each play wins from here on, on average over all his hands and all cards to come: ${worth.join(', ')}. What one gives up is the difference to the best.`,
      'Percentages of his hands are counted by combinations: those with which he plays this line as often as the solver does.',
    );
  },
  beforeFlop: (spot, asked) =>
    linesOf(
      playAnswer.beforeFlop(spot, asked),
      'The charts hold what a solver plays with each of the 169 starting hands, and shares of hands are counted by combinations.',
    ),
};
