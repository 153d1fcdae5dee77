import { openPort } from './platform/backgroundProcess';
import { replyToCall, replyToInit } from './processes/replies';
import { type DatabaseService, getDatabaseService } from './services/database';
import { createVovService, type VovService } from './services/vovService';
import type { QueryWorkerMessage, WorkerReply } from './workerMessages';

/** The query process: it answers the reads that would hold up the window. */
let services: { db: DatabaseService; vov: VovService } | undefined;

const port = openPort<QueryWorkerMessage, WorkerReply>(message => {
  if (message.type === 'init') replyToInit(port, 'Query', () => initialize(message.dbPath));
  if (message.type === 'invalidate') services?.vov.clearPatternsCache();
  if (message.type === 'call') void replyToCall(port, message.id, () => dispatchQueryCall(message));
});

function initialize(dbPath: string) {
  const db = getDatabaseService(dbPath);
  db.initialize();
  services = { db, vov: createVovService(db.connection) };
}

/** Answers finished JSON text. The main process passes it on to the page unread. */
async function dispatchQueryCall({ target, method, args }: Extract<QueryWorkerMessage, { type: 'call' }>) {
  const service = services?.[target] as Record<string, (...args: unknown[]) => unknown> | undefined;
  if (!service) throw new Error('Query worker not initialized');
  if (!Object.hasOwn(service, method)) throw new Error(`Unknown ${target} method: ${method}`);
  const value = await service[method]!(...args);
  return Buffer.from(JSON.stringify(value ?? null));
}
