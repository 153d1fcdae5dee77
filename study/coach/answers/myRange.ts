/*
 * Words how the player's own side plays a decision: first each hand that was named, then the bets
 * and the whole range, and on request how much has to be defended. The figures come from the
 * helpers that also describe the opponent, called with "You".
 */
import { isSizedAggression } from '../../../poker/actionCodes';
import { percent } from '../hands/kinds';
import { isAmong } from '../hands/namedHands';
import { kindOf, SIZED } from '../question/deeds';
import { playedWith } from '../spot/ranges';
import { betWith } from './bluffs';
import { chartsAnswer } from './charts';
import { mixOf, playsBy } from './hisPlay';
import { type Answer, linesOf } from './lines';

/** What the player does there with everything that he can hold. */
export const myRangeAnswer: Answer = {
  afterFlop(spot, asked) {
    const { node, odds } = spot;
    return linesOf(
      ...asked.hands.map(named => {
        const mix = mixOf(node, held => isAmong(held, named, node.board));
        // Null means that no combo of this hand reaches the node; there is no threshold for rare
        // hands here.
        return mix
          ? `**With ${named.words} you play**: ${mix.map(({ words, share }) => `${words} ${percent(share)}`).join(', ')}.`
          : `You practically never have ${named.words} there.`;
      }),
      betWith('You', playedWith(node, isSizedAggression), spot, asked.subject),
      playsBy(node, 'You', asked.plays.length > 0 ? asked.plays.map(kindOf) : SIZED),
      asked.subject === 'defence' &&
        odds.isFacingBet &&
        `Against this size you have to go on with **${percent(odds.mdf_if_heads_up)}** of your hands, or he wins by betting anything.`,
    );
  },
  // With the hands emptied, chartsAnswer can't narrow its reply to a single one.
  beforeFlop: (spot, asked) => chartsAnswer.beforeFlop(spot, { ...asked, hands: [] }),
};
