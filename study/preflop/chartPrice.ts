import { roundTo } from '../../figures/rounding';
import type { CallPrice } from './callPrice';
import { callWorthOf } from './callWorth';
import type { ChartReading, ChartSpot, HandPlay } from './chartReading';

/** The equity that the big blind needs for a call of an open to 2.5bb, or to 3bb from the small blind, without antes. */
const usualNeeded = ({ versus }: ChartSpot) => (versus === 'SB' ? 2 / 6 : 1.5 / 5.5);
/** From here down hands pay that the charts fold: whoever has raised, against the button, and for who has raised himself. */
const CHEAP = { anyway: 0.22, button: 0.26, raiser: 0.25 };
/** So many times the usual price. */
const DEAR = 1.2;
/** `callWorthOf` goes by steps: what is worth this part of a price is still played as usual. */
const NEARLY = 0.85;

/**
 * From which worth on hands are called, where a call costs much less than the charts reckon with, or much more. Null where they know the
 * price.
 */
export function calledFrom(spot: ChartSpot, price: CallPrice | null): number | null {
  if (!price || spot.family === 'rfi') return null;
  const { needed, asked } = price;
  if (spot.family !== 'open') return needed <= CHEAP.raiser ? needed : null;
  // Everybody else pays in full, so that the price hardly changes for him.
  if (spot.seat !== 'BB') return null;
  const isCheap = needed <= CHEAP.anyway || asked <= CHEAP.button;
  return isCheap || needed > DEAR * usualNeeded(spot) ? asked : null;
}

/** What the charts do at such a price. */
export function atPrice(reading: ChartReading, from: number): ChartReading {
  const hands = Object.entries(reading.hands).map(([handClass, hand]) => [handClass, answerOf(handClass, hand)]);
  return { ...reading, hands: Object.fromEntries(hands) };

  function answerOf(handClass: string, hand: HandPlay): HandPlay {
    const worth = callWorthOf(handClass);
    const rest = roundTo(1 - hand.raise, 4);
    const hasRaised = reading.spot.family !== 'open' && hand.reach > 0;
    if (worth >= from || hasRaised) return { ...hand, call: rest, fold: 0 };
    return worth < from * NEARLY ? { ...hand, call: 0, fold: rest } : hand;
  }
}

/** For the player, in the words of the charts. */
export function priceNote(spot: ChartSpot, { needed }: CallPrice): string {
  const price = `${roundTo(needed * 100, 1)}% equity here`;
  return spot.family === 'open' && needed > usualNeeded(spot)
    ? `A call needs ${price}, which is more than the charts reckon with, so fewer hands call.`
    : `A call needs only ${price}, so more hands call than in the charts.`;
}
