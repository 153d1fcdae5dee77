/*
 * Writes a generated library into a watched folder, kills the application's import process twenty
 * times at random moments and waits until the totals agree with what was written. The user data
 * folder outlives each restart, so every run goes on from what the last one left there.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { expect, test, vi } from 'vitest';
import { build } from '../tools/build';
import { startApplication } from './application';
import { killProcess, readTotals } from './backgroundWork';
import { generateLibrary } from './hands/library';

test('an import process that is killed twenty times, in ten runs of the application, loses no hand', async () => {
  await build();
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const userData = join(folder, 'data');
  mkdirSync(join(folder, 'hands'));
  let hands = 0;
  for (const file of generateLibrary({ seed: 3, hands: 40_000, rooms: ['pokerstars', 'ggpoker'] })) {
    writeFileSync(join(folder, 'hands', file.name), file.text);
    hands += file.hands.length;
  }

  let app = await startApplication({ userData });
  await app.page.evaluate(path => window.ostelvan.watcher.start('pokerstars', path), join(folder, 'hands'));
  for (let kill = 1; kill <= 20; kill++) {
    // A watch begins to import after a second and a half.
    await wait(1500 + Math.random() * 1500);
    await killProcess(app, 'Ostelvan Import');
    // After an odd kill the same application has to recover by itself. After an even one it is
    // restarted too, so kills 1 and 2 hit one run, 3 and 4 the next.
    if (kill % 2 === 1) continue;
    await app.stop();
    app = await startApplication({ userData });
  }
  await vi.waitFor(
    async () => {
      const totals = await readTotals(app);
      expect(totals).toMatchObject({ hands, totalHands: hands, inSittings: totals.cashHands });
    },
    { timeout: 120_000, interval: 1000 },
  );
  await app.stop();
  rmSync(folder, { recursive: true });
});
