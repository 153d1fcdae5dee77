import { setTimeout as wait } from 'node:timers/promises';
import type { AnalyzeTextRequest, EventLog } from '../bridge/service';
import { startServiceProcess } from './serviceProcess';
import { type ShortHand, writeShortHand } from './shortHand';
import { tokensFor } from './signIn';

/** The real service for a page that shows solved hands. With `token` the page asks in the name of their player. */
export async function openStudyService() {
  const service = await startServiceProcess();
  const { accessToken: token } = await tokensFor(service.url, 'anna');
  const ask = await service.as('anna');

  /** Answers the service's id of the hand once everything about it is there. */
  async function study(hand: ShortHand, wishes: Partial<AnalyzeTextRequest> = {}): Promise<string> {
    const requestId = crypto.randomUUID();
    await ask('POST', '/v1/hands/analyze-text', { ...wishes, description: writeShortHand(hand), requestId });
    for (;;) {
      const { body } = await ask<{ data: EventLog }>('GET', `/v1/analysis-requests/${requestId}/events?from=0`);
      const last = body.data.events.at(-1);
      if (last?.event === 'analysis_error') throw new Error(`study: ${last.data.message}`);
      if (last?.data.phase === 'narrated') return String(last.data.handId);
      await wait(100);
    }
  }

  return { ...service, token, study };
}
