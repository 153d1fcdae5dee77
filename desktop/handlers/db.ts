/*
 * Answers the page's requests to read and change the stored hands, sessions, analyses, notes and
 * settings. Large reads go to the query process and small ones call the database here; most of
 * them answer an empty value when the database is missing or the read fails. Writes reject
 * instead, so that the page learns of a failure. Deletes and clearing go through
 * `writeWithImportWorker`, and afterwards the figures counted from the lost hands are dropped.
 * Services are looked up at each request, so the table can be made before they exist.
 */
import { setTimeout as wait } from 'node:timers/promises';
import type { Done, Handlers } from '../../bridge/requests';
import type { DatabaseService } from '../database/databaseService';
import type { NewAnalysis } from '../database/queries/analyses';
import type { NewHand } from '../database/queries/hands';
import type { NewSession } from '../database/queries/sessions';
import { runWithQueryWorker } from '../processes/runWithQueryWorker';
import { writeWithImportWorker } from '../processes/writeWithImportWorker';
import type { Services } from '../services';
import { failingQueriesOf, orAnswer, orFail, queriesOf } from './answers';

/**
 * One object shared by many answers, so it must not be changed. Handlers with more to tell spread
 * it into a new one.
 */
const DONE: Done = { success: true };

/** Makes a handler for a write that has nothing to answer. */
const done = <Args extends unknown[]>(work: (...args: Args) => unknown, failure: string) =>
  orFail(async (...args: Args) => {
    // Awaited so that a rejected promise reaches `orFail` as well as a direct throw. What the
    // write returns is dropped.
    await work(...args);
    return DONE;
  }, failure);

