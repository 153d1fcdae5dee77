import { type ClassWeights, writeRange } from '../../../poker/rangeText';
import { capitalized } from '../../../words/forms';
import { allInRanges } from '../../allIn/allInWords';
import { notesOn } from '../../preflop/chartAtTable';
import { shareOfDeals } from '../../preflop/chartReading';
import { theSeat } from '../../seatLabels';
import { percent } from '../hands/kinds';
import { type Card, linesOf } from './card';
import { playCard } from './play';

/** Which hands are played before the flop, each way. */
export const chartsCard: Card = {
  // Whatever street the talk is on, these are asked of the first one.
  afterFlop: () => '',

  beforeFlop(spot, asked) {
    if (asked.hands.some(({ ranks }) => ranks)) return playCard.beforeFlop(spot, asked);
    const { allIn, charts, isPlayed, raises } = spot;
    const ofAllIn = isPlayed && allIn && allInRanges(allIn);
    if (ofAllIn) return ofAllIn;
    if (!charts) return "The charts don't know this spot.";
    const against = charts.versus && raises > 0 ? ` against ${theSeat(charts.versus)}` : '';
    return linesOf(
      `From ${theSeat(charts.seat)}${against}:`,
      charts.plays.map(({ play, weights }) => `- **${capitalized(play)}** ${rangeWords(weights)}`).join('\n'),
      notesOn(charts).join(' '),
    );
  },
};

const rangeWords = (range: ClassWeights) =>
  `${percent(shareOfDeals(range))} of all hands (${writeRange(range) || 'none'})`;
