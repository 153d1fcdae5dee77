/*
 * Tests when the updater looks for a release, what it tells the page, and how it downloads and
 * installs. The source of releases is a fake whose answers each test sets, and time is a fake
 * clock that starts before the updater does. Only the installer is real: a small script that is
 * run as a process of its own.
 */
import { chmodSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { NewRelease } from '../outside/releases';
import type { Services } from '../services';
import { setupAutoUpdater } from './updater';

const MINUTE_MS = 60_000;
const RELEASE = { version: '9.0.0', releaseDate: '2027-01-01' } as NewRelease;

const send = vi.fn();
const quit = vi.fn();
const services = { window: { send, close: vi.fn() } } as unknown as Services;
const releases = {
  file: '',
  findNewer: vi.fn<() => Promise<NewRelease | null>>(),
  isDownloaded: vi.fn(async () => false),
  download: vi.fn(async () => {}),
  clear: vi.fn(async () => {}),
};
let updater: ReturnType<typeof setupAutoUpdater>;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  // This forgets the calls but keeps the answers that were set, so each test begins by setting its
  // own for findNewer.
  vi.clearAllMocks();
  updater = setupAutoUpdater(services, { releases, quit });
});
afterEach(() => {
  updater.stop();
  // stop has to clear both the regular check and a waiting retry, or a timer is left over here.
  expect(vi.getTimerCount()).toBe(0);
  vi.useRealTimers();
});

const told = () => send.mock.calls.map(([channel]) => channel.replace('updater:', ''));
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test('after each failure it waits longer, and an answer begins anew', async () => {
  releases.findNewer.mockRejectedValue(new Error('offline'));
  await pass(10_000);
  expect(told()).toEqual(['checking', 'error']);
  // The wait doubles with each failure. One millisecond before its end nothing may have happened
  // yet, and with the last one exactly one more check.
  for (const minutes of [5, 10, 20, 40, 80]) {
    const before = releases.findNewer.mock.calls.length;
    await pass(minutes * MINUTE_MS - 1);
    expect(releases.findNewer).toHaveBeenCalledTimes(before);
    await pass(1);
    expect(releases.findNewer).toHaveBeenCalledTimes(before + 1);
  }
  releases.findNewer.mockResolvedValueOnce(null);
  await updater.checkForUpdatesNow();
  // The retries took 5 + 10 + 20 + 40 + 80 = 155 minutes; with these 85 it makes 240, the four
  // hours. The retry after that failure comes after 5 minutes again, not after a longer wait.
  await pass(85 * MINUTE_MS); // the next one that comes every four hours fails again
  releases.findNewer.mockClear();
  await pass(5 * MINUTE_MS);
  expect(releases.findNewer).toHaveBeenCalledOnce();
});

test('a retry that slept with the computer comes soon after waking', async () => {
  releases.findNewer.mockRejectedValue(new Error('offline'));
  await pass(10_000);
  // Moves the clock without running any timers, as sleep does. The retry still has almost five
  // minutes to go on its timer, yet it must come within the 40 seconds that pass below.
  vi.setSystemTime(Date.now() + 3 * 60 * MINUTE_MS);
  await pass(10_000); // it is noticed
  await pass(30_000);
  expect(releases.findNewer).toHaveBeenCalledTimes(2);
});

test('a release is downloaded once, and ready at once when it lies here already', async () => {
  releases.findNewer.mockResolvedValue(RELEASE);
  let end = () => {};
  // Holds the download open until end is called, so that the second check falls into the middle of
  // it.
  releases.download.mockReturnValueOnce(new Promise(resolve => (end = () => resolve())));
  expect(await updater.checkForUpdatesNow()).toEqual(RELEASE);
  await updater.checkForUpdatesNow();
  expect(releases.download).toHaveBeenCalledOnce();
  end();
  await pass(0);
  // Now the file is there: the page hears that it is downloaded, without another "available" and
  // without a second download.
  releases.isDownloaded.mockResolvedValueOnce(true);
  await updater.checkForUpdatesNow();
  expect(releases.download).toHaveBeenCalledOnce();
  expect(told()).toEqual(['checking', 'available', 'checking', 'available', 'downloaded', 'checking', 'downloaded']);
});

test('it is installed when everything has stopped, and only as long as it is what was signed', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  const ran = join(folder, 'ran');
  releases.file = join(folder, 'installer');
  // Writes its arguments to a second file and then renames it, so that the test never reads a
  // half-written one.
  writeFileSync(releases.file, `#!/bin/sh\necho "$@" > ${ran}.new; mv ${ran}.new ${ran}`);
  chmodSync(releases.file, 0o700);
  updater.quitAndInstall();
  expect(quit).not.toHaveBeenCalled(); // there is nothing to install

  releases.findNewer.mockResolvedValue(RELEASE);
  await updater.checkForUpdatesNow();
  await pass(0);
  // isDownloaded still says no, so the installer must not run, and the failure is logged.
  await updater.install();
  expect(console.error).toHaveBeenCalledWith('[AutoUpdater] quitAndInstall failed:', expect.anything());

  releases.isDownloaded.mockResolvedValue(true);
  await updater.install();
  // The script needs real time, which the fake clock would not give it.
  vi.useRealTimers();
  await vi.waitFor(() => expect(readFileSync(ran, 'utf8')).toBe('--silent\n'));
  // The count of timers after the test needs the fake clock again.
  vi.useFakeTimers();
  updater.quitAndInstall();
  updater.quitAndInstall();
  expect(quit).toHaveBeenCalledOnce();
  rmSync(folder, { recursive: true });
});
