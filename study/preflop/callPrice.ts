import { roundTo } from '../../figures/rounding';
import type { HandRecord, ScriptAction } from '../../handHistory/handRecord';
import { CHART_SETTING } from '../../poker/preflopCharts';
import { USUAL_RAISES_BB } from './chartLimits';
import { type ChartReading, rangeOf, readCharts, shareOfDeals } from './chartReading';
import { chartSpotOf, type NamedSeat, seatOf } from './chartSpot';
import { readChartsAt } from './chartTables';
import { decisionsBefore, depthBbOf, hasWaited, isLastToAct, preflopTable, raisesBefore } from './table';

/** What a call before the flop costs. */
export type CallPrice = {
  /** The equity that it needs, from 0 to 1. */
  needed: number;
  /** The same as if the big blind answered the button: so much a hand has to be worth (`callWorthOf`). */
  asked: number;
  /** So many times as much can still be won or lost later on, and so many with the stacks of the charts. */
  timesBehind: number;
  timesInCharts: number;
};

const openedShare = (reading: ChartReading) => shareOfDeals(rangeOf(reading, 'raise'));
const BUTTON_OPENS = openedShare(readCharts({ family: 'rfi', seat: 'BTN', versus: null })!);
/** Who raises somebody has so much of that one's hands. */
const RERAISED = 0.3;
/** The same of who has waited for it. */
const WAITED = 0.4;
/** Who comes in with the third raise has no more than that of the hands that an opener raises so. */
const COLD = 0.5;
/** How much it matters that somebody raises fewer hands than the button. */
const STRENGTH = 0.3;

/** Less is a rounding of chips. */
const LEAST_CALL_BB = 0.01;

/** Null where there is nothing to pay. */
export function callPriceAt(hand: HandRecord, actionIndex: number): CallPrice | null {
  const { playerIndex } = hand.actionScript[actionIndex] as ScriptAction;
  const { potBb, players } = preflopTable(hand, actionIndex);
  const own = players[playerIndex]!;
  const callBb = Math.min(own.leftBb, Math.max(...players.map(({ inFrontBb }) => inFrontBb)) - own.inFrontBb);
  if (callBb < LEAST_CALL_BB) return null;
  const needed = callBb / (potBb + callBb);
  const timesWith = (stackBb: number) => Math.max(0, (stackBb - own.inFrontBb - callBb) / callBb);
  const raises = raisesBefore(hand, actionIndex);
  const last = raises.findLast(raise => raise.playerIndex !== playerIndex);
  return {
    needed,
    asked: needed * placeFactor() * (BUTTON_OPENS / shareRaised()) ** STRENGTH,
    timesBehind: timesWith(depthBbOf({ potBb, players }, playerIndex)),
    timesInCharts: timesWith(CHART_SETTING.stackBb),
  };

  /** Of all hands, so many have come to the last raise. A huge one is made with fewer. */
  function shareRaised() {
    const [open] = raises;
    if (!open || !last) return BUTTON_OPENS;
    const usualBb = USUAL_RAISES_BB[raises.length - 1] ?? last.toBb;
    const opened = openedFrom(seatOf(hand, open.playerIndex), players.length);
    const before = decisionsBefore(hand, last.index).filter(({ playerIndex }) => playerIndex === last.playerIndex);
    const isCold = before.length === 0 && raises.length > 2;
    return (
      opened *
      (hasWaited(hand, last) ? WAITED : isCold ? COLD : 1) *
      RERAISED ** (raises.length - 1) *
      Math.min(1, usualBb / last.toBb)
    );
  }

  /** Who acts last after the flop can call more, and the small blind less: the big blind is still to come. */
  function placeFactor() {
    if (last && isLastToAct(players, playerIndex)) return 0.85;
    const bigBlind = players.findIndex((_, place) => seatOf(hand, place).pos === 'BB');
    if (bigBlind === playerIndex || players[bigBlind]?.did) return 1;
    return seatOf(hand, playerIndex).pos === 'SB' ? 1.4 : last ? 1 : 1.3;
  }
}

/** Nobody opens from the big blind, but he may raise who has only called. */
function openedFrom(seat: NamedSeat, players: number): number {
  const reading = readChartsAt(chartSpotOf('rfi', seat, null)!, seat, players);
  return reading ? openedShare(reading) : BUTTON_OPENS;
}

/** A price as it travels between page and service. */
export const priceText = (price: CallPrice | null): string | undefined =>
  price
    ? [price.needed, price.asked, price.timesBehind, price.timesInCharts].map(one => roundTo(one, 4)).join(' ')
    : undefined;

/** Null for what is none. */
export function readPrice(text: string | undefined): CallPrice | null {
  const [needed = 0, asked = 0, timesBehind = -1, timesInCharts = -1] = (text ?? '').split(' ').map(Number);
  const isPrice = needed > 0 && asked > 0 && timesBehind >= 0 && timesInCharts >= 0;
  return isPrice ? { needed, asked, timesBehind, timesInCharts } : null;
}
