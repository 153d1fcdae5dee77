/*
 * Lets several calls in one process compete for a folder, as several starts of the application
 * would. The lock file decides who has the folder, and the socket only carries the wish to wake
 * its holder.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { takeInstance } from './instance';

// With 120 letters the path passes the 107 bytes that a socket may have, so the socket moves to
// the system's temporary folder.
test.each([
  ['a short folder name', 'a'],
  ['one too long for a socket', 'a'.repeat(120)],
])('a second start wakes the first one, or follows it when it is ending: %s', async (_name, name) => {
  const parent = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  onTestFinished(() => rmSync(parent, { recursive: true }));
  const folder = join(parent, name);
  const onSecondStart = vi.fn();

  const first = await takeInstance(folder, onSecondStart);
  expect(await takeInstance(folder, vi.fn())).toBeNull();
  await vi.waitFor(() => expect(onSecondStart).toHaveBeenCalledOnce());

  first!.stopListening();
  const next = takeInstance(folder, vi.fn());
  // Nobody listens now and the lock is still held, so the next start tries again every 100 ms
  // until this lets go.
  setTimeout(first!.release, 200);
  const second = await next;
  expect(second).not.toBeNull();
  expect(onSecondStart).toHaveBeenCalledOnce();
  second!.stopListening();
  second!.release();
});

test('a folder that can not be used is named at once', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const file = join(folder, 'instance.lock');
  writeFileSync(file, 'not what we wrote');
  // Only a busy lock is worth waiting for. Any other error ends the call without the 15 seconds of
  // retries.
  await expect(takeInstance(folder, vi.fn())).rejects.toThrow(`its file ${file} can't be used: file is not a database`);
  await expect(takeInstance(file, vi.fn())).rejects.toThrow(`its folder ${file} can't be written to`);
});
