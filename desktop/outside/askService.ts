import type { AnswerOf, BodyOf, QueryOf, ServiceLine } from '../../bridge/service';

/** What the service says when it refuses. */
export type ServiceRefusal = { status: number; message: string; code: string | null };

type Request<Line extends ServiceLine> = {
  /** What stands in the open places of the path, by name. */
  path?: Record<string, string>;
  /** Of the signed-in user. */
  token?: string | null;
  timeoutMs: number;
} & ([QueryOf<Line>] extends [undefined] ? { query?: undefined } : { query: QueryOf<Line> }) &
  ([BodyOf<Line>] extends [undefined] ? { body?: undefined } : { body: Sent<BodyOf<Line>> });
/** A text goes as it is. A large one is better made piece by piece. */
type Sent<Body> = Body extends string ? string | Blob : Body;

/** Sends one request of `bridge/service` to the service. */
export async function askService<Line extends ServiceLine>(
  serviceUrl: string,
  line: Line,
  { path = {}, query, body, token, timeoutMs }: Request<Line>,
): Promise<{ ok: true; answer: AnswerOf<Line> } | ({ ok: false } & ServiceRefusal)> {
  const [method, pattern] = line.split(' ') as [string, string];
  const filled = pattern.replace(/:(\w+)/g, (_open, name) => encodeURIComponent(path[name]!));
  const search = query ? `?${new URLSearchParams(query as Record<string, string>)}` : '';
  const isText = typeof body === 'string' || body instanceof Blob;
  const response = await fetch(serviceUrl + filled + search, {
    method,
    headers: {
      'Content-Type': isText ? 'text/plain' : 'application/json',
      ...(token && { Authorization: `Bearer ${token}` }),
    },
    body: isText ? body : JSON.stringify(body),
    redirect: 'error', // the token must not reach another address
    signal: AbortSignal.timeout(timeoutMs),
  });
  if (!response.ok) return { ok: false, ...(await readRefusal(response)) };
  const text = await response.text();
  return { ok: true, answer: text ? JSON.parse(text) : undefined };
}

async function readRefusal(response: Response): Promise<ServiceRefusal> {
  const body = await response.json().catch(() => null); // a page of some server in between
  return {
    status: response.status,
    message: body?.message ?? body?.error?.message ?? `Request failed: ${response.statusText}`,
    code: body?.code ?? body?.error?.code ?? null,
  };
}
