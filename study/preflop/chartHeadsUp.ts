import { handGridNames } from '../../poker/startingHands';
import { type ChartReading, type ChartSpot, readCharts } from './chartReading';

/** The weakest sixth of all hands. */
const FOLDED = 'T3o T2o 94o 93o 92o 84o 83o 82o 74o 73o 72o 64o 63o 62o 53o 52o 43o 42o 32o'.split(' ');

/**
 * What the button opens between two players, where he posts the small blind. The charts are for larger tables, where the small blind
 * folds most of this.
 */
export const HEADS_UP_OPEN: ChartReading = {
  spot: { family: 'rfi', seat: 'SB', versus: null },
  charts: { raise: { scenario: 'RFI', seat: 'SB', versus: null } },
  hands: Object.fromEntries(
    handGridNames.map(handClass => {
      const raise = FOLDED.includes(handClass) ? 0 : 1;
      return [handClass, { reach: 1, raise, call: 0, fold: 1 - raise }];
    }),
  ),
};

/** The charts at a table of this size. */
export const readChartsAt = (spot: ChartSpot, players: number): ChartReading | null =>
  players === 2 && spot.family === 'rfi' && ['SB', 'BTN'].includes(spot.seat) ? HEADS_UP_OPEN : readCharts(spot);
