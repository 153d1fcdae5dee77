/*
 * Runs the local service as a real process that ends twice, and checks that one address outlives
 * three starts. The starts are counted by dots in a file beside the script.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import { createLocalService } from './localService';

/** A service that answers how often it was started. It ends while it starts, as often as the file beside it says. */
const SCRIPT = `
  import { appendFileSync, readFileSync } from 'node:fs';
  import { createServer } from 'node:http';
  const starts = import.meta.filename + '.starts';
  process.once('disconnect', () => process.exit());
  process.once('message', () => {
    appendFileSync(starts, '.');
    const count = readFileSync(starts, 'utf8').length;
    if (count === 1) process.exit(13);
    const server = createServer((request, response) => {
      if (request.url.endsWith('/end')) process.exit(13);
      response.end(String(count));
    });
    server.listen(0, '127.0.0.1', () => process.send({ url: 'http://127.0.0.1:' + server.address().port }));
  });
`;

test('the service comes back at its address, also when it ends while it starts, and who asks meanwhile waits', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const script = join(folder, 'service.mjs');
  writeFileSync(script, SCRIPT);
  const service = createLocalService(script, folder);
  const { serviceUrl } = await service.start();
  const ask = async (path = '') => (await fetch(serviceUrl + path)).text();
  // The first start writes its dot and exits. The second follows 500 ms later, and the door holds
  // this request until then.
  expect(await ask()).toBe('2');
  await expect(ask('/end')).rejects.toThrow('fetch failed');
  await wait(50); // or one of them takes a connection that is just ending
  // The second start was short too, so the pause is now 1000 ms. Both requests wait for the third
  // start.
  expect(await Promise.all([ask(), ask()])).toEqual(['3', '3']);
  await service.stop();
  await expect(ask()).rejects.toThrow('fetch failed');
  // Three dots mean three starts, so stopping has brought no fourth.
  expect(readFileSync(`${script}.starts`, 'utf8')).toBe('...');
  rmSync(folder, { recursive: true });
});
