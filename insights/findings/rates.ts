import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import type { OpponentRows } from '../opponents/opponentRows';
import type { LineBoardRow, LineRow, SpotRow } from '../patternsContext';
import { actionPct } from './actionRates';
import { weightedMean } from './byOpps';
import type { Rates } from './difference';

/** How often somebody does what makes a habit, for `high` and `low`. */

type RatesOf = (rows: OpponentRows) => Rates;

/** All places as one. */
const asOne = <Row extends { opps: number }>(rows: Row[], pctOf: (row: Row) => number): Rates =>
  new Map([['', { pct: weightedMean(rows, pctOf), opps: sumOf(rows, ({ opps }) => opps) }]]);

/** In each of these spots, with any of these actions. */
export const inSpots =
  (isMeant: (spot: SpotRow) => boolean, ...actions: string[]): RatesOf =>
  ({ spots }) =>
    new Map(
      spots.filter(isMeant).map(spot => {
        const pct = sumOf(actions, action => actionPct(spot.actions, action));
        return [String(spot.spotTypeId), { pct, opps: spot.opps }];
      }),
    );

type Line = Pick<LineRow, 'linePrefix' | 'termSpotTypeId' | 'opps'>;
type Count<Row> = keyof Row & `${string}Count`;

const lineOf = ({ linePrefix, termSpotTypeId }: Line) => `${linePrefix} ${termSpotTypeId}`;
/** Hundreds of lines are asked for, and of many players. */
const sorted = new WeakMap<Line[], Map<string, Line[]>>();
function rowsOf<Row extends Line>(line: Line, rows: Row[] = []): Row[] {
  const byLine = sorted.get(rows) ?? groupBy(rows, lineOf);
  sorted.set(rows, byLine);
  return (byLine.get(lineOf(line)) ?? []) as Row[];
}

/** At the end of a line. */
export const inLine =
  (line: Line, count: Count<LineRow>): RatesOf =>
  ({ lineData }) =>
    asOne(rowsOf(line, lineData?.lines), row => (row[count] * 100) / row.opps);

/** The same on some flops. */
export const inLineOnBoard =
  (line: LineBoardRow, count: Count<LineBoardRow>): RatesOf =>
  ({ lineData }) =>
    asOne(
      rowsOf(line, lineData?.lineBoardCross).filter(({ boardTier }) => boardTier === line.boardTier),
      row => (row[count] * 100) / row.opps,
    );
