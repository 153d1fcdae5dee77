import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { startApplication } from '../application';

const SET_ASIDE = 'Set it aside and begin a new one';

test('damaged files are asked about before anything else, and nothing of them is lost', async () => {
  const userData = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const service = join(userData, 'service');
  mkdirSync(service);
  const damaged = 'no database '.repeat(1000);
  writeFileSync(join(userData, 'ostelvan.db'), damaged);
  writeFileSync(join(service, 'service.db'), damaged);

  const app = await startApplication({ userData, env: { DISPLAY: '' }, answers: [SET_ASIDE, SET_ASIDE] });
  await app.page.waitForSelector('::-p-text(Where do you play?)');
  expect(await app.page.evaluate(() => window.ostelvanOutside?.serviceUrl)).toContain('http://127.0.0.1');
  expect(app.pageErrors).toEqual([]);
  await app.stop();
  for (const folder of [userData, service]) {
    const aside = readdirSync(folder).filter(name => name.includes('-damaged-'));
    expect(aside.map(name => readFileSync(join(folder, name), 'utf8'))).toEqual([damaged]);
  }

  const again = await startApplication({ userData, env: { DISPLAY: '' } });
  await again.stop();
  rmSync(userData, { recursive: true });
});
