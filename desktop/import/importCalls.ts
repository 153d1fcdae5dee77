import type { VovService } from '../analytics/vovService';
import type { DatabaseService } from '../database/databaseService';
import { joinParts } from '../joinParts';
import { createClassificationQueue } from './classificationQueue';
import { scanFolder } from './handFiles';
import { detectSourceFolders } from './handHistorySources';
import { createImporter } from './importer';
import type { MainProcess } from './mainProcess';
import { createWatches } from './watches';

/** What the main process may call, by name. */
export type ImportCalls = ReturnType<typeof createImportCalls>;

export function createImportCalls(database: DatabaseService, vov: VovService, main: MainProcess) {
  const { emit } = main;
  const { enqueueVovClassification, getClassificationProgress } = createClassificationQueue(database, vov, main);
  const importer = createImporter(database, { ...main, enqueueVovClassification });
  return joinParts(createWatches(database, importer, emit), {
    scanFolder,
    detectSourceFolders,
    importFile: importer.importFile,
    importFiles: importer.importFiles,
    getClassificationProgress,
    classifyAllUnprocessed: () =>
      vov.classifyAllUnprocessed((processed, total) => emit('vov-classification-progress', { processed, total })),
    rebuildMaterializedStats: vov.rebuildMaterializedStats,
    deleteSessions: database.deleteSessions,
    deleteHands: database.deleteHands,
    finishDeletes: () => database.finishDeletes(vov.forgetHands),
    setSessionCollection: database.setSessionCollection,
  });
}
