import { roundTo } from '../../figures/rounding';
import type { CallPrice } from './callPrice';
import { callWorthOf } from './callWorth';
import { type ChartPlay, type ChartReading, type ChartSpot, type HandPlay, spotAfter } from './chartReading';
import type { TableSeat } from './chartSpot';
import { readChartsAt } from './chartTables';

/** The equity that a call of an open to 2.5bb needs, or of one to 3bb from the small blind, without antes. */
function usualNeeded({ seat, versus }: ChartSpot): number {
  if (seat === 'BB') return versus === 'SB' ? 2 / 6 : 1.5 / 5.5;
  return seat === 'SB' ? 2 / 6 : 2.5 / 6.5;
}
/** From here down a big blind pays to see the flop who folds by the charts: whoever has raised, and against the button. */
const CHEAP = { anyway: 0.22, button: 0.26 };
/** The small blind comes in against the big blind alone with nearly everything. Only antes make it so cheap. */
const CHEAP_BLIND = 0.2;
/** And who has raised himself folds nothing. */
const CHEAP_RERAISE = { '3bet': 0.25, '4bet': 0.22 };
/** So many times the usual price. Others pay in full and have somebody behind, so only antes make it cheap for them. */
const CHEAP_WITH_ANTES = 0.85;
const DEAR = 1.2;
/** `callWorthOf` goes by steps: what is worth this part of a price is still played as usual. */
export const NEARLY = 0.85;

/**
 * From which worth on hands are called, where a call costs much less than the charts reckon with, or much more. Null where they know the
 * price.
 */
export function calledFrom(spot: ChartSpot, price: CallPrice | null): number | null {
  if (!price) return null;
  const { needed, asked } = price;
  if (spot.family === 'rfi') return spot.seat === 'SB' && needed <= CHEAP_BLIND ? needed : null;
  if (spot.family !== 'open') return needed <= CHEAP_RERAISE[spot.family] ? needed : null;
  const timesUsual = needed / usualNeeded(spot);
  if (spot.seat !== 'BB') return timesUsual <= CHEAP_WITH_ANTES ? asked * (spot.seat === 'SB' ? 1 : 1.2) : null;
  return needed <= CHEAP.anyway || asked <= CHEAP.button || timesUsual > DEAR ? asked : null;
}

/** What the charts do at such a price. */
export function atPrice(reading: ChartReading, from: number): ChartReading {
  const { family, seat } = reading.spot;
  const hands = Object.entries(reading.hands).map(([handClass, hand]) => [handClass, answerOf(handClass, hand)]);
  return { ...reading, hands: Object.fromEntries(hands) };

  function answerOf(handClass: string, hand: HandPlay): HandPlay {
    const worth = callWorthOf(handClass);
    const rest = roundTo(1 - hand.raise, 4);
    const hasRaised = (family === '3bet' || family === '4bet') && hand.reach > 0;
    if (worth >= from || hasRaised) return { ...hand, call: rest, fold: 0 };
    return seat === 'BB' && worth < from * NEARLY ? { ...hand, call: 0, fold: rest } : hand;
  }
}

/** What somebody had to go by who has played so. `from` is what `calledFrom` says of his call. Null for a play that no chart has. */
export function readingAfter(
  spot: ChartSpot,
  play: ChartPlay,
  { own, players, from }: { own: TableSeat; players: number; from: number | null },
): ChartReading | null {
  const charted = spotAfter(spot, play);
  const reading = charted && readChartsAt(charted, own, players);
  return reading && from !== null ? atPrice(reading, from) : reading;
}

/** A call costs more than the charts reckon with. */
export const isDear = (spot: ChartSpot, { needed }: CallPrice) => spot.family === 'open' && needed > usualNeeded(spot);

/** For the player, in the words of the charts. */
export function priceNote(spot: ChartSpot, paid: CallPrice): string {
  const price = `${roundTo(paid.needed * 100, 1)}% equity here`;
  return isDear(spot, paid)
    ? `A call needs ${price}, which is more than the charts reckon with, so fewer hands call.`
    : `A call needs only ${price}, so more hands call than in the charts.`;
}
