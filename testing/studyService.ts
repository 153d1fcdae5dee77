import { type ChildProcess, fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { AnalyzeTextRequest, EventLog } from '../bridge/service';
import { makeLocalService } from '../tools/bundles';
import { type ShortHand, writeShortHand } from './shortHand';
import { tokensFor } from './signIn';

/** A local service in a process of its own that solves hands. A test can end it and start it again at the same address. */
export async function openStudyService() {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-study-'));
  // In this checkout, to find the packages. From source, each of its threads would take as long to start as a whole solve.
  const built = join(import.meta.dirname, `../build/study-service-${process.pid}`);
  await makeLocalService(built);
  let service: ChildProcess;
  let url = '';

  async function start() {
    service = fork(join(built, 'main.js'), { env: { ...process.env, OSTELVAN_SERVICE_TEST: '1' } });
    const secrets = { service: 'known', signInPage: 'seen' };
    service.send({ folder, port: url ? Number(new URL(url).port) : 0, secrets });
    [{ url }] = (await once(service, 'message')) as [{ url: string }];
  }
  async function stop() {
    service.kill('SIGKILL');
    await once(service, 'exit');
  }
  await start();
  const { accessToken: token } = await tokensFor(url, 'anna');

  async function ask<Answer>(method: string, path: string, body?: object) {
    const headers = { 'content-type': 'application/json', authorization: `Bearer ${token}` };
    return (await (await fetch(url + path, { method, headers, body: JSON.stringify(body) })).json()) as Answer;
  }

  /** Answers the service's id of the hand once everything about it is there. */
  async function study(hand: ShortHand, wishes: Partial<AnalyzeTextRequest> = {}): Promise<string> {
    const requestId = crypto.randomUUID();
    await ask('POST', '/v1/hands/analyze-text', { ...wishes, description: writeShortHand(hand), requestId });
    for (;;) {
      const { data } = await ask<{ data: EventLog }>('GET', `/v1/analysis-requests/${requestId}/events?from=0`);
      const last = data.events.at(-1);
      if (last?.event === 'analysis_error') throw new Error(`study: ${last.data.message}`);
      if (last?.data.phase === 'narrated') return String(last.data.handId);
      await wait(100);
    }
  }

  return {
    url,
    token,
    study,
    start,
    stop,
    async close() {
      await stop();
      for (const made of [folder, built]) rmSync(made, { recursive: true });
    },
  };
}
