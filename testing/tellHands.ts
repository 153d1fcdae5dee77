/*
 * Talks to the service over its HTTP interface as a client would, for tests that need a hand read
 * and analysed or a question answered. Both functions post a request, then poll until the service
 * has finished, and throw with the text concerned when it refuses or fails.
 */
import { vi } from 'vitest';
import type {
  CoachChatRequest,
  CoachChatResponse,
  CoachTurn,
  EventLog,
  ServiceHand,
  TextCheck,
} from '../bridge/service';
import type { Ask } from './serviceProcess';

/**
 * Five minutes, after which a request counts as hanging.
 */
const HANGS_AFTER_MS = 300_000;

/** Tells the service a hand as a player does who agrees with how it is read, and waits until all is there that he reads. */
export async function tellHand(ask: Ask, description: string): Promise<ServiceHand> {
  // The caller chooses the id, and finds the events of its request under it.
  const requestId = crypto.randomUUID();
  const { body: check } = await ask<TextCheck>('POST', '/v1/hands/analyze-text', { description, parseOnly: true });
  // The first call merely parses. If the service wants its reading confirmed, that reading goes
  // back unchanged with the second call, otherwise the field stays undefined.
  const fullHand = check.status === 'confirmation_pending' ? check.data.parsedHand : undefined;
  const request = { description, requestId, stream: true, modelMode: 'fast', fullHand };
  const { status, body } = await ask('POST', '/v1/hands/analyze-text', request);
  if (status !== 200) throw new Error(`"${description}" is refused: ${JSON.stringify(body)}`);
  // `waitUntil` asks again while the result is falsy, and then returns the events themselves. Each
  // poll reads the log from its start, so the last result is complete.
  const events = await vi.waitUntil(
    async () => {
      const { body } = await ask<{ data: EventLog }>('GET', `/v1/analysis-requests/${requestId}/events?from=0`);
      return body.data.events.some(isLast) && body.data.events;
    },
    { timeout: HANGS_AFTER_MS, interval: 200 },
  );
  // Not every event needs to carry the id, so the first one found counts. A log that ended without
  // any, as it may for a text that is no hand, becomes an error with its last event.
  const id = events.map(({ data }) => data.handId).find(Boolean);
  if (!id) throw new Error(`"${description}" isn't read: ${JSON.stringify(events.at(-1))}`);
  return (await ask<{ data: ServiceHand }>('GET', `/v1/hands/${id}`)).body.data;
}

const LAST_EVENTS = ['not_a_hand', 'clarification_needed', 'analysis_error', 'decision_advice'];
/**
 * A log ends in one of three ways: by a closing event, by a narration that is done or has failed,
 * or by an analysis that can't be studied further.
 */
const isLast = ({ event, data }: EventLog['events'][number]) =>
  LAST_EVENTS.includes(event) ||
  /^narrat(ed|ion_failed)$/.test(String(data.phase)) ||
  Boolean((data.analysis as ServiceHand['analysis'])?.studyUnsupported);

/** The whole reply of the coach. */
export async function askCoach(ask: Ask, request: CoachChatRequest): Promise<string> {
  const { body } = await ask<CoachChatResponse>('POST', '/v1/coach/chat', request);
  const { chatId, turnId } = body.data!;
  return vi.waitUntil(
    async () => {
      const { body } = await ask<{ data: CoachTurn }>('GET', `/v1/coach/chat/${chatId}/turns/${turnId}`);
      // An error thrown here ends `waitUntil` at once, without waiting for the time limit.
      if (body.data.status === 'failed') throw new Error(`"${request.message}" got no answer`);
      // Empty content is falsy too, so a turn counts as answered once it is done and has text.
      return body.data.status === 'done' && body.data.content!;
    },
    { timeout: HANGS_AFTER_MS },
  );
}
