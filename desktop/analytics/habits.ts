/*
 * Compares how a player decides with how others decide at the same kind of table, for the hero or
 * for a named opponent. Both paths take a set of decisions, split it by kind of table, and hand
 * the rows beside those of the others to a builder of insights. The hero's decisions are shared
 * and can change, so they are split before the first wait.
 */
import { setImmediate } from 'node:timers/promises';
import { TABLES } from '../../classification/tables';
import type { AtTables } from '../../insights/findings/difference';
import { buildHeroInsights } from '../../insights/hero/leakInsights';
import { classifyArchetype } from '../../insights/opponents/archetype';
import { counterplaysAgainst } from '../../insights/opponents/counterplay';
import { buildVillainInsights } from '../../insights/opponents/dossierInsights';
import { LEAST_PLAYERS } from '../../insights/opponents/population';
import { takeDecisions } from './decisionColumns';
import { type Decisions, selectDecisions } from './decisions';
import type { HeroDecisions } from './heroDecisions';
import { atTables, type createOthers } from './others';
import type { createPatternContexts } from './patternContexts';
import type { preparePlayerStats } from './queries/playerStats';
import type { AsyncRead } from './reads';
import { startOfPeriod } from './startOfPeriod';

type Needs = HeroDecisions &
  ReturnType<typeof createPatternContexts> &
  ReturnType<typeof createOthers> &
  Pick<ReturnType<typeof preparePlayerStats>, 'getVillainProfileSummary'>;

/** The habits of the hero and of his opponents. */
export function createHabits({
  getHeroDecisions,
  getHeroPatternsContext,
  readDecisionsOf,
  countRowsOf,
  getOthersAt,
  getVillainProfileSummary,
}: Needs) {
  /** His decisions at each kind of table beside those of the others there. Where too few are known, there is nothing to compare. */
  async function compareAtTables(own: Decisions, name = '') {
    const compared: AtTables[] = [];
    // All at once: the hero's decisions may change at the next `await`.
    for (const [tables, decisions] of TABLES.map(tables => [tables, atTables(own, tables)] as const)) {
      // Skipped before the others are asked for, so a kind of table he never sat at costs nothing.
      if (decisions.count === 0) continue;
      const others = await getOthersAt(tables, name);
      if (others.length < LEAST_PLAYERS) continue;
      compared.push({ own: countRowsOf(name, decisions), others });
      await setImmediate();
    }
    return compared;
  }

  const getHeroInsights: AsyncRead<'getHeroInsights'> = async startDate => {
    const context = await getHeroPatternsContext(startDate);
    // Fetched after the context, not before: no wait may come between getting these decisions and
    // splitting them in compareAtTables, or another request could change them meanwhile.
    const all = await getHeroDecisions();
    const since = startOfPeriod(startDate);
    const own = since === null ? all : takeDecisions(all, selectDecisions(all, { since }));
    return buildHeroInsights(context, await compareAtTables(own));
  };

  const getVillainInsights: AsyncRead<'getVillainInsights'> = async name => {
    const own = readDecisionsOf(name);
    // These rows cover his decisions at all tables together; the comparison below splits the same
    // decisions by table.
    const rows = countRowsOf(name, own);
    const tables = await compareAtTables(own, name);
    const player = getVillainProfileSummary(name);
    // An opponent without a profile has no archetype, and the counterplays are then asked for with
    // null.
    const archetype = player ? classifyArchetype(player).archetype : null;
    return buildVillainInsights(rows, tables, counterplaysAgainst(archetype));
  };

  return { getHeroInsights, getVillainInsights };
}
