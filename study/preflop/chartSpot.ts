import type { HandRecord } from '../../handHistory/handRecord';
import { POSITIONS, seatName } from '../../handHistory/positions';
import { CHART_SEATS, CHART_SETTING, type ChartSeat } from '../../poker/preflopCharts';
import { normalizePositionName } from '../seatLabels';
import type { ChartFamily, ChartSpot } from './chartReading';

/** A place at the table. Only the blinds are known by their names. */
export type TableSeat = { pos: string; fromButton: number };
/** A seat with the name that is told. */
export type NamedSeat = TableSeat & { name: string };

export const seatOf = ({ playerChips }: HandRecord, player: number): NamedSeat => {
  const { pos } = playerChips[player]!;
  return { pos, name: seatName(pos), fromButton: playerChips.length - 1 - player };
};

/** The decision in the seats of the charts. `versus` is whose raise he answers: whoever opens needs nobody. */
export function chartSpotOf(family: ChartFamily, own: TableSeat, versus: TableSeat | null): ChartSpot | null {
  if (family === 'rfi') return { family, seat: chartSeatOf(own), versus: null };
  if (!versus) return null;
  const isOpener = family === '3bet';
  const [opener, other] = isOpener ? [own, versus] : [versus, own];
  const openerSeat = chartSeatOf(opener);
  let otherSeat = chartSeatOf(other);
  // At a full table several seats share the first chart, but nobody answers his own open.
  if (openerSeat === otherSeat) otherSeat = CHART_SEATS[CHART_SEATS.indexOf(otherSeat) + 1]!;
  return isOpener ? { family, seat: openerSeat, versus: otherSeat } : { family, seat: otherSeat, versus: openerSeat };
}

/** Seats are alike when as many players still act behind them, whatever the size of the table. */
const chartSeatOf = ({ pos, fromButton }: TableSeat): ChartSeat =>
  pos === 'SB' || pos === 'BB' ? pos : CHART_SEATS[Math.max(0, CHART_SEATS.indexOf('BTN') - fromButton)]!;

/** Seats that a table of this size doesn't have, counted from the button as players do. */
const USUAL_PLACES: Partial<Record<string, number>> = { BTN: 0, CO: 1, HJ: 2, MP: 2, LJ: 3, UTG: 3 };

/** A seat by its name. Null for what is none. */
export function tableSeat(label: string, players: number): TableSeat | null {
  const name = normalizePositionName(label);
  const seats = POSITIONS[players] ?? POSITIONS[CHART_SETTING.players]!;
  const index = seats.findIndex(pos => normalizePositionName(pos) === name);
  if (index !== -1) return { pos: seats[index]!, fromButton: seats.length - 1 - index };
  const fromButton = USUAL_PLACES[name];
  return fromButton === undefined ? null : { pos: name, fromButton };
}
