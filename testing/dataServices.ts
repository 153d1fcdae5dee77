import { join } from 'node:path';
import { bootstrapMainDatabase } from '../desktop/database/bootstrap';
import { addDataServices } from '../desktop/main/dataServices';
import { createImportWorkerClient } from '../desktop/processes/importWorkerClient';
import { createQueryWorkerClient } from '../desktop/processes/queryWorkerClient';
import type { Services } from '../desktop/services';

/** Gives the services a database in `folder`, with the real import and query processes. Stop them in the end. */
export function startDataServices(services: Services, folder: string) {
  process.execArgv.push('--import', 'tsx'); // the processes inherit it
  const script = (name: string) => join(import.meta.dirname, '../desktop', `${name}.ts`);
  const dbPath = join(folder, 'ostelvan.db');
  addDataServices(services, {
    ...bootstrapMainDatabase(dbPath),
    imports: createImportWorkerClient(script('importWorker'), dbPath, () => {}),
    queries: createQueryWorkerClient(script('queryWorker'), dbPath),
  });
}
