import { setTimeout } from 'node:timers/promises';
import type { createPatternsCache } from './patternsCache';
import { prepareFacts } from './queries/facts';
import type { FactTables } from './queries/factTables';
import { preparePlayerStats } from './queries/playerStats';

type StatsRebuildResult = {
  spotFactsDeleted: number;
  handFactsDeleted: number;
  playerStatsRows: number;
  heroVillainRows: number;
};

const HANDS_PER_STEP = 40;
/** Between two deletes, for others who wait to write. */
const PAUSE_MS = 5;

type Needs = Pick<ReturnType<typeof createPatternsCache>, 'clearPatternsCache'>;

/** Counts the players anew from their facts, as after a delete. */
export function createStatsRebuild(tables: FactTables, { clearPatternsCache }: Needs) {
  const facts = prepareFacts(tables.connection);
  const stats = preparePlayerStats(tables.connection);

  /**
   * For hands without a hand fact: counts their players anew, and then deletes the decisions little by little, since each of
   * them stands in twenty indexes.
   */
  async function forgetHands(handIds: number[], players: string[]) {
    if (players.length === 0) return; // they were never classified
    if (tables.isSecondSetInUse()) return; // the hands are forgotten once the second set is complete
    rebuildMaterializedStats({ affectedActors: players });
    for (let done = 0; done < handIds.length; done += HANDS_PER_STEP) {
      facts.deleteSpotFacts(handIds.slice(done, done + HANDS_PER_STEP));
      await setTimeout(PAUSE_MS);
    }
  }

  /**
   * Makes the statistics of these players anew from the facts. Without names: of everybody, after deleting the facts of
   * hands that are gone.
   */
  function rebuildMaterializedStats({ affectedActors }: { affectedActors?: string[] } = {}): StatsRebuildResult {
    const deleted = affectedActors ? { spotFactsDeleted: 0, handFactsDeleted: 0 } : facts.purgeOrphanFacts();
    const playerStatsRows = stats.rebuildPlayerStats(affectedActors);
    const heroVillainRows = stats.rebuildHeroVillainStats(affectedActors);
    clearPatternsCache();
    return { ...deleted, playerStatsRows, heroVillainRows };
  }

  return { forgetHands, rebuildMaterializedStats };
}
