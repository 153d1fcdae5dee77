import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { Readable } from 'node:stream';
import { PAGE_ORIGIN, type ServiceSecrets } from '../../bridge/outside';
import type { AnswerOf, Refusal, ServiceLine, SolveRefusal } from '../../bridge/service';
import { askedPath } from './access';

/** A user, as the bearer token of his request names him. */
export type User = { id: string; name: string; createdAt: string };

/** A request, read as far as an endpoint needs it. */
export type Call = {
  method: string;
  path: string;
  query: URLSearchParams;
  /** The parts that the endpoint's path leaves open, by their names. */
  params: Record<string, string>;
  /** What came as JSON or as a form. Anybody can write here, so an endpoint looks before it believes. */
  body: Record<string, unknown>;
  /** A plain text that comes by PUT, however long. Whoever wants it reads it himself. */
  file: Readable | null;
  user: User | null;
};

export type UserCall = Call & { user: User };

/** Endpoints of the requests in `bridge/service`. What they answer must be what stands there, or a refusal. */
export type Endpoints = {
  [Line in ServiceLine]?: (call: Call) => Outcome<AnswerOf<Line>> | Promise<Outcome<AnswerOf<Line>>>;
};
type Outcome<Value> = Value | ZippedJson<Value> | Answer<Refusal | SolveRefusal>;

/** Endpoints that only this service has. They answer a record for a plain success, an `Answer` for everything else. */
export type OwnEndpoints = Record<string, (call: Call) => unknown>;

export class Answer<Body = unknown> {
  constructor(
    readonly status: number,
    readonly body?: Body,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** An answer that lies ready as JSON text, zipped. */
export class ZippedJson<Value = unknown> {
  declare readonly value?: Value;
  constructor(readonly bytes: Buffer) {}
}

/** `code` says more than the status where a program can act on it. */
export const refuse = (status: number, message: string, code = REFUSAL_CODES[status]) =>
  new Answer<Refusal>(status, { message, ...(code && { code }) });

const REFUSAL_CODES: Partial<Record<number, string>> = {
  400: 'INVALID_REQUEST',
  401: 'UNAUTHORIZED',
  403: 'FORBIDDEN',
  404: 'NOT_FOUND',
  422: 'NOT_UNDERSTOOD',
  500: 'SERVICE_FAILED',
};

/** An endpoint for signed-in users only. */
export const forUser =
  <Value>(endpoint: (call: UserCall) => Value) =>
  (call: Call) =>
    call.user ? endpoint({ ...call, user: call.user }) : refuse(401, 'Unauthorized');

type Options = {
  endpoints: OwnEndpoints;
  secrets: ServiceSecrets;
  findUser: (accessToken: string) => User | null;
  /** Comes before the endpoint and may answer in its place. */
  before: (call: Call) => Promise<Answer | undefined>;
};

// The page is a browser and lives at another address. What is not for everybody asks for a token, never for a cookie.
const FOR_OUR_PAGE = {
  'access-control-allow-origin': PAGE_ORIGIN,
  'access-control-allow-methods': 'GET, POST, PUT, PATCH, DELETE',
  'access-control-allow-headers': 'authorization, content-type',
  'access-control-max-age': '600',
};

export function createHttpServer({ endpoints, secrets, findUser, before }: Options) {
  const table = Object.entries(endpoints).map(([line, endpoint]) => ({ pattern: patternOf(line), endpoint }));

  async function answerTo(request: IncomingMessage, asked: string | null): Promise<unknown> {
    if (asked === null) return refuse(403, 'This service is for Ostelvan alone');
    if (request.method === 'OPTIONS') return new Answer(204);
    const { pathname: path, searchParams: query } = new URL(`http://service${asked}`);
    const type = request.headers['content-type'] ?? '';
    const isFile = request.method === 'PUT' && type.startsWith('text/plain');
    const body = isFile ? {} : readFields(await readText(request), type);
    if (!body) return refuse(400, 'The body is neither JSON nor a form');
    const [, accessToken] = /^Bearer (.+)$/.exec(request.headers.authorization ?? '') ?? [];
    const user = accessToken ? findUser(accessToken) : null;
    const call = { method: request.method!, path, query, params: {}, body, file: isFile ? request : null, user };
    const replacement = await before(call);
    if (replacement) return replacement;
    for (const { pattern, endpoint } of table) {
      const match = pattern.exec(`${call.method} ${path}`);
      if (match) return endpoint({ ...call, params: { ...match.groups } });
    }
    return refuse(404, `There is no ${call.method} ${path}`);
  }

  return createServer({ keepAliveTimeout: KEEP_ALIVE_MS }, async (request, response) => {
    const asked = askedPath(request, secrets);
    try {
      send(response, await answerTo(request, asked));
    } catch (error) {
      console.error(`[LocalService] ${request.method} ${asked} failed:`, error);
      send(response, refuse(500, 'The service failed'));
    }
  });
}

/**
 * Who asks again just when an idle connection is closed gets no answer. The usual five seconds are a pause that our callers often
 * make.
 */
export const KEEP_ALIVE_MS = 60_000;

/** "GET /v1/sessions/:id" becomes a pattern with the group "id". */
const patternOf = (line: string) => new RegExp(`^${line.replace(/:(\w+)/g, '(?<$1>[^/]+)')}$`);

function send(response: ServerResponse, result: unknown) {
  const { status, body, headers } = result instanceof Answer ? result : new Answer(200, result ?? {});
  const isText = typeof body === 'string';
  const isZipped = body instanceof ZippedJson;
  const content = isZipped ? body.bytes : isText || body === undefined ? body : JSON.stringify(body);
  response.writeHead(status, {
    ...FOR_OUR_PAGE,
    'cache-control': 'no-store',
    'content-type': isText ? 'text/html; charset=utf-8' : 'application/json',
    ...(isZipped && { 'content-encoding': 'gzip' }),
    ...headers,
  });
  response.end(content);
}

async function readText(request: IncomingMessage): Promise<string> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk);
  return Buffer.concat(chunks).toString('utf8');
}

/** Null when the text can't be read. */
function readFields(text: string, type: string): Record<string, unknown> | null {
  if (!text) return {};
  if (type.startsWith('application/x-www-form-urlencoded')) return Object.fromEntries(new URLSearchParams(text));
  try {
    const value: unknown = JSON.parse(text);
    return typeof value === 'object' && value ? { ...value } : null;
  } catch {
    return null;
  }
}
