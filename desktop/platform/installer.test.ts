/*
 * Plays the start on Windows with a script named powershell.exe, which writes what it finds in its
 * environment to a file. Its exit code then decides whether startInstaller resolves or rejects.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { runOn } from '../../testing/otherSystem';
import { placeProgram } from '../../testing/programs';
import { startInstaller } from './installer';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
afterAll(() => {
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

test('on Windows the shell starts the installer, and may be refused the rights that it needs', async () => {
  vi.stubEnv('PATH', `${folder}:${process.env.PATH}`);
  runOn('win32');
  const heard = join(folder, 'heard');
  placeProgram(folder, 'powershell.exe', `printf %s "$OSTELVAN_WANTED" > ${heard}`);
  await startInstaller('C:\\new\\installer.exe', ['--restart', 'C:\\Program Files\\', 'a "b"']);
  // The backslash at the end of "Program Files\" is doubled, or it would escape the closing
  // quotation mark. The one after "C:" stands before no quotation mark and stays single.
  expect(JSON.parse(readFileSync(heard, 'utf8'))).toEqual({
    file: 'C:\\new\\installer.exe',
    args: String.raw`"--restart" "C:\Program Files\\" "a \"b\""`,
  });

  placeProgram(folder, 'powershell.exe', 'exit 1');
  await expect(startInstaller('installer.exe', ['--silent'])).rejects.toThrow('not started');
});
