/*
 * Lists the tables on which a told hand may be played, cheapest first, so that a reading close to
 * the words comes before one that bends them. The number of players is settled first, then each
 * count yields a plain table, its straddled copies and variants with an unseated hero or no ante.
 * Every variant builds on the cost of its own count.
 */
import type { ToldFixes } from '../assumptions';
import type { ToldLine } from '../line';
import type { ToldTable } from '../writeTold';
import { COST } from './costs';
import { fixedSeat, type TableToTry } from './lineToPlay';
import { straddledTables } from './straddledTables';

const USUAL_PLAYERS = { cash: 6, mtt: 8 };
const MOST_PLAYERS = 10;

/** How the table may have looked. What the line says of it is bent only where nobody could have played so. */
export function tablesToTry(line: ToldLine, table: ToldTable, fixes: ToldFixes): TableToTry[] {
  const { values } = fixes;
  const { isTournament, bb, ante } = table;
  const told = Number(values.get('players')) || line.table.players;
  const usual = listedPlayers(line) ?? (isTournament ? USUAL_PLAYERS.mtt : USUAL_PLAYERS.cash);
  const wanted = Math.min(MOST_PLAYERS, Math.max(2, Math.round(told ?? usual)));
  const hero = fixedSeat(values, 'heroPos') ?? line.hero.seat;
  // Only an ante that neither the line nor a fix settles may be dropped again below.
  const isAnteOpen = ante > 0 && line.table.hasAnte === null && !values.has('ante');

  const tables: TableToTry[] = [];
  // An untold count only grows from the usual one. A told count is a wish, so all tables from 2 to
  // 10 are tried.
  for (let players = told === null ? wanted : 2; players <= MOST_PLAYERS; players++) {
    const more = Math.abs(players - wanted);
    // Told 6 players, a table of 8 costs COST.otherTable + 60. Untold with 6 usual, it costs twice
    // COST.largerTable.
    const cost = told === null ? COST.largerTable * more : more > 0 ? COST.otherTable + 30 * more : 0;
    const plain: TableToTry = { players, hero, straddle: null, anteBb: ante / bb, cost };
    const straddled = isTournament ? [] : straddledTables(line, plain, table, fixes);
    if (line.straddle && values.get('straddler') !== 'nobody') {
      const unseated = straddled.map(one => ({ ...one, hero: null, cost: one.cost + COST.heroSitsElsewhere }));
      tables.push(...straddled, ...unseated);
      // With so few players or chips, nobody can have straddled.
      tables.push({ ...plain, hero: null, cost: cost + COST.otherTable });
      continue;
    }
    tables.push(plain, ...straddled);
    if (hero) tables.push({ ...plain, hero: null, cost: cost + COST.heroSitsElsewhere });
    if (isAnteOpen) tables.push({ ...plain, anteBb: 0, cost: cost + COST.noAnte });
  }
  // The sort is stable, so among equal costs the order of pushing decides.
  return tables.toSorted((one, other) => one.cost - other.cost);
}

/** Who lists the stacks of so many lists them all. */
const LEAST_LISTED = 4;

function listedPlayers({ stacks, hero }: ToldLine): number | null {
  const listed = new Set(
    stacks.flatMap(({ of }) => (of === 'all' || of === 'somebody' ? [] : of === hero.seat ? 'hero' : of)),
  );
  // The hero counts even if his stack isn't listed: four others make five, but three others alone
  // give null.
  return listed.size >= LEAST_LISTED ? listed.add('hero').size : null;
}
