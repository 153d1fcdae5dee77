import { isSizedAggression } from '../../../poker/actionCodes';
import { handClassOfCombo } from '../../../poker/startingHands';
import type { StreetNode } from '../../../solver/street';
import { handArchetypeOf } from '../../archetype';
import { holdingWords } from '../../holdingWords';
import { comparedWith } from '../../strengths';
import { percent } from '../hands/kinds';
import { isAmong } from '../hands/namedHands';
import { kindOf, SIZED } from '../question/deeds';
import { heldAt, playedWith, shareOfPlays } from '../spot/ranges';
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
        return mix
          ? `**With ${named.words} you play**: ${mix.map(({ words, share }) => `${words} ${percent(share)}`).join(', ')}.`
          : `You practically never have ${named.words} there.`;
      }),
      betWith('You', playedWith(node, isSizedAggression), spot, asked.subject),
      playsBy(node, 'You', asked.plays.length > 0 ? asked.plays.map(kindOf) : SIZED),
      weakestWords(node),
      odds.isFacingBet &&
        `Against this size you have to go on with **${percent(odds.mdf_if_heads_up)}** of your hands, or he wins by betting anything.`,
    );
  },
  beforeFlop: (spot, asked) => chartsAnswer.beforeFlop(spot, { ...asked, hands: [] }),
};

/** The weakest pair or better that goes on: with a call, or with a bet for value. */
function weakestWords(node: StreetNode): string {
  const isFacing = node.menu.includes('F');
  const isMeant = (code: string) => (isFacing ? code === 'C' : isSizedAggression(code));
  const [weakest] = heldAt(node)
    .filter(held => shareOfPlays(node, held, isMeant) > 0.5)
    .filter(({ combo }) => handArchetypeOf(combo, node.board).madeTier !== 'HighCard')
    .toSorted((a, b) => -comparedWith(a.combo, node.board)(b.combo));
  if (!weakest) return '';
  const held = `${handClassOfCombo(weakest.combo)} (${holdingWords(weakest.combo, node.board)})`;
  return `The weakest made hand with which you mostly ${isFacing ? 'call' : 'bet'} is **${held}**.`;
}
