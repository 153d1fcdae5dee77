import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import Database from 'better-sqlite3';
import type { VovService } from '../desktop/analytics/vovService';
import { createDatabaseService } from '../desktop/database/databaseService';
import { handRow } from '../desktop/database/handRow';
import { analysisHandlers } from '../desktop/handlers/analysis';
import { createAnalysisService } from '../desktop/outside/analysis';
import type { Services } from '../desktop/services';
import { processHands } from '../handHistory/processHands';
import { createChannels } from '../localService/ground/channels';
import { serveRealtime } from '../localService/ground/realtime';
import { updateTables } from '../localService/tables/updateTables';
import { realtimeUrlOf } from './localService';

/** By "GET /v1/hands/7": the answer, a promise of it, or what makes it from the body of the request. */
type Answers = Record<string, unknown>;
export class Refused {
  constructor(
    readonly status: number,
    readonly body: unknown,
  ) {}
}

/** A service that says only what the test tells it to, on a real port and with real channels. */
export async function startScriptedService() {
  const answers: Answers = {};
  const received: { line: string; body: unknown }[] = [];
  const server = createServer(async (request, response) => {
    const chunks: Buffer[] = [];
    for await (const chunk of request) chunks.push(chunk);
    const text = String(Buffer.concat(chunks));
    const isJson = request.headers['content-type'] === 'application/json';
    const line = `${request.method} ${request.url}`;
    const body = isJson && text ? JSON.parse(text) : text;
    received.push({ line, body });
    const answer = answers[line] ?? new Refused(404, { message: `Nobody expects ${line}` });
    const said = await (typeof answer === 'function' ? answer(body) : answer);
    const refusal = said instanceof Refused ? said : undefined;
    response.writeHead(refusal?.status ?? 200, { 'content-type': 'application/json' });
    response.end(JSON.stringify(refusal ? refusal.body : said));
  });
  const state = new Database(':memory:');
  updateTables(state);
  const channels = createChannels(state);
  const endRealtime = serveRealtime(server, channels, ({ url }) => url!);
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
  return {
    url,
    /** For the next requests. What was said before and isn't named stays. */
    says: (more: Answers) => void Object.assign(answers, more),
    tell: channels.publish,
    /** What reached it of one kind. */
    bodiesOf: (line: string) => received.filter(request => request.line === line).map(({ body }) => body),
    stop() {
      endRealtime();
      server.closeAllConnections();
      server.close();
    },
  };
}

type Options = { buildVillainProfiles?: VovService['buildVillainProfiles']; accessToken?: string };

/** The analysis as the page uses it, over a library in memory. `sent` is what the page hears. */
export function openAnalysis(serviceUrl: string, { buildVillainProfiles, accessToken }: Options = {}) {
  const sent: [channel: string, payload: Record<string, unknown>][] = [];
  const db = createDatabaseService(':memory:');
  db.initialize();
  const services = {
    db,
    vov: buildVillainProfiles && { buildVillainProfiles },
    outside: Promise.resolve({ serviceUrl, realtimeUrl: realtimeUrlOf(serviceUrl) }),
    auth: Promise.resolve({
      getAccessToken: async () => accessToken,
      isAuthenticated: async () => accessToken !== undefined,
    }),
    window: { send: (...event: (typeof sent)[0]) => sent.push(event) },
  } as unknown as Services;
  services.analysis = createAnalysisService(services);
  const newSession = db
    .getDb()
    .prepare(
      "INSERT INTO sessions (local_id, filename, room, stakes, game_type) VALUES (random(), ?, 'a', '1/2', 'cash')",
    );

  return {
    db,
    sent,
    handlers: analysisHandlers(services),
    /** As after a new start of the application. */
    start: services.analysis.takeDueResults,
    /** The same for a test in which the service has changed meanwhile. What has begun before is forgotten. */
    async restart() {
      services.analysis!.disconnect();
      services.analysis = createAnalysisService(services);
      await services.analysis.takeDueResults();
    },
    async signIn(token = accessToken) {
      accessToken = token;
      await services.analysis!.welcomeUser();
    },
    lookAfterStudies: services.analysis.lookAfterStudies,
    /** Answers the ids of the session and of its hands. */
    importHands(text: string, filename = 'night.txt') {
      const sessionId = Number(newSession.run(filename).lastInsertRowid);
      db.insertHandsBatch(processHands(text).map((hand, index) => handRow(hand, sessionId, index)));
      return { sessionId, handIds: db.getHandsLightweight(sessionId).map(({ id }) => id) };
    },
    close() {
      services.analysis!.disconnect();
      db.close();
    },
  };
}
