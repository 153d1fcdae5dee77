/*
 * Puts the import side together behind a single object of calls. The classification queue is
 * created first, because the importer gets its enqueue function, and completeHand goes into the
 * importer the same way. The parts created here share one database, and emit from the main process
 * carries their events out.
 */
import type { VovService } from '../analytics/vovService';
import type { DatabaseService } from '../database/databaseService';
import { joinParts } from '../joinParts';
import { createClassificationQueue } from './classificationQueue';
import { createHandCompletion } from './completeHand';
import { scanFolder } from './handFiles';
import { detectSourceFolders } from './handHistorySources';
import { createImporter } from './importer';
import type { MainProcess } from './mainProcess';
import { createWatches } from './watches';

/** What the main process may call, by name. */
export type ImportCalls = ReturnType<typeof createImportCalls>;

export function createImportCalls(database: DatabaseService, vov: VovService, main: MainProcess) {
  const { emit } = main;
  const classification = createClassificationQueue(database, vov, main);
  const { enqueueVovClassification, getClassificationProgress } = classification;
  const completeHand = createHandCompletion(database, vov, main);
  const importer = createImporter(database, { ...main, enqueueVovClassification, completeHand });

  /** Nothing that was still on its way may come in afterwards. */
  const afterImports = (empty: () => void) => async () => {
    // The importer feeds the queue, so it has to end before the queue is dropped, and both before
    // the database is emptied; otherwise hands could still arrive in the empty one.
    await importer.endImports();
    classification.dropVovQueue();
    empty();
  };

  return joinParts(createWatches(database, importer, emit), {
    scanFolder,
    detectSourceFolders,
    importFile: importer.importFile,
    // Passes on the paths and the room only, not the signal that importFiles can take as a third
    // argument.
    importFiles: (paths: string[], room: string) => importer.importFiles(paths, room),
    getClassificationProgress,
    classifyAllUnprocessed: () =>
      vov.classifyAllUnprocessed((processed, total) => emit('vov-classification-progress', { processed, total })),
    rebuildMaterializedStats: vov.rebuildMaterializedStats,
    deleteSessions: database.deleteSessions,
    deleteHands: database.deleteHands,
    finishDeletes: () => database.finishDeletes(vov.forgetHands),
    clearAllData: afterImports(database.clearAllData),
    resetDatabase: afterImports(database.resetDatabase),
    setSessionCollection: database.setSessionCollection,
  });
}
