/*
 * Turns one table without a straddle into the tables it could be with one, each a copy that adds
 * the straddle and a higher cost. The size comes first, from the told straddle or from the way
 * somebody limps, then the places, then the copies. With three players or fewer and no told
 * straddle, the list is empty unless a seat is named.
 */
import type { PositionLabel } from '../../handRecord';
import { POSITIONS, seatName } from '../../positions';
import type { ToldFixes } from '../assumptions';
import type { ToldLine, ToldSeat } from '../line';
import type { ToldTable } from '../writeTold';
import { COST } from './costs';
import type { TableToTry } from './lineToPlay';
import { blindAt, placesOf } from './seatPlaces';

/** The same table with a straddle: behind the blinds or on the button, unless the line says who it was. */
export function straddledTables(
  line: ToldLine,
  plain: TableToTry,
  { sb, bb }: ToldTable,
  { values }: ToldFixes,
): TableToTry[] {
  const { players } = plain;
  const { size, cost } = sizeIn(line, bb, values);
  const by = line.straddle?.by ?? null;
  // A hero who straddles from an unknown seat leaves this null, so the usual places are tried and
  // each copy seats him there.
  const seat = by === 'hero' ? plain.hero : by;
  const usual = players > 3 ? [2, players - 1] : line.straddle ? [players - 1] : [];
  return (seat ? placesOf(seat, players) : usual).flatMap((place, rank) => {
    const position: PositionLabel = POSITIONS[players]![place]!;
    const name = seatName(position);
    if ((values.get('straddler') ?? name) !== name) return [];
    // A blind already has chips in: with two players and blinds of 0.5 and 1, a straddle to 2 from
    // place 1 adds 1.5.
    const straddle = { place, bb: size, addedBb: size - blindAt(place, players, sb / bb) };
    const table = {
      ...plain,
      hero: by === 'hero' ? (position as ToldSeat) : plain.hero,
      cost: plain.cost + cost + 30 * rank,
    };
    const isOnButton = place === players - 1 && players > 2;
    return (isOnButton ? [true, false] : [false]).map(doBlindsWait => ({
      ...table,
      straddle: { ...straddle, doBlindsWait },
    }));
  });
}

const USUAL_BB = 2;
const LARGEST_BB = 8;

function sizeIn({ streets, straddle }: ToldLine, bigBlind: number, values: ToldFixes['values']) {
  const inBb = (size: { unit: string; amount: number }) =>
    size.unit === 'money' ? size.amount / bigBlind : size.amount;
  if (straddle) {
    // Without a told size or a fixed one, this is NaN, fails both comparisons and ends as
    // USUAL_BB.
    const size = straddle.size ? inBb(straddle.size) : Number(values.get('straddleBB'));
    return { size: size > 1 && size <= LARGEST_BB ? size : USUAL_BB, cost: 0 };
  }
  // Who limps for more than the big blind calls a straddle.
  const deeds = streets.preflop?.deeds ?? [];
  const raise = deeds.findIndex(({ action }) => action === 'bet' || action === 'raise' || action === 'all-in');
  // Only calls before the first raise count, since later ones match a raise.
  const limp = deeds.slice(0, raise < 0 ? deeds.length : raise).find(({ action, size }) => action === 'call' && size);
  const size = limp?.size ? inBb(limp.size) : 0;
  return size > 1.2 && size <= LARGEST_BB ? { size, cost: COST.straddleTold } : { size: USUAL_BB, cost: COST.straddle };
}
