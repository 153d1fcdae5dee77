import { roundTo } from '../../figures/rounding';
import { sumOf } from '../../figures/sums';
import type { ActionKind } from '../../poker/actionCodes';
import { type ClassWeights, writeRange } from '../../poker/rangeText';
import type { PlayedChart } from '../preflop/chartAtTable';
import { playedMix, playName } from '../preflop/chartPlays';
import { shareOfDeals } from '../preflop/chartReading';
import { theSeat } from '../seatLabels';
import type { CoachQuestion } from './question/coachQuestion';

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
  { actions }: CoachQuestion,
  isAsked: ((handClass: string) => boolean) | null = null,
): string {
  if (actions.includes('fold'))
    return `${place(charts)} ${whoPlays(charts)} fold **${foldedPercent(charts)}%** of what gets there: ${rangeWords(foldedOf(charts))}.`;
  const isNamed = (play: string) => actions.some(type => (RAISES.includes(type) ? play !== 'call' : play === type));
  const named = charts.plays.filter(({ play }) => isNamed(play));
  return (named.length > 0 ? named : charts.plays)
    .map(({ play, weights }) =>
      isAsked
        ? `${place(charts)} ${whoPlays(charts)} ${play}, of these hands: ${rangeWords(only(weights, isAsked))}.`
        : `${place(charts)} ${whoPlays(charts)} ${play} **${percentOfDeals(weights)}%** of all hands: ${rangeWords(weights)}.`,
    )
    .join('\n\n');
}

const only = (weights: ClassWeights, isAsked: (handClass: string) => boolean): ClassWeights =>
  Object.fromEntries(Object.entries(weights).filter(([name]) => isAsked(name)));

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
