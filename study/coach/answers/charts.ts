/*
 * Lists the hands to play before the flop, taking the first source that fits. A question that
 * names a full hand goes to the play answer, and a spot where all-in is the only choice gets the
 * all-in ranges. Otherwise the charts are read play by play, and where they don't know the spot,
 * advice is gathered for all starting hands and grouped by play.
 */
import { groupBy } from '../../../figures/groupBy';
import { type ClassWeights, writeRange } from '../../../poker/rangeText';
import { handGridNames } from '../../../poker/startingHands';
import { allOf, capitalized } from '../../../words/forms';
import type { AllInAnswer } from '../../allIn/allInAnswer';
import { allInRanges } from '../../allIn/allInWords';
import { notesOn } from '../../preflop/chartAtTable';
import { shareOfDeals } from '../../preflop/chartReading';
import { preflopAdvice } from '../../preflopAdvice';
import { theSeat } from '../../seatLabels';
import { percent } from '../hands/kinds';
import type { PreflopSpot } from '../spot/preflopSpot';
import { type Answer, linesOf } from './lines';
import { playAnswer } from './play';

/** Which hands are played before the flop, each way. */
export const chartsAnswer: Answer = {
  // Whatever street the talk is on, these are asked of the first one.
  afterFlop: () => '',

  beforeFlop(spot, asked) {
    if (asked.hands.some(({ ranks }) => ranks && ranks.length > 1)) return playAnswer.beforeFlop(spot, asked);
    const { allIn, charts, isPlayed, raises } = spot;
    // Longer ranks have returned above, so what counts here is a lone rank such as "A", and only
    // the first one named.
    const [rank] = asked.hands.flatMap(({ ranks }) => (ranks?.length === 1 ? ranks : []));
    // The lowest hand is looked up in the jams or in the first play of the chart. With neither,
    // that sentence stays empty.
    const best = isPlayed && allIn?.isOnlyChoice ? allIn.jams : charts?.plays.at(0)?.weights;
    const lowest = rank && best ? lowestWith(rank, best) : '';
    const ofAllIn = isPlayed && allIn?.isOnlyChoice && allInRanges(allIn);
    if (ofAllIn) return linesOf(lowest, ofAllIn, weakestWords(allIn));
    if (!charts) return linesOf("The charts don't know this spot. Roughly:", adviceOnAll(spot));
    const against = charts.versus && raises > 0 ? ` against ${theSeat(charts.versus)}` : '';
    return linesOf(
      lowest,
      `From ${theSeat(charts.seat)}${against}:`,
      charts.plays.map(({ play, weights }) => `- **${capitalized(play)}** ${rangeWords(weights)}`).join('\n'),
      notesOn(charts).join(' '),
    );
  },
};

/** "What's the worst ace I play there?" */
function lowestWith(rank: string, weights: ClassWeights): string {
  // Taking the last match gives the lowest hand only while handGridNames runs from high to low
  // within a rank. A hand counts from a weight of 0.5 on, and a missing one as 0: with A5s at 0.6
  // and A4s, A3s and A2s below 0.5, the suited answer is A5s.
  const [, ...kinds] = ['', 's', 'o'].map(suffix =>
    handGridNames.findLast(name => name[0] === rank && name.endsWith(suffix) && (weights[name] ?? 0) >= 0.5),
  );
  const lowest = kinds.filter(name => name !== undefined);
  return lowest.length > 0 ? `**The lowest ${lowest.length > 1 ? 'are' : 'is'} ${allOf(lowest)}.**` : '';
}

/** Of those that go in, the one that wins least. */
function weakestWords({ hands }: AllInAnswer): string {
  // Sorted by rising evBb, so the first is the one that wins least. A share of exactly 0.5 doesn't
  // count as going in.
  const [weakest] = handGridNames
    .filter(name => (hands[name]!.share ?? 0) > 0.5)
    .toSorted((a, b) => hands[a]!.evBb! - hands[b]!.evBb!);
  return weakest ? `The weakest of them is **${weakest}**.` : '';
}

/** What is right with each hand at a decision that no chart knows. */
function adviceOnAll({ hand, play, allIn }: PreflopSpot): string {
  // A hand without advice counts as a fold, and folds are dropped from the list below.
  const adviceOn = (name: string) => preflopAdvice(hand, play.actionIndex, allIn, name)?.play ?? 'fold';
  return [...groupBy(handGridNames, adviceOn)]
    .filter(([play]) => play && play !== 'fold')
    .map(
      ([play, names]) => `- **${capitalized(play)}** ${rangeWords(Object.fromEntries(names.map(name => [name, 1])))}`,
    )
    .join('\n');
}

const rangeWords = (range: ClassWeights) =>
  `${percent(shareOfDeals(range))} of all hands (${writeRange(range) || 'none'})`;
