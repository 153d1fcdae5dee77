import { isOnThisComputer } from '../../bridge/outside';
import { outside } from './outside';

type Query = Record<string, string | number | boolean | null | undefined>;

export type RequestOptions<Params = Query> = {
  /** Query parameters. Absent ones are left out. */
  params?: Params;
  /** Milliseconds. */
  timeout?: number;
  signal?: AbortSignal;
};
export type ServiceResponse = { status: number; data: unknown; headers: Headers };

/**
 * A request that failed. Without an answer there is no `response`, and one that was given up keeps the name that says so:
 * "TimeoutError" or "AbortError".
 */
export class RequestError extends Error {
  readonly status?: number;
  readonly response?: ServiceResponse;

  constructor(message: string, response?: ServiceResponse, name = 'RequestError') {
    super(message);
    this.name = name;
    this.status = response?.status;
    this.response = response;
  }
}

/** No answer came, and the service is the one on this computer: it comes back by itself. */
export function isServiceStarting(error: unknown): boolean {
  const isLost = error instanceof RequestError && error.name === 'RequestError' && !error.response;
  return (isLost || error instanceof TypeError) && isOnThisComputer(outside.serviceUrl); // `fetch` itself fails with the second
}

/** Sends one request to the service, and nowhere else: the token must not reach another address. */
export async function sendRequest(
  method: string,
  path: string,
  body: unknown,
  token: string | null,
  { params = {}, timeout, signal }: RequestOptions = {},
): Promise<ServiceResponse> {
  const url = serviceAddress(path);
  for (const [name, value] of Object.entries(params)) {
    if (value !== null && value !== undefined) url.searchParams.set(name, String(value));
  }
  const signals = [signal, timeout ? AbortSignal.timeout(timeout) : null].filter(one => one != null);

  let response: ServiceResponse;
  try {
    const answer = await fetch(url, {
      method,
      headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
      body: body === undefined ? undefined : JSON.stringify(body),
      signal: AbortSignal.any(signals),
      credentials: 'omit',
      redirect: 'error',
    });
    response = { status: answer.status, data: readBody(await answer.text()), headers: answer.headers };
    if (answer.ok) return response;
  } catch (error) {
    const { name, message } = error instanceof Error ? error : new Error(String(error));
    const wasGivenUp = name === 'TimeoutError' || name === 'AbortError';
    throw new RequestError(message, undefined, wasGivenUp ? name : undefined);
  }
  throw new RequestError(`The service answered ${response.status}`, response);
}

/** The address of a path of the service. Any path that would lead out of it is a bug. */
function serviceAddress(path: string): URL {
  if (!outside.serviceUrl) throw new RequestError('No service is configured');
  const base = new URL(outside.serviceUrl);
  const root = base.pathname.replace(/\/$/, '');
  const url = new URL(`${base.origin}${root}${path}`);
  if (!path.startsWith('/') || url.origin !== base.origin || !url.pathname.startsWith(`${root}/`)) {
    throw new Error(`sendRequest: "${path}" is no path of the service`);
  }
  return url;
}

function readBody(text: string): unknown {
  if (!text) return undefined;
  try {
    return JSON.parse(text);
  } catch {
    return text; // a server in between answers in words
  }
}
