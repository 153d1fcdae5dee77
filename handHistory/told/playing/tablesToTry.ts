import { POSITIONS, seatName } from '../../positions';
import type { ToldFixes } from '../assumptions';
import type { ToldLine } from '../line';
import type { ToldTable } from '../writeTold';
import { COST } from './costs';
import { fixedSeat, type TableToTry } from './lineToPlay';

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
    tables.push(plain);
    if (hero) tables.push({ ...plain, hero: null, cost: cost + COST.heroSitsElsewhere });
    if (isAnteOpen) tables.push({ ...plain, anteBb: 0, cost: cost + COST.noAnte });
    if (isTournament || players < 4) continue;
    const { size, cost: straddleCost } = straddleIn(line, bb);
    for (const [rank, place] of [2, players - 1].entries()) {
      const name = seatName(POSITIONS[players]![place]!);
      if ((values.get('straddler') ?? name) !== name) continue;
      tables.push({ ...plain, straddle: { place, bb: size }, cost: cost + straddleCost + 30 * rank });
    }
  }
  return tables.toSorted((one, other) => one.cost - other.cost);
}

const LARGEST_STRADDLE_BB = 8;

/** Who limps for more than the big blind calls a straddle. */
function straddleIn({ streets }: ToldLine, bigBlind: number): { size: number; cost: number } {
  const deeds = streets.preflop?.deeds ?? [];
  const raise = deeds.findIndex(({ action }) => action === 'bet' || action === 'raise' || action === 'all-in');
  const limp = deeds.slice(0, raise < 0 ? deeds.length : raise).find(({ action, size }) => action === 'call' && size);
  const size = limp?.size?.unit === 'money' ? limp.size.amount / bigBlind : (limp?.size?.amount ?? 0);
  return size > 1.2 && size <= LARGEST_STRADDLE_BB
    ? { size, cost: COST.straddleTold }
    : { size: 2, cost: COST.straddle };
}
