/*
 * Builds the local service, runs it as a child process and has it solve one hand. The child
 * reports its address in a message; over HTTP the hand is then sent as text, and its event log is
 * polled until the hand is narrated or the analysis fails. The child and both folders are removed
 * either way.
 */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { AnswerOf } from '../bridge/service';
import { makeLocalService } from '../tools/bundles';
import { type ShortHand, writeShortHand } from './shortHand';
import { tokensFor } from './signIn';

/** A hand as the local service gives it back, with all that the solver says about each decision. Takes some seconds. */
export async function solvedHand(hand: ShortHand) {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  // Named by process, so calls within one process must not overlap: they would share this folder,
  // and the first to end would delete it.
  const built = join(import.meta.dirname, '../build', `solving-service-${process.pid}`);
  await makeLocalService(built);
  const service = fork(join(built, 'main.js'));
  try {
    service.send({ folder, port: 0 });
    const [{ url }] = (await once(service, 'message')) as [{ url: string }];
    // Without this `await` the `finally` block would kill the service while the hand is still
    // being solved.
    return await solveOn(url, hand);
  } finally {
    service.kill('SIGKILL');
    // The folders go only after the child has exited, as until then it could still use them.
    await once(service, 'exit');
    for (const made of [folder, built]) rmSync(made, { recursive: true, force: true });
  }
}

async function solveOn(url: string, hand: ShortHand) {
  const { accessToken } = await tokensFor(url, 'anna');
  const headers = { 'content-type': 'application/json', authorization: `Bearer ${accessToken}` };
  const ask = async <Answer>(path: string, body?: object) => {
    // Without a body `JSON.stringify` gives undefined, which `fetch` needs for a GET.
    const answer = await fetch(url + path, { method: body ? 'POST' : 'GET', headers, body: JSON.stringify(body) });
    return (await answer.json()) as Answer;
  };
  const description = writeShortHand(hand);
  await ask('/v1/hands/analyze-text', { description, requestId: 'hand', embedFullSolver: true });
  while (true) {
    const path = '/v1/analysis-requests/hand/events?from=0';
    const { events } = (await ask<AnswerOf<'GET /v1/analysis-requests/:requestId/events'>>(path)).data;
    // Each round reads the whole log anew, but only its newest event counts. An empty log leaves
    // both undefined, and the loop waits.
    const { event, data } = events.at(-1) ?? {};
    if (event === 'analysis_error') throw new Error(`The service can't solve this hand: ${data?.message}`);
    if (event === 'study_hand' && data?.phase === 'narrated') {
      return (await ask<AnswerOf<'GET /v1/hands/:id'>>(`/v1/hands/${data.handId}`)).data;
    }
    await wait(50);
  }
}
