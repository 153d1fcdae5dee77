/*
 * Checks watchOpenFiles against real files in a temporary folder, while the interval and the clock
 * are faked so that the test decides when a look happens. The steps build on each other: what one
 * expects depends on the sizes and the order that the earlier ones left in the watch.
 */
import { appendFileSync, mkdtempSync, rmSync, statSync, utimesSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { afterAll, expect, test, vi } from 'vitest';
import { watchOpenFiles } from './openFiles';

// `setTimeout` stays real, because the looks do real disk work and `wait(100)` must give it time
// to finish.
vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'Date'] });
const folder = mkdtempSync(join(tmpdir(), 'ostelvan-open-'));
afterAll(() => rmSync(folder, { recursive: true }));

test('of the files that were written to last, each is reported once for each change of its size', async () => {
  const paths = Array.from({ length: 60 }, (_, index) => join(folder, `${index}.txt`));
  for (const [index, path] of paths.entries()) {
    writeFileSync(path, 'hand');
    // Index 0 becomes the newest at 60 s and index 59 the oldest at 1 s, so 50 to 59 fall outside
    // the 50 remembered files.
    utimesSync(path, 60 - index, 60 - index);
  }
  const report = vi.fn<(path: string) => void>();
  const openFiles = watchOpenFiles(folder, report);
  /** After a second look nothing else may have been reported either. */
  const expectReports = async (expected: string[]) => {
    report.mockClear();
    for (const _look of [1, 2]) {
      vi.advanceTimersByTime(5000);
      await wait(100);
    }
    await vi.waitFor(() => expect(report.mock.calls.flat()).toEqual(expected));
  };
  await openFiles.rememberOpenFiles();
  await expectReports([]);

  for (const path of paths) appendFileSync(path, 'next hand');
  await expectReports(paths.slice(0, 50).reverse());
  const [grown, replaced, gone, oldest] = [paths[0]!, paths[1]!, paths[2]!, paths[59]!];
  const isNews = () => openFiles.hear(grown, statSync(grown));
  expect(isNews()).toBe(false); // the same write
  vi.setSystemTime(Date.now() + 60_000);
  expect(isNews()).toBe(true); // the client closes it
  appendFileSync(grown, 'one more');
  expect(isNews()).toBe(true);
  writeFileSync(replaced, 'new');
  rmSync(gone);
  openFiles.hear(oldest, statSync(oldest));
  appendFileSync(oldest, 'one more');
  // `grown` is absent because `hear` has noted its size already. `replaced` counts although it
  // shrank, from 13 bytes to 3.
  await expectReports([replaced, oldest]);

  appendFileSync(oldest, 'the last');
  openFiles.stop();
  await expectReports([]);
});
