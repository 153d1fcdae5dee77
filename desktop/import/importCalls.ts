import type { DatabaseService } from '../services/database';
import type { VovService } from '../services/vovService';
import type { EmitImportEvent } from '../workerMessages';
import { createClassificationQueue } from './classificationQueue';
import { scanFolder } from './handFiles';
import { createImporter } from './importer';
import type { IsInteractive } from './pacing';
import { createWatches } from './watches';

/** What the main process may call, by name. */
export type ImportCalls = ReturnType<typeof createImportCalls>;

type Needs = { emit: EmitImportEvent; isInteractive: IsInteractive };

export function createImportCalls(database: DatabaseService, vov: VovService, needs: Needs) {
  const { emit } = needs;
  const { enqueueVovClassification, getClassificationProgress } = createClassificationQueue(database, vov, needs);
  const importer = createImporter(database, { ...needs, enqueueVovClassification });
  return {
    ...createWatches(database, importer, emit),
    scanFolder,
    importFile: importer.importFile,
    importFiles: importer.importFiles,
    getClassificationProgress,
    classifyAllUnprocessed: () =>
      vov.classifyAllUnprocessed((processed, total) => emit('vov-classification-progress', { processed, total })),
    /** What a delete in the main process leaves to be done. */
    finishDelete: database.finishDelete,
  };
}