export function dbHandlers(services: Services) {
  // No time label is given, so these reads leave no durations in the log.
  const query = queriesOf(services, 'db');
  const failingQuery = failingQueriesOf(services, 'db');

  /** For small reads: asking the query process would take longer than they do. */
  const read = <Args extends unknown[], Value>(
    work: (db: DatabaseService, ...args: Args) => Value,
    empty: Value,
    failure: string,
  ) =>
    orAnswer(
      (...args: Args) => (services.db ? work(services.db, ...args) : empty),
      () => empty,
      failure,
    );

  // Called inside the handlers, when a request comes, so the throw becomes a logged rejection. In
  // the small reads below, the parameter `db` hides this function.
  function db() {
    if (!services.db) throw new Error('Database service not initialized');
    return services.db;
  }
  function entries() {
    if (!services.entries) throw new Error('Database not initialized');
    return services.entries;
  }
  /** After a delete: what was counted, and what is still studied of the hands that are gone. */
  const forgetAnalytics = () => {
    // While the gate or the analysis is missing there is nothing to forget, and the call is
    // skipped.
    services.gate?.invalidateVovCaches();
    services.analysis?.lookAfterStudies();
  };

  /** The answer comes when the hands are gone. What was counted from them follows. */
  async function remove(operation: 'deleteSessions' | 'deleteHands', ids: number[]) {
    // Taken first, so that a missing database throws before any delete starts. The functions are
    // taken off the service and used without it, so they must not rely on `this`.
    const { [operation]: removeHere, finishDeletes } = db();
    // Awaited, unlike the rest of the work: when it fails, the request fails, and neither the
    // caches nor the remaining steps are touched.
    await writeWithImportWorker(services, operation, removeHere, ids);
    forgetAnalytics();
    // When the program quits meanwhile, the pause leaves the rest to its next start.
    const finishHere = () => wait(1000).then(() => finishDeletes(services.vov?.forgetHands));
    // Not awaited, so the page has its answer while this still runs. The figures are dropped a
    // second time at the end, because a read in between may have filled the caches again from
    // counts that still held the deleted hands.
    void writeWithImportWorker(services, 'finishDeletes', finishHere).then(forgetAnalytics);
  }

  async function empty(operation: 'clearAllData' | 'resetDatabase') {
    const { [operation]: emptyHere } = db();
    // The async wrapper turns a direct throw of `emptyHere` into a rejected promise and makes its
    // result one to wait for. No `finishDeletes` follows here, unlike after `remove`.
    await writeWithImportWorker(services, operation, async () => emptyHere());
    forgetAnalytics();
  }

  // Reads differ in how they fail. Those made with `query` or `read` log the error and answer
  // their empty value. Library hands log it and reject. Buy-ins and tournament ends answer {}
  // without a database, but an error of the query itself goes to the page without a log entry from
  // here.
  return {
    'db:getSessions': query('getSessions', [], 'Error getting sessions:'),
    'db:getSittings': query('getSittings', [], 'Error getting sittings:'),
    'db:getSessionSittingLinks': query('getSessionSittingLinks', [], 'Error getting session-sitting links:'),
    'db:getTournamentBuyIns': async sessionIds =>
      services.db ? runWithQueryWorker(services, 'db', 'getTournamentBuyIns', sessionIds) : {},
    'db:getTournamentEnds': async sessionIds =>
      services.db ? runWithQueryWorker(services, 'db', 'getTournamentEnds', sessionIds) : {},
    'db:getHands': query('getHands', [], 'Error getting hands:'),
    'db:getListedHands': query('getListedHands', [], 'Error getting listed hands:'),
    'db:getLibraryHands': orFail(failingQuery('getLibraryHands', []), 'Error getting library hands:'),
    'db:getHandResults': query('getHandResults', [], 'Error getting hand results:'),
    'db:getPerformanceData': query('getPerformanceData', [], 'Error getting performance data:'),
    'db:getSessionPerformanceData': query('getSessionPerformanceData', [], 'Error getting session performance data:'),
    'db:getDashboardStats': query(
      'getDashboardStats',
      { totalHands: 0, totalSessions: 0, totalProfitBB: 0, bb100: 0 },
      'Error getting dashboard stats:',
    ),
    'db:getCashoutHeroes': query('getCashoutHeroes', [], 'Error getting cash-out heroes:'),

    'db:getSitting': read((db, id) => db.getSitting(id), null, 'Error getting sitting:'),
    'db:getSession': read((db, id) => db.getSession(id), null, 'Error getting session:'),
    'db:getHand': read((db, id) => db.getHand(id), null, 'Error getting hand:'),
    'db:getAnalysis': read((db, handId) => db.getAnalysis(handId), null, 'Error getting analysis:'),
    'db:getRoomConfigs': read(db => db.getRoomConfigs(), [], 'Error getting room configs:'),
    'db:getRoomConfig': read((db, room) => db.getRoomConfigByName(room), null, 'Error getting room config:'),

    'db:insertSession': orFail(session => db().insertSession(session as NewSession), 'Error inserting session:'),
    'db:updateSession': done((id, changes) => db().updateSession(id, changes), 'Error updating session:'),
    'db:setSessionCollection': done(
      (id, isCollection) =>
        writeWithImportWorker(services, 'setSessionCollection', db().setSessionCollection, id, isCollection),
      'Error setting session collection:',
    ),
    'db:deleteSession': done(id => remove('deleteSessions', [id]), 'Error deleting session:'),
    'db:deleteSessions': done(ids => remove('deleteSessions', ids), 'Error deleting sessions:'),

    'db:insertHand': orFail(hand => db().insertHand(hand as NewHand), 'Error inserting hand:'),
    'db:insertHandsBatch': orFail(hands => {
      db().insertHandsBatch(hands as NewHand[]);
      // The count is the length of the list that was passed in, not a number reported by the
      // database: three hands give { success: true, count: 3 }.
      return { ...DONE, count: hands.length };
    }, 'Error inserting hands batch:'),
    'db:updateHand': done((id, changes) => db().updateHand(id, changes), 'Error updating hand:'),
    'db:deleteHand': done(id => remove('deleteHands', [id]), 'Error deleting hand:'),
    'db:deleteHands': orFail(async ids => {
      await remove('deleteHands', ids);
      // Counts the ids asked for, not the rows removed: [4, 4, 9] answers 3. It is sent once the
      // hands are gone, while the follow-up work may still run.
      return { ...DONE, count: ids.length };
    }, 'Error deleting hands:'),

    'db:insertAnalysis': orFail(analysis => db().insertAnalysis(analysis as NewAnalysis), 'Error inserting analysis:'),
    'db:updateAnalysis': done((handId, changes) => db().updateAnalysis(handId, changes), 'Error updating analysis:'),
    'db:upsertRoomConfig': done(config => db().upsertRoomConfig(config), 'Error upserting room config:'),

    'db:getPreference': async key => {
      try {
        // Missing entries and a preference that was never set both come out as null. With `??` an
        // empty text is kept as it is, where `||` would lose it.
        return services.entries?.getSetting(key) ?? null;
      } catch (error) {
        // A failed read of one preference is logged as a warning with its key, and the page sees
        // the same null as for an unset one.
        console.warn(`[IPC db:getPreference] Error for key=${key}:`, (error as Error).message);
        return null;
      }
    },
    'db:getAllPreferences': orFail(() => entries().getAllSettings(), 'Error getting all preferences:'),
    'db:setPreference': done((key, value) => entries().setSettings({ [key]: value }), 'Error setting preference:'),
    'db:updateSettings': done(settings => entries().setSettings(settings), 'Error updating settings:'),
    'db:getHandNotes': orFail(
      handId => ({ ...DONE, notes: entries().getHandNotes(handId) }),
      'Error getting hand notes:',
    ),
    'db:updateHandNotes': done((handId, notes) => entries().setHandNotes(handId, notes), 'Error updating hand notes:'),

    'db:clearAllData': done(() => empty('clearAllData'), 'Error clearing data:'),
    'db:resetDatabase': done(() => empty('resetDatabase'), 'Error resetting database:'),
  } satisfies Partial<Handlers>;
}
