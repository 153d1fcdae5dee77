import { roundTo } from '../../figures/rounding';
import { CHART_SEATS, type ChartSeat } from '../../poker/preflopCharts';
import type { CallPrice } from './callPrice';
import { callWorthOf, luckOf } from './callWorth';
import {
  type ChartPlay,
  type ChartReading,
  type ChartSpot,
  type HandPlay,
  readCharts,
  spotAfter,
} from './chartReading';
import type { TableSeat } from './chartSpot';
import { readChartsAt } from './chartTables';

/** What a hand costs there, as a part of what it costs in the charts: between the two they hold. */
const [CHEAP, DEAR] = [0.85, 1.2];
/** `callWorthOf` goes by steps: what is worth this part of a price is still played as usual. */
const NEARLY = 0.85;

/** The equity that a call needs in the charts. */
function usualNeeded({ family, seat, versus }: ChartSpot): number {
  const blindOf = (one: ChartSeat | null) => (one === 'BB' ? 1 : one === 'SB' ? 0.5 : 0);
  // Early seats mostly open to less.
  const opensTo = (one: ChartSeat | null) => (one === 'SB' ? 3 : one === 'UTG' || one === 'MP' ? 2.25 : 2.5);
  const raisesAgainTo = (one: ChartSeat | null) => (blindOf(one) > 0 ? 10 : 8);
  const [ownBb, toBb] = {
    rfi: [blindOf(seat), 1],
    open: [blindOf(seat), opensTo(versus)],
    '3bet': [opensTo(seat), raisesAgainTo(versus)],
    '4bet': [raisesAgainTo(seat), 22],
  }[family] as [number, number];
  const blindsBb = 1.5 - blindOf(seat) - blindOf(versus);
  const callBb = toBb - ownBb;
  const potBb = ownBb + blindsBb + (versus ? toBb : 0);
  return callBb / (potBb + callBb);
}

/**
 * What the charts do where a call costs much less than they reckon with, or much more, and where more or fewer chips are behind. The same
 * reading where that changes nothing. Between two players nobody in the charts answers so wide an open: the price alone decides.
 */
export function atPrice(reading: ChartReading, price: CallPrice | null, players: number): ChartReading {
  if (!price) return reading;
  const { spot } = reading;
  const { needed, asked, timesBehind, timesInCharts } = price;
  const part = needed / usualNeeded(spot);
  const isOpen = spot.family === 'rfi';
  const isAlone = players === 2 && spot.family === 'open';
  const hands = Object.entries(reading.hands).map(
    ([handClass, hand]) => [handClass, answerOf(handClass, hand)] as const,
  );
  const isSame = hands.every(([handClass, hand]) => hand === reading.hands[handClass]);
  return isSame ? reading : { ...reading, hands: Object.fromEntries(hands) };

  function answerOf(handClass: string, hand: HandPlay): HandPlay {
    if (isOpen) return part < CHEAP ? openedAt(handClass, hand) : hand;
    const luck = luckOf(handClass, timesBehind) / luckOf(handClass, timesInCharts);
    const costs = part / luck;
    const worth = callWorthOf(handClass) * luck;
    if ((isAlone || costs <= CHEAP) && worth >= asked * partAsked(spot)) return unlessRaised(hand, 'call');
    if ((isAlone || costs >= DEAR) && worth < asked * NEARLY) return unlessRaised(hand, 'fold');
    return hand;
  }

  /** Only antes make it cheap to come in. Then the small blind may call, and others open what those behind them open without antes. */
  function openedAt(handClass: string, hand: HandPlay): HandPlay {
    const worth = callWorthOf(handClass);
    if (spot.seat === 'SB') return worth >= needed ? unlessRaised(hand, 'call') : hand;
    if (hand.fold === 0 || worth < needed * (spot.seat === 'BTN' ? NEARLY : 1)) return hand;
    const behind = CHART_SEATS.slice(CHART_SEATS.indexOf(spot.seat) + 1, CHART_SEATS.indexOf('BB'));
    const isOpenedBehind = behind.every(seat => readCharts({ ...spot, seat })!.hands[handClass]!.raise > 0);
    return isOpenedBehind ? { ...hand, raise: 1, fold: 0 } : hand;
  }
}

/** What isn't raised is called, or folded. The same hand where it is so already. */
function unlessRaised(hand: HandPlay, play: 'call' | 'fold'): HandPlay {
  const rest = roundTo(1 - hand.raise, 4);
  return hand[play] === rest ? hand : { ...hand, call: 0, fold: 0, [play]: rest };
}

/** Who has raised himself wants less for a call, since nobody is behind him. Others than the blinds have somebody there. */
function partAsked({ family, seat }: ChartSpot): number {
  if (family !== 'open') return NEARLY;
  return seat === 'BB' || seat === 'SB' ? 1 : 1.2;
}

/** What somebody had to go by who has played so, at the price that he paid. Null for a play that no chart has. */
export function readingAfter(
  spot: ChartSpot,
  play: ChartPlay,
  { own, players, price }: { own: TableSeat; players: number; price: CallPrice | null },
): ChartReading | null {
  const charted = spotAfter(spot, play);
  const reading = charted && readChartsAt(charted, own, players);
  return reading && atPrice(reading, price, players);
}

/** Why the charts are left: "At this price", and what follows from it for the player to know. */
export type OffCharts = { because: string; note: string | null };

/** For hands that are played more than in the charts, and for those that are played less. */
export function whyOffCharts({ spot }: ChartReading, { needed }: CallPrice): Record<'more' | 'less', OffCharts> {
  const part = needed / usualNeeded(spot);
  const price = `${roundTo(needed * 100, 1)}% equity here`;
  const cheap = {
    because: 'At this price',
    note: `A call needs only ${price}, so more hands call than in the charts.`,
  };
  const dear = {
    because: 'At this price',
    note: `A call needs ${price}, which is more than the charts reckon with, so fewer hands call.`,
  };
  if (spot.family === 'rfi' && spot.seat !== 'SB') return { more: WITH_ANTES, less: dear };
  return { more: part <= CHEAP ? cheap : MANY_CHIPS, less: part >= DEAR ? dear : FEW_CHIPS };
}
const WITH_ANTES = {
  because: 'With the antes',
  note: 'The antes make it worth more to come in, so more hands raise than in the charts.',
};
const MANY_CHIPS = {
  because: 'With so many chips behind',
  note: 'A lucky flop wins more with these stacks, so more hands call.',
};
const FEW_CHIPS = {
  because: 'With so few chips behind',
  note: 'A lucky flop wins too little with these stacks, so fewer hands call.',
};
