/*
 * Starts real child processes from small scripts written to a temporary folder and checks how they
 * talk, stop and fail. Each test gets its child from start, along with the replies heard and a spy
 * for the exit.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, onTestFinished, test, vi } from 'vitest';
import { startBackgroundProcess } from './backgroundProcess';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
afterAll(() => rmSync(folder, { recursive: true }));

function start(code: string) {
  const script = join(folder, `${Math.random()}.mjs`);
  writeFileSync(script, code);
  const heard: unknown[] = [];
  const onExit = vi.fn();
  const child = startBackgroundProcess<unknown, unknown>(script, {
    name: 'Test',
    onMessage: message => heard.push(message),
    onExit,
  });
  return { child, heard, onExit };
}

test('passes records both ways and ends when it is let go', async () => {
  const { child, heard, onExit } = start(`
    process.on('message', message => process.send({ ...message, seen: true }));
    process.on('disconnect', () => process.exit());
  `);
  // Bytes and an undefined field come through unchanged thanks to the advanced serialization; JSON
  // would lose both.
  child.send({ bytes: new Uint8Array([1, 2]), absent: undefined });
  await vi.waitFor(() => expect(heard).toEqual([{ bytes: new Uint8Array([1, 2]), absent: undefined, seen: true }]));
  await child.stop();
  expect(onExit).toHaveBeenCalledWith(0);
  // The channel is closed by now, so send does nothing and must not throw.
  child.send('too late');
});

test('is ended by force when it does not end by itself', async () => {
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  // Ignores the disconnect and is kept alive by its interval, so stop has to wait out its limit
  // and kill it.
  const { child, heard, onExit } = start(`process.send('busy'); setInterval(() => {}, 1000);`);
  await vi.waitFor(() => expect(heard).toEqual(['busy']));
  await child.stop();
  // A process ended by a signal has no exit code, hence null.
  expect(onExit).toHaveBeenCalledWith(null);
  expect(warn).toHaveBeenCalledOnce();
});

test('counts as ended when it could not even start', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const { execPath } = process;
  onTestFinished(() => {
    process.execPath = execPath;
  });
  // fork starts whatever execPath names. With nothing there the child gets no pid and an error
  // event, and that must count as the end for stop to return promptly.
  process.execPath = '/nowhere/node'; // as after an update of Node.js
  const { child, onExit } = start('');
  await vi.waitFor(() => expect(onExit).toHaveBeenCalledWith(null));
  await child.stop();
});
