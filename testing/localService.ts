import type { AnswerOf, ServiceLine } from '../bridge/service';

type Line = ServiceLine | 'POST /oauth/token';
type Change<Of extends Line> = {
  /** How many requests it is for. One when left out. */
  times?: number;
  delayMs?: number;
  answer?: Of extends ServiceLine ? AnswerOf<Of> : object;
  refusal?: { status: number; body?: object };
};

/** Changes how a local service, started for a test, treats the next requests of a kind. */
export async function changeNext<Of extends Line>(serviceUrl: string, line: Of, change: Change<Of>) {
  const [method, path] = line.split(' ');
  const { answer, refusal, ...rest } = change;
  const instead = refusal ?? (answer && { status: 200, body: answer });
  await fetch(`${serviceUrl}/test/requests`, {
    method: 'POST',
    body: JSON.stringify({ method, path, ...rest, ...instead }),
  });
}

/** The requests that a local service has had since its start, or since the test emptied it. */
export async function requestsTo(serviceUrl: string) {
  const received = await fetch(`${serviceUrl}/test/received`);
  const { requests } = (await received.json()) as { requests: ReceivedRequest[] };
  return requests;
}
type ReceivedRequest = { method: string; path: string; body: Record<string, unknown> };

/** Where a service tells its events. It takes any key. */
export const realtimeUrlOf = (serviceUrl: string) => `${serviceUrl.replace('http', 'ws')}/app/0123456789`;
