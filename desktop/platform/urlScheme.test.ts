import { mkdirSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { runOn } from '../../testing/otherSystem';
import { placeProgram } from '../../testing/programs';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
const { argv } = process;
// The registration writes its icon into the user data folder without creating that folder.
mkdirSync(join(folder, 'Ostelvan'));
vi.stubEnv('PATH', `${folder}:${process.env.PATH}`);
vi.stubEnv('XDG_CONFIG_HOME', folder);
vi.stubEnv('XDG_DATA_HOME', folder);
vi.stubEnv('OSTELVAN_USER_DATA', '');
vi.stubEnv('OSTELVAN_BROWSER', '');
/**
 * A static import would be evaluated before the stubs above, and with it whatever reads the
 * environment while loading.
 */
const { registerUrlScheme } = await import('./urlScheme');
process.argv = ['node', '/my 100% $HOME/main.js'];

afterAll(() => {
  process.argv = argv;
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

test.each<[NodeJS.Platform, string, string[]]>([
  ['linux', 'xdg-mime', ['default ostelvan.desktop x-scheme-handler/ostelvan']],
  [
    'win32',
    'reg',
    [
      'add HKCU\\Software\\Classes\\ostelvan /v URL Protocol /d  /f',
      'add HKCU\\Software\\Classes\\ostelvan /ve /d URL:Ostelvan /f',
      `add HKCU\\Software\\Classes\\ostelvan\\shell\\open\\command /ve /d "${process.execPath}" "/my 100% $HOME/main.js" "%1" /f`,
    ],
  ],
])('links are registered with %s', async (system, program, commands) => {
  const heard = join(folder, system);
  placeProgram(folder, program, `printf '%s\\n' "$*" >> ${heard}`);
  runOn(system);
  registerUrlScheme();
  // The programs are started without waiting, so the file may not exist at first and its lines may
  // come in any order; `commands` must therefore be listed sorted.
  await vi.waitFor(() => expect(readFileSync(heard, 'utf8').trim().split('\n').sort()).toEqual(commands));
});

test('the entry of a Linux desktop starts this very program', () => {
  const entry = readFileSync(join(folder, 'applications', 'ostelvan.desktop'), 'utf8');
  // The dollar sign first gets one backslash, which is then doubled, and the percent sign is
  // doubled too.
  expect(entry).toContain(`Exec="${process.execPath}" "/my 100%% \\\\$HOME/main.js" %u\n`);
});
