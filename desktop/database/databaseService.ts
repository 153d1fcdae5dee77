import { joinParts } from '../joinParts';
import { createCollections } from './collections';
import { createConnection } from './connection';
import { createDashboardTotals } from './dashboardTotals';
import { createDeletes } from './deletes';
import { prepareAnalyses } from './queries/analyses';
import { prepareDueResults } from './queries/dueResults';
import { prepareHandLibrary } from './queries/handLibrary';
import { prepareHands } from './queries/hands';
import { prepareIgnoredFiles } from './queries/ignoredFiles';
import { preparePerformance } from './queries/performance';
import { preparePlayedSessions } from './queries/playedSessions';
import { preparePreferences } from './queries/preferences';
import { prepareRemoteIds } from './queries/remoteIds';
import { prepareRoomConfigs } from './queries/roomConfigs';
import { prepareSchema } from './queries/schema';
import { prepareSessions } from './queries/sessions';
import { createRepairs } from './repairs';
import { createSessionStats } from './sessionStats';
import { createSittings } from './sittings';
import { createTournaments } from './tournaments';
import { createUploadTexts } from './uploadTexts';
import { createWholeDatabase } from './wholeDatabase';

/** The local database of one process: its connection, and every read and write of it under one roof. */
export type DatabaseService = ReturnType<typeof createDatabaseService>;

let service: DatabaseService | null = null;

/** The process's one service. The first call makes it and names the file; nothing is opened yet. */
export function getDatabaseService(path: string): DatabaseService {
  service ??= createDatabaseService(path);
  return service;
}

/** Each subject has its file: its statements in `queries/`, and what else it needs beside this one. */
export function createDatabaseService(path: string) {
  const db = createConnection(path);
  const schema = prepareSchema(db);
  const sessionStats = createSessionStats(db);
  const sittings = createSittings(db, schema);
  const collections = createCollections(db, sittings);
  const tournaments = createTournaments(db);
  const hands = prepareHands(db);
  const ignoredFiles = prepareIgnoredFiles(db);
  const repairs = createRepairs(db, joinParts(sessionStats, sittings, collections, tournaments));

  return joinParts(
    createWholeDatabase(db, schema, repairs, ignoredFiles),
    ignoredFiles,
    preparePreferences(db),
    prepareSessions(db),
    preparePlayedSessions(db, schema),
    hands,
    createUploadTexts(hands),
    prepareHandLibrary(db),
    prepareAnalyses(db),
    prepareRemoteIds(db),
    prepareDueResults(db),
    prepareRoomConfigs(db),
    preparePerformance(db),
    createDashboardTotals(db),
    sessionStats,
    sittings,
    collections,
    tournaments,
    createDeletes(db, path, joinParts(schema, sessionStats, sittings, ignoredFiles)),
  );
}
