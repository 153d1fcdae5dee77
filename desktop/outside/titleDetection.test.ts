import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { startLocalService } from '../../localService/service';
import { changeNext, requestsTo } from '../../testing/localService';
import type { Services } from '../services';
import { createTitleDetection } from './titleDetection';

for (const method of ['log', 'warn'] as const) vi.spyOn(console, method).mockReturnValue();
const rawHand = JSON.stringify({ header: { gametype: 'tournament' } });

test('titles are asked for three at a time, stored and told; one that fails holds up no other', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const service = await startLocalService({ folder, isTest: true });
  await changeNext(service.url, 'POST /v1/sessions/detect-title', { times: 3, delayMs: 200 });
  const updateSession = vi.fn();
  const send = vi.fn();
  const services = {
    outside: Promise.resolve({ serviceUrl: service.url }),
    db: { updateSession },
    window: { send },
  } as unknown as Services;

  const { detectInBackground } = createTitleDetection(services);
  const hands = [rawHand, 'no hand', rawHand, rawHand, rawHand];
  // Each is asked for twice, as the import and the page do.
  for (const [index, hand] of [...hands.entries(), ...hands.entries()]) {
    detectInBackground({ sessionId: index + 1, rawHand: hand, fileName: 'a' });
  }
  const received = async () => (await requestsTo(service.url)).length;
  await vi.waitFor(async () => expect(await received()).toBe(3));
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(4));
  expect(await received()).toBe(5);
  expect(updateSession.mock.calls.map(([id]) => id).sort()).toEqual([1, 3, 4, 5]);
  expect(send).toHaveBeenCalledWith('watcher:session-title-detected', {
    sessionId: 5,
    title: 'Tournament',
    confidence: 1,
  });
  await service.stop();
  rmSync(folder, { recursive: true });
});
