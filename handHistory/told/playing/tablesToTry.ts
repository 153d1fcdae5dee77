import { POSITIONS, seatName } from '../../positions';
import type { ToldFixes } from '../assumptions';
import type { ToldLine } from '../line';
import type { ToldSeat } from '../toldHand';
import type { ToldTable } from '../writeTold';
import { COST } from './costs';
import { fixedSeat, type TableToTry } from './lineToPlay';
import { placesOf } from './seatPlaces';

const USUAL_PLAYERS = { cash: 6, mtt: 8 };
const MOST_PLAYERS = 10;

/** How the table may have looked. What the line says of it is bent only where nobody could have played so. */
export function tablesToTry(
  line: ToldLine,
  { isTournament, bb, ante }: ToldTable,
  { values }: ToldFixes,
): TableToTry[] {
  const told = Number(values.get('players')) || line.table.players;
  const usual = isTournament ? USUAL_PLAYERS.mtt : USUAL_PLAYERS.cash;
  const wanted = Math.min(MOST_PLAYERS, Math.max(2, Math.round(told ?? usual)));
  const hero = fixedSeat(values, 'heroPos') ?? line.hero.seat;
  const isAnteOpen = ante > 0 && line.table.hasAnte === null && !values.has('ante');

  const tables: TableToTry[] = [];
  for (let players = told === null ? wanted : 2; players <= MOST_PLAYERS; players++) {
    const more = Math.abs(players - wanted);
    const cost = told === null ? COST.largerTable * more : more > 0 ? COST.otherTable + 30 * more : 0;
    const plain: TableToTry = { players, hero, straddle: null, anteBb: ante / bb, cost };
    const straddled = isTournament ? [] : straddledTables(line, plain, bb, values);
    const isStraddled = line.straddle && straddled.length > 0;
    for (const table of isStraddled ? straddled : [plain]) {
      tables.push(table);
      if (hero) tables.push({ ...table, hero: null, cost: table.cost + COST.heroSitsElsewhere });
    }
    if (isStraddled) continue;
    if (isAnteOpen) tables.push({ ...plain, anteBb: 0, cost: cost + COST.noAnte });
    tables.push(...straddled);
  }
  return tables.toSorted((one, other) => one.cost - other.cost);
}

/** With a straddle behind the blinds or on the button, unless the line says where. */
function straddledTables(
  line: ToldLine,
  plain: TableToTry,
  bigBlind: number,
  values: ToldFixes['values'],
): TableToTry[] {
  const { players } = plain;
  const by = line.straddle?.by;
  const { size, cost } = straddleIn(line, bigBlind, values);
  const seat = by === 'hero' ? plain.hero : by;
  const usual = players > 3 ? [2, players - 1] : line.straddle ? [players - 1] : [];
  return (seat ? placesOf(seat, players) : usual).flatMap((place, rank) => {
    const name = seatName(POSITIONS[players]![place]!);
    if ((values.get('straddler') ?? name) !== name) return [];
    const hero = by === 'hero' ? (name === 'BTN' ? 'BU' : (name as ToldSeat)) : plain.hero;
    const table = { ...plain, hero, cost: plain.cost + cost + 30 * rank };
    const isOnButton = place === players - 1 && players > 2;
    return (isOnButton ? [true, false] : [false]).map(doBlindsWait => ({
      ...table,
      straddle: { place, bb: size, doBlindsWait },
    }));
  });
}

const USUAL_STRADDLE_BB = 2;
const LARGEST_STRADDLE_BB = 8;

/** Who limps for more than the big blind calls a straddle. */
function straddleIn(
  { streets, straddle }: ToldLine,
  bigBlind: number,
  values: ToldFixes['values'],
): { size: number; cost: number } {
  if (straddle) {
    const { unit, amount } = straddle.size ?? {
      unit: 'bb',
      amount: Number(values.get('straddleBB')) || USUAL_STRADDLE_BB,
    };
    return { size: Math.max(1, unit === 'money' ? amount / bigBlind : amount), cost: 0 };
  }
  const deeds = streets.preflop?.deeds ?? [];
  const raise = deeds.findIndex(({ action }) => action === 'bet' || action === 'raise' || action === 'all-in');
  const limp = deeds.slice(0, raise < 0 ? deeds.length : raise).find(({ action, size }) => action === 'call' && size);
  const size = limp?.size?.unit === 'money' ? limp.size.amount / bigBlind : (limp?.size?.amount ?? 0);
  return size > 1.2 && size <= LARGEST_STRADDLE_BB
    ? { size, cost: COST.straddleTold }
    : { size: USUAL_STRADDLE_BB, cost: COST.straddle };
}
