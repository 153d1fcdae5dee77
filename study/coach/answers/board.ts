/*
 * Compares both players' hands on the board after the flop. The lead is measured with the ranges
 * as they stand at this decision, while the effect of the newest card is measured with the ranges
 * from before the betting on it, run over the board with and without that card. The texts then go
 * to linesFor, along with the subjects they answer. Before the flop there is no board to judge, so
 * the question passes to the charts.
 */
import type { Card } from '../../../poker/cards';
import { comboEquityVsRange, rangeVsRangeEquity } from '../../../poker/rangeEquity';
import { otherSide } from '../../../poker/solverNode';
import type { WeightedCombo } from '../../../poker/weightedCombos';
import { reachOf } from '../../nodePolicy';
import { rangeBefore } from '../../price/strongHands';
import { withoutCards } from '../../strongest';
import { kindsWords, percent } from '../hands/kinds';
import { chartsAnswer } from './charts';
import { type Answer, linesFor } from './lines';

/** In equity. Less is no difference. */
const LEAST_LEAD = 0.02;

/** What the newest card did to the player's hand. */
function ownChange(combo: string, his: readonly WeightedCombo[], board: readonly Card[]): string {
  // Hands that share a card with the player's are taken out first, since he can't hold them. The
  // same hands meet both boards, so only the card makes the difference.
  const [once, now] = [board.slice(0, -1), board].map(cards =>
    comboEquityVsRange(combo, withoutCards(his, combo), cards),
  );
  return once && now
    ? `**Your hand won ${percent(once.equity)}** before the ${board.at(-1)}, and wins **${percent(now.equity)}** with it.`
    : '';
}

/** Whose hands fit this board better, and what the last card changed. */
export const boardAnswer: Answer = {
  afterFlop({ node, side, combo }, { subject }) {
    const { board } = node;
    const [own, his] = [reachOf(node, side), reachOf(node, otherSide(side))];
    const equity = rangeVsRangeEquity(own, his, board)?.equity ?? 0.5;
    // What somebody has bet since then is no work of the card.
    const before = [side, otherSide(side)].map(one => rangeBefore(node, one)) as [WeightedCombo[], WeightedCombo[]];
    const [now, once] = [board, board.slice(0, -1)].map(cards => rangeVsRangeEquity(...before, cards)?.equity ?? 0.5);
    // The flop comes as three cards at once, so only the turn and river have a single card to
    // measure. With 0.46 before and 0.51 now the change is 0.05, told as 5 points for the player.
    const change = board.length > 3 ? now! - once! : null;
    // An exact 0.5 would fall to him here, but the LEAST_LEAD test below replaces both wordings
    // when the gap is under 0.02.
    const ahead = equity > 0.5 ? 'Your hands are ahead' : 'His hands are ahead';
    return linesFor(subject, [
      [
        ['rangeAdvantage', 'rangeDuel'],
        `**${Math.abs(equity - 0.5) < LEAST_LEAD ? 'Neither of you is ahead' : ahead}**: all that you can hold wins ${percent(equity)} against all that he can.`,
      ],
      [['board'], board.length > 3 && ownChange(combo, before[1], board)],
      [
        [],
        change !== null &&
          `For all hands together, the ${board.at(-1)} ${Math.abs(change) < LEAST_LEAD ? 'changed hardly anything' : `helped ${change > 0 ? 'you' : 'him'}, by ${Math.round(Math.abs(change) * 100)} points`}.`,
      ],
      [[], `You have: ${kindsWords(own, board, 4)}.\n\nHe has: ${kindsWords(his, board, 4)}.`],
    ]);
  },
  beforeFlop: (spot, asked) => chartsAnswer.beforeFlop(spot, asked),
};
