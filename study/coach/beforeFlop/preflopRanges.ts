import { roundTo } from '../../../figures/rounding';
import { sumOf } from '../../../figures/sums';
import type { ActionKind } from '../../../poker/actionCodes';
import { type ClassWeights, writeRange } from '../../../poker/rangeText';
import { GRID_RANKS, liveCombosOfClass } from '../../../poker/startingHands';
import { allOf } from '../../../words/forms';
import type { PlayedChart } from '../../preflop/chartAtTable';
import { playedMix, playName } from '../../preflop/chartPlays';
import { shareOfDeals } from '../../preflop/chartReading';
import { theSeat } from '../../seatLabels';
import type { CoachQuestion } from '../question/coachQuestion';

/** A 3-bet is a raise, and nothing else is bet before the flop. */
export const RAISES: readonly string[] = ['bet', 'raise', 'all-in'];

export const nameOfPlay = ({ spot }: PlayedChart, type: ActionKind) =>
  RAISES.includes(type) ? playName(spot.family, 'raise') : type;
export const shareOfPlay = (charts: PlayedChart, handClass: string, type: ActionKind) =>
  sumOf(playedMix(charts, handClass), ({ play, percent }) => (play === nameOfPlay(charts, type) ? percent : 0));

/** "AA-TT, AKs, and less than half of the time KJo" */
export function rangeWords(weights: ClassWeights): string {
  const seldom = Object.entries(weights).map(([name, weight]) => [name, weight >= 0.05 && weight < 0.5 ? 1 : 0]);
  const [often, others] = [writeRange(weights), writeRange(Object.fromEntries(seldom))];
  return (
    [often, others && `${often && 'and '}less than half of the time ${others}`].filter(Boolean).join(', ') || 'none'
  );
}

/** Which hands are played so: of a kind alone, "Which kings do I open?", or all. */
export function rangesOf(
  charts: PlayedChart,
  { actions, isOfWeakest }: Pick<CoachQuestion, 'actions' | 'isOfWeakest'>,
  isAsked: ((handClass: string) => boolean) | null = null,
): string {
  if (actions.includes('fold') && isAsked)
    return `${place(charts)} ${whoPlays(charts)} fold, of these hands: ${rangeWords(only(foldedOf(charts), isAsked))}.`;
  if (actions.includes('fold'))
    return `${place(charts)} ${whoPlays(charts)} fold **${foldedPercent(charts)}%** of what gets there: ${rangeWords(foldedOf(charts))}.`;
  const isNamed = (play: string) => actions.some(type => (RAISES.includes(type) ? play !== 'call' : play === type));
  // "What's the weakest ace that I continue with?" It may be one to raise.
  const isOfAll = isOfWeakest && !actions.some(type => RAISES.includes(type));
  const named = isOfAll ? [] : charts.plays.filter(({ play }) => isNamed(play));
  const plays = (named.length > 0 ? named : charts.plays).map(({ play, weights }) => ({
    play,
    weights: isAsked ? only(weights, isAsked) : weights,
  }));
  const lowest = isOfWeakest ? lowestWords(together(plays.map(({ weights }) => weights))) : '';
  const told = plays.map(({ play, weights }) =>
    isAsked
      ? `${place(charts)} ${whoPlays(charts)} ${play}, of these hands: ${rangeWords(weights)}.`
      : `${place(charts)} ${whoPlays(charts)} ${play} ${dealsWords(weights)}: ${rangeWords(weights)}.`,
  );
  return lowest + told.join('\n\n');
}

/** All hands that are played in one of several ways. */
export function together(ranges: readonly ClassWeights[]): ClassWeights {
  const all: ClassWeights = {};
  for (const [name, weight] of ranges.flatMap(weights => Object.entries(weights)))
    all[name] = (all[name] ?? 0) + weight;
  return all;
}

const only = (weights: ClassWeights, isAsked: (handClass: string) => boolean): ClassWeights =>
  Object.fromEntries(Object.entries(weights).filter(([name]) => isAsked(name)));

/** "What's the worst hand that I can defend?" What is mostly played, by its higher card: of the pairs, the suited and the offsuit hands. */
export function lowestWords(weights: ClassWeights): string {
  const rankAt = (name: string, place: number) => GRID_RANKS.indexOf(name[place] as (typeof GRID_RANKS)[number]);
  const played = Object.keys(weights)
    .filter(name => weights[name]! >= 0.5)
    .sort((a, b) => rankAt(b, 0) - rankAt(a, 0) || rankAt(b, 1) - rankAt(a, 1));
  // "The worst ace" is no pair of them.
  const isOfRank = played.length > 1 && played.filter(name => name.length === 2).length === 1;
  const lowest = [isOfRank ? [] : '', 's', 'o']
    .flat()
    .flatMap(suits => played.find(name => (name[2] ?? '') === suits) ?? []);
  return lowest.length > 0 ? `**The lowest ${lowest.length > 1 ? 'are' : 'is'} ${allOf(lowest)}.** ` : '';
}

/** "**9.9%** of all hands (131 combos)" */
export function dealsWords(weights: ClassWeights): string {
  const combos = sumOf(Object.entries(weights), ([name, weight]) => weight * liveCombosOfClass(name, []).length);
  return `**${percentOfDeals(weights)}%** of all hands (${Math.round(combos)} combos)`;
}

export const percentOfDeals = (range: ClassWeights) => roundTo(shareOfDeals(range) * 100, 1);

/** Who plays these ranges, where they aren't quite those of the charts. */
export const whoPlays = ({ changed }: PlayedChart) => (changed ? 'good players' : 'the charts');

/** "From the BB against the CO" */
export const place = ({ seat, versus }: PlayedChart) =>
  `From ${theSeat(seat)}${versus === null ? '' : ` against ${theSeat(versus)}`}`;

/** How often each hand that gets there is folded. */
const foldedOf = ({ plays, hands }: PlayedChart): ClassWeights =>
  Object.fromEntries(
    Object.entries(hands)
      .filter(([, { reach }]) => reach > 0)
      .map(([name, { reach }]) => [name, 1 - sumOf(plays, ({ weights }) => weights[name] ?? 0) / reach]),
  );

export function foldedPercent({ plays, hands }: PlayedChart): number {
  const reach = Object.fromEntries(Object.entries(hands).map(([handClass, hand]) => [handClass, hand.reach]));
  const played = sumOf(plays, ({ weights }) => shareOfDeals(weights));
  return Math.round((1 - played / shareOfDeals(reach)) * 100);
}
