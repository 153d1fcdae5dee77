/*
 * Answers the messages that reach the import process through its port. An "init" message opens the
 * database and builds the table of calls, and each "call" message is then looked up there by its
 * method name. Replies and events go back through the same port. A call that comes before a
 * successful "init" is answered with an error.
 */
import { initVovService } from './analytics/vovService';
import { getDatabaseService } from './database/databaseService';
import { createImportCalls, type ImportCalls } from './import/importCalls';
import { runStartJobs } from './import/startJobs';
import { openPort } from './platform/backgroundProcess';
import { replyToCall, replyToInit } from './processes/replies';
import type { EmitImportEvent, ImportEvent, ImportWorkerMessage, ImportWorkerReply } from './workerMessages';

/** The import process: it watches folders, imports files, classifies hands and repairs what earlier versions stored. */
let isInteractive = false;
let calls: ImportCalls | undefined;

const port = openPort<ImportWorkerMessage, ImportWorkerReply>(message => {
  if (message.type === 'init') replyToInit(port, 'Import', () => initialize(message.dbPath));
  if (message.type === 'interactive') isInteractive = message.value;
  if (message.type === 'call') void replyToCall(port, message.id, () => dispatchImportCall(message));
});
const emit: EmitImportEvent = (name, data) => port.send({ type: 'event', name, data } as ImportEvent);

function initialize(dbPath: string) {
  const database = getDatabaseService(dbPath);
  database.initialize();
  const vov = initVovService(database.connection);
  // Passed as a function, so that later "interactive" messages are seen. A plain value would stay
  // as it was at this moment.
  const main = { emit, isInteractive: () => isInteractive };
  calls = createImportCalls(database, vov, main);
  // Deferred, so that the start jobs don't run inside the handling of the "init" message.
  setImmediate(runStartJobs, database, vov, main);
}

function dispatchImportCall({ method, args }: Extract<ImportWorkerMessage, { type: 'call' }>): unknown {
  if (!calls) throw new Error('Import worker not initialized');
  // Only the table's own names count. A plain lookup would also find inherited ones such as
  // "toString".
  if (!Object.hasOwn(calls, method)) throw new Error(`The import process has no operation "${method}"`);
  return (calls[method as keyof ImportCalls] as (...args: unknown[]) => unknown)(...args);
}
