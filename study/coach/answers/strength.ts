/*
 * Puts the player's chance of winning into words. After the flop the equity is measured against
 * the range he can hold at that spot, and a price is added where the player faces a bet. Before
 * the flop there is a line per hand class in question, and the answer about his hands follows.
 * Both paths hand their pieces to linesOf.
 */
import { inThirdPerson } from '../../../poker/actionCodes';
import { handClassOfCombo, handGridNames } from '../../../poker/startingHands';
import { capitalized } from '../../../words/forms';
import { equitiesAgainst } from '../../allIn/jamOrFold';
import { heldWords } from '../../holdingWords';
import { percent } from '../hands/kinds';
import { classesMeant } from '../spot/preflopSpot';
import { equityAgainst, hisHandsAt, hisHandsWords } from '../spot/ranges';
import { againstShown, aheadAndBehind, allNamed, hisHandsAnswer } from './hisHands';
import { type Answer, linesOf } from './lines';
import { besidePrice } from './priceWords';
import { ownPlays } from './solvedPlays';

/** How often the player wins, and which hands are ahead of his and behind it. */
export const strengthAnswer: Answer = {
  afterFlop(spot, asked) {
    const range = hisHandsAt(spot);
    const equity = equityAgainst(spot, range);
    const { odds, combo, node, hisDeed } = spot;
    // The second call has hisDeed null, so it measures the spot without that deed and can't
    // recurse again: if equity is still undefined, the plain sentence ends it.
    if (equity === undefined)
      return hisDeed
        ? linesOf(
            `**He practically never ${inThirdPerson(hisDeed)} there.**`,
            strengthAnswer.afterFlop({ ...spot, hisDeed: null }, asked),
          )
        : 'He can hold nothing there that the solver knows.';
    // Where he answers, the price is his.
    const needed =
      odds.isFacingBet && !hisDeed
        ? ` A call needs ${percent(odds.requiredEquity)}${besidePrice(equity - odds.requiredEquity, ownPlays(spot) ?? [])}.`
        : '';
    return linesOf(
      ...allNamed(spot, range, asked),
      againstShown(spot),
      `**${capitalized(heldWords(combo, node.board))} wins ${percent(equity)}** against ${hisHandsWords(spot)}.${needed}`,
      ...aheadAndBehind(spot, range),
    );
  },
  beforeFlop(spot, asked) {
    const { ownClass, play, equities } = spot;
    const named = classesMeant(asked, spot).filter(name => name !== ownClass);
    // Classes named in the question come first, without the player's own. If none is left, the
    // class of the cards he showed stands in; with neither, no equity line is told.
    const his = named.length === 0 && play.hisCards ? [handClassOfCombo(play.hisCards)] : named;
    // The equities are read by position in handGridNames, so ownClass has to be spelled as it is
    // there.
    const own = handGridNames.indexOf(ownClass);
    return linesOf(
      ...his.map(
        name => `**${ownClass} wins ${percent(equitiesAgainst({ [name]: 1 }, equities)[own]!)}** against ${name}.`,
      ),
      hisHandsAnswer.beforeFlop(spot, { ...asked, hands: [] }),
    );
  },
};
