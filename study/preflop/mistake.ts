import type { ActionKind } from '../../poker/actionCodes';
import { CHART_SEATS } from '../../poker/preflopCharts';
import { OWN_CHOICE_FROM } from '../knownValues';
import { nearestNotes, offCharts, type PlayedChart } from './chartAtTable';
import { borrowedPlay, type ChartFamily, type HandPlay, readCharts } from './chartReading';

/** What is chosen `seldom` is no mistake, nor is the `limp` of a small blind who could raise. */
export type PreflopVerdict = 'right' | 'seldom' | 'limp' | 'mistake';

/**
 * How a play is judged that the charts don't advise. Advice may rest on the nearest of them. Who blames needs those of the very decision,
 * or a hand with which every chart does the same, whoever sits where. Null where nobody knows.
 */
export function judgeByCharts(charts: PlayedChart, handClass: string, played: ActionKind): PreflopVerdict | null {
  const { raise, call, fold } = charts.hands[handClass]!;
  const { family, seat } = charts.spot;
  const play = played === 'all-in' ? 'raise' : played;
  const share = { raise, call, fold }[play as 'raise' | 'call' | 'fold'];
  // Nobody has compared an all-in with a smaller raise, but the last one is mostly all-in.
  if (share >= OWN_CHOICE_FROM) return play === played ? 'seldom' : family === '4bet' ? 'right' : null;
  // No chart has limps, which are fine between the two.
  if (family === 'rfi' && seat === 'SB' && play === 'call') return raise >= OWN_CHOICE_FROM ? 'limp' : null;
  // Nor has any a 3-bet of the big blind against the small one, nor what calls it.
  if (offCharts(charts, handClass) || play === borrowedPlay(charts)) return null;
  return nearestNotes(charts, handClass).length === 0 || isWrongAnywhere(family, handClass, play) ? 'mistake' : null;
}

function isWrongAnywhere(family: ChartFamily, handClass: string, played: ActionKind): boolean {
  const isWrong = ({ fold }: HandPlay) => fold === (played === 'fold' ? 0 : 1);
  return CHART_SEATS.flatMap(seat =>
    (family === 'rfi' ? [null] : CHART_SEATS).flatMap(versus => readCharts({ family, seat, versus }) ?? []),
  ).every(({ hands }) => isWrong(hands[handClass]!));
}
