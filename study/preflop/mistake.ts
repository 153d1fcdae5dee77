import { CHART_SEATS } from '../../poker/preflopCharts';
import { OWN_CHOICE_FROM } from '../knownValues';
import { nearestNotes, offCharts, type PlayedChart } from './chartAtTable';
import { borrowedPlay, type ChartFamily, type ChartReading, type HandPlay, readCharts } from './chartReading';

/**
 * Whether a play before the flop was a mistake: the one judgement for headings, scores and the coach. Advice may rest on the nearest
 * charts. Who blames needs those of the very decision, or a hand with which every chart does the same, whoever sits where.
 */
export function isPreflopMistake(charts: PlayedChart, handClass: string, played: string): boolean {
  if (isPlayedSo(charts, handClass, played) || offCharts(charts, handClass)) return false;
  if (played === unchartedPlay(charts)) return false;
  return nearestNotes(charts, handClass).length === 0 || isWrongAnywhere(charts.spot.family, handClass, played);
}

/** The charts may mix several plays. */
export function isPlayedSo({ hands }: ChartReading, handClass: string, played: string): boolean {
  const { raise, call, fold } = hands[handClass]!;
  return (played === 'raise' ? raise : played === 'call' ? call : fold) >= OWN_CHOICE_FROM;
}

/** No chart has a 3-bet of the big blind against the small one, nor what calls it. And none has limps, which are fine between the two. */
const unchartedPlay = (charts: ChartReading) =>
  charts.spot.family === 'rfi' && charts.spot.seat === 'SB' ? 'call' : borrowedPlay(charts);

function isWrongAnywhere(family: ChartFamily, handClass: string, played: string): boolean {
  const isWrong = ({ fold }: HandPlay) => fold === (played === 'fold' ? 0 : 1);
  return CHART_SEATS.flatMap(seat =>
    (family === 'rfi' ? [null] : CHART_SEATS).flatMap(versus => readCharts({ family, seat, versus }) ?? []),
  ).every(({ hands }) => isWrong(hands[handClass]!));
}
