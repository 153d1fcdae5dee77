import type { AnswerOf, BodyOf, QueryOf, ServiceLine } from '../../bridge/service';

type Request<Line extends ServiceLine> = {
  /** What stands in the open places of the path, by name. */
  path?: Record<string, string>;
  /** Of the signed-in user. */
  token?: string | null;
  timeoutMs: number;
} & ([QueryOf<Line>] extends [undefined] ? { query?: undefined } : { query: QueryOf<Line> }) &
  ([BodyOf<Line>] extends [undefined] ? { body?: undefined } : { body: BodyOf<Line> });

/** Sends one request of `bridge/service` to the service. */
export async function askService<Line extends ServiceLine>(
  serviceUrl: string,
  line: Line,
  { path = {}, query, body, token, timeoutMs }: Request<Line>,
): Promise<{ ok: true; answer: AnswerOf<Line> } | { ok: false; status: number }> {
  const [method, pattern] = line.split(' ') as [string, string];
  const filled = pattern.replace(/:(\w+)/g, (_open, name) => encodeURIComponent(path[name]!));
  const search = query ? `?${new URLSearchParams(query as Record<string, string>)}` : '';
  const response = await fetch(serviceUrl + filled + search, {
    method,
    headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
    body: body === undefined ? undefined : JSON.stringify(body),
    redirect: 'error', // the token must not reach another address
    signal: AbortSignal.timeout(timeoutMs),
  });
  if (!response.ok) return { ok: false, status: response.status };
  const text = await response.text();
  return { ok: true, answer: text ? JSON.parse(text) : undefined };
}
