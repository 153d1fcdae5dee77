import type { Connection } from '../database/connection';
import { prepareHandFacts } from '../database/queries/handFacts';
import { joinParts } from '../joinParts';
import { createBaselines } from './baselines';
import { createClassification } from './classification';
import { createExploits } from './exploits';
import { createGlobalIntel } from './globalIntel';
import { createHabits } from './habits';
import { createHeroDecisions } from './heroDecisions';
import { createHeroPeriods } from './heroPeriods';
import { createHeroSpots } from './heroSpots';
import { createInsightExamples } from './insightExamples';
import { createInsightVerdicts } from './insightVerdicts';
import { createLocalIntel } from './localIntel';
import { createOthers } from './others';
import { createPatternContexts } from './patternContexts';
import { createPatternsCache } from './patternsCache';
import { prepareClassificationFailures } from './queries/classificationFailures';
import { prepareDictionaries } from './queries/dictionaries';
import { prepareFactRepairs } from './queries/factRepairs';
import { prepareFacts } from './queries/facts';
import { prepareFactTables } from './queries/factTables';
import { preparePlayerStats } from './queries/playerStats';
import { preparePlayers } from './queries/players';
import { createSessionSummaries } from './sessionSummaries';
import { createSpotReads } from './spotReads';
import { createStatsRebuild } from './statsRebuild';
import { createTendencies } from './tendency';
import { createVillainProfiles } from './villainProfiles';

/** The analytics of one process: how hands become facts, and every read of them under one roof. */
export type VovService = ReturnType<typeof createVovService>;

/** For the start of a process. The failed hands are tried once more: a new version may know better. */
export function initVovService(db: Connection): VovService {
  const service = createVovService(db);
  service.forgetClassificationFailures();
  return service;
}

/** Each subject has its file, as in the database service. A new read is a method of one of them, a new subject a line here. */
export function createVovService(connection: Connection) {
  const tables = prepareFactTables(connection);
  const db = tables.connection;
  const patterns = createPatternsCache();
  const statsRebuild = createStatsRebuild(tables, patterns);
  const hero = createHeroDecisions(db);
  const contexts = createPatternContexts(db, hero, patterns);
  const others = createOthers(db);
  const playerStats = preparePlayerStats(db);
  const habits = createHabits(joinParts(hero, contexts, others, playerStats));
  const periods = createHeroPeriods(db, hero, patterns);

  return joinParts(
    patterns,
    statsRebuild,
    createClassification(tables, joinParts(patterns, statsRebuild)),
    prepareFacts(db),
    prepareHandFacts(db),
    prepareFactRepairs(db),
    prepareClassificationFailures(db),
    playerStats,
    preparePlayers(db),
    prepareDictionaries(db),
    hero,
    contexts,
    others,
    habits,
    periods,
    createHeroSpots(db, joinParts(hero, periods)),
    createSessionSummaries(db, hero),
    createBaselines(db),
    createGlobalIntel(db),
    createLocalIntel(db),
    createInsightExamples(db, hero),
    createInsightVerdicts(db, hero),
    createSpotReads(db, hero),
    createTendencies(db),
    createExploits(db),
    createVillainProfiles(db, habits),
  );
}
