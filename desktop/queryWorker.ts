import { setImmediate } from 'node:timers/promises';
import { createVovService, type VovService } from './analytics/vovService';
import { type DatabaseService, getDatabaseService } from './database/databaseService';
import { createKeptAnswers } from './database/keptAnswers';
import { openPort } from './platform/backgroundProcess';
import { replyToCall, replyToInit } from './processes/replies';
import type { QueryWorkerMessage, WorkerReply } from './workerMessages';

/** The query process: it answers the reads that would hold up the window. */
let services: { db: DatabaseService; vov: VovService } | undefined;
let keep: ReturnType<typeof createKeptAnswers<Buffer>>;

/** The totals and lists of the first screens. In a large library they take a second. */
const FIRST_READS = [
  'getDashboardStats',
  'getSessionPerformanceData',
  'getSessions',
  'getSittings',
  'getSessionSittingLinks',
];

const port = openPort<QueryWorkerMessage, WorkerReply>(message => {
  if (message.type === 'init') replyToInit(port, 'Query', () => initialize(message.dbPath));
  if (message.type === 'prepare') void prepareFirstReads();
  if (message.type === 'invalidate') services?.vov.clearPatternsCache();
  if (message.type === 'call') void replyToCall(port, message.id, () => dispatchQueryCall(message));
});

function initialize(dbPath: string) {
  const db = getDatabaseService(dbPath);
  db.initialize();
  services = { db, vov: createVovService(db.connection) };
  keep = createKeptAnswers(db.connection);
}

async function prepareFirstReads() {
  for (const method of FIRST_READS) {
    await dispatchQueryCall({ target: 'db', method, args: [] }).catch(() => {}); // whoever asks for it hears of it
    await setImmediate();
  }
  // In a large library they take seconds: better now than when a screen asks.
  await services?.vov.getHeroDecisions().catch(() => {}); // whoever asks for them hears of a failure
  await services?.vov.getOthers().catch(() => {});
}

/** Answers finished JSON text. The main process passes it on to the page unread. */
async function dispatchQueryCall({ target, method, args }: QueryCall) {
  const service = services?.[target] as Record<string, (...args: unknown[]) => unknown> | undefined;
  if (!service) throw new Error('Query worker not initialized');
  if (!Object.hasOwn(service, method)) throw new Error(`Unknown ${target} method: ${method}`);
  if (FIRST_READS.includes(method) && args.length === 0) return keep(method, () => toJson(service[method]!()));
  return toJson(await service[method]!(...args));
}

type QueryCall = Pick<Extract<QueryWorkerMessage, { type: 'call' }>, 'target' | 'method' | 'args'>;

const toJson = (value: unknown) => Buffer.from(JSON.stringify(value ?? null));
