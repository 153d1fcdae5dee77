/*
 * Plays the file dialogs of three systems with shell scripts that bear the real programs' names
 * and lie in the one folder on PATH. A script checks the request it was handed, then prints paths
 * or fails, and the tests look at what pickPaths makes of its output and its end. The folder is
 * emptied after each test, so a test starts with no dialog installed.
 */
import { mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { placeProgram } from '../../testing/programs';
import { pickPaths } from './filePicker';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
// The scripts get by with printf, echo, [ and kill, which a shell has built in.
beforeEach(() => void vi.stubEnv('PATH', folder)); // and nothing of this computer
afterEach(() => {
  for (const program of readdirSync(folder)) rmSync(join(folder, program));
});
afterAll(() => {
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

const request = { title: `"; 'Häuser' $(x)`, isFolder: false, filters: [{ name: 'Hands', extensions: ['txt', '*'] }] };

// Each stand-in answers only when it gets the title whole, in the way in which the real program takes it.
describe.each<[NodeJS.Platform, string, string, string]>([
  ['linux', 'zenity', '[ "$3" = "--title=$TITLE" ]', '\\037'],
  ['linux', 'kdialog', '[ "$1" = "--title=$TITLE" ]', '\\n'],
  ['darwin', 'osascript', '[ "$3" = "$TITLE" ]', '\\037'],
  ['win32', 'powershell.exe', '[ "$OSTELVAN_WANTED" = "$WANTED" ]', '\\037'],
])('on %s with %s', (platform, program, hasTitle, betweenPaths) => {
  vi.stubEnv('TITLE', request.title);
  // Compared as text, so the order of the keys counts too.
  vi.stubEnv('WANTED', JSON.stringify({ title: request.title, isFolder: false, filter: 'Hands|*.txt;*.*' }));

  // The line break at the end and the slash after "c d" have to go, but the | in the first name
  // must not split it. A cancelled dialog prints at most a line break: that leaves one empty
  // piece, which is filtered out.
  test.each([
    ['several paths', `printf '/hands/ä|b.txt${betweenPaths}/hands/c d/\\n'`, ['/hands/ä|b.txt', '/hands/c d']],
    ['nothing when it is cancelled', platform === 'linux' ? 'exit 1' : 'echo', []],
  ])('answers %s', async (_what, script, paths) => {
    placeProgram(folder, program, `${hasTitle} || exit 9\n${script}`);
    expect(await pickPaths(request, platform)).toEqual(paths);
  });

  test('tells why it can not be shown', async () => {
    // A cancelled zenity leaves with 1 as well, so only the text on stderr tells the two apart. A
    // program killed by a signal has no exit code: hasFailed gets null.
    const end = program === 'kdialog' ? 'kill -ABRT $$' : 'exit 1';
    placeProgram(folder, program, `echo "cannot open display" >&2; ${end}`);
    await expect(pickPaths(request, platform)).rejects.toThrow('cannot open display');
  });
});

test('takes the dialog of the desktop first, and says what to install when there is none', async () => {
  const install = 'Choosing files needs the program "zenity" or "kdialog". Please install it.';
  // The folder is still empty: each dialog answers null, the loop runs out, and the error names
  // both.
  await expect(pickPaths(request, 'linux')).rejects.toThrow(install);
  for (const program of ['zenity', 'kdialog']) placeProgram(folder, program, `echo /${program}`);
  expect(await pickPaths(request, 'linux')).toEqual(['/zenity']);
  vi.stubEnv('XDG_CURRENT_DESKTOP', 'KDE');
  expect(await pickPaths(request, 'linux')).toEqual(['/kdialog']);
});
