import { gzipSync } from 'node:zlib';
import { afterEach, expect, test, vi } from 'vitest';
import { startStorage } from './storage';

afterEach(() => void vi.useRealTimers());

test('a lent file is for whoever knows its address, without a token, for an hour', async () => {
  const storage = await startStorage();
  const { url, expiresAt } = storage.lend(() => gzipSync('{"viewer":{}}'));
  const statusOf = async (address: string, init?: RequestInit) => (await fetch(address, init)).status;
  expect(await (await fetch(url)).json()).toEqual({ viewer: {} });
  expect(await statusOf(url, { headers: { authorization: 'Bearer secret' } })).toBe(400);
  expect(await statusOf(url, { method: 'PUT', body: '{}' })).toBe(405);
  expect(await statusOf(`${url}x`)).toBe(403);

  vi.useFakeTimers({ toFake: ['Date'], now: new Date(expiresAt) });
  expect(await statusOf(url)).toBe(403);
  await storage.stop();
});
