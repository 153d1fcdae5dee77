import { CHART_SEATS } from '../../poker/preflopCharts';
import { handGridNames } from '../../poker/startingHands';
import { type ChartReading, type ChartSpot, type HandPlay, readCharts } from './chartReading';
import type { TableSeat } from './chartSpot';

/** The weakest sixth of all hands. */
const FOLDED = 'T3o T2o 94o 93o 92o 84o 83o 82o 74o 73o 72o 64o 63o 62o 53o 52o 43o 42o 32o'.split(' ');

/**
 * What the button opens between two players, where he posts the small blind. The charts are for larger tables, where the small blind
 * folds most of this.
 */
export const HEADS_UP_OPEN: ChartReading = {
  spot: { family: 'rfi', seat: 'SB', versus: null },
  charts: { raise: { scenario: 'RFI', seat: 'SB', versus: null } },
  hands: Object.fromEntries(handGridNames.map(handClass => [handClass, opened(FOLDED.includes(handClass) ? 0 : 1)])),
};

const FIRST = CHART_SEATS[0];
/** Players between the first seat of the charts and the button. */
const FIRST_FROM_BUTTON = CHART_SEATS.indexOf('BTN');

/** What is opened with more players behind than the first seat of the charts has: only hands that go on against a 3-bet, too. */
const EARLIER_OPEN = earlierOpen();

function earlierOpen(): ChartReading {
  const open = readCharts({ family: 'rfi', seat: FIRST, versus: null })!;
  const answers = CHART_SEATS.flatMap(versus => readCharts({ family: '3bet', seat: FIRST, versus }) ?? []);
  const goesOn = (handClass: string) => answers.some(({ hands }) => hands[handClass]!.fold < 1);
  const hands = Object.entries(open.hands).map(([handClass, hand]) => [
    handClass,
    goesOn(handClass) ? hand : opened(0),
  ]);
  return { ...open, hands: Object.fromEntries(hands) };
}

function opened(raise: number): HandPlay {
  return { reach: 1, raise, call: 0, fold: 1 - raise };
}

/** More players sit behind him than behind anybody in the charts. */
export const isBeforeCharts = ({ pos, fromButton }: TableSeat) =>
  pos !== 'SB' && pos !== 'BB' && fromButton > FIRST_FROM_BUTTON;

/** The charts for who sits there, at a table of this size. */
export function readChartsAt(spot: ChartSpot, own: TableSeat, players: number): ChartReading | null {
  const charted = readCharts(spot);
  const isHeadsUpButton = players === 2 && ['SB', 'BTN'].includes(spot.seat);
  const opens = isHeadsUpButton ? HEADS_UP_OPEN : isBeforeCharts(own) ? EARLIER_OPEN : null;
  if (!opens || !charted) return charted;
  if (spot.family === 'rfi') return opens;
  return spot.family === '3bet' ? after(opens, charted) : charted;
}

/** Who faces a 3-bet has what he opens at this table. */
function after(opens: ChartReading, charted: ChartReading): ChartReading {
  const hands = Object.entries(charted.hands).map(([handClass, hand]) => [
    handClass,
    { ...hand, reach: opens.hands[handClass]!.raise },
  ]);
  return { ...charted, hands: Object.fromEntries(hands) };
}
