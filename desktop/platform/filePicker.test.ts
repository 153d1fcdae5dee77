import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, describe, expect, test, vi } from 'vitest';
import { placeProgram } from '../../testing/programs';
import { pickPaths } from './filePicker';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
vi.stubEnv('PATH', `${folder}:${process.env.PATH}`);
afterAll(() => {
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

const request = { title: `"; 'Häuser' $(x)`, isFolder: false, filters: [{ name: 'Hands', extensions: ['txt', '*'] }] };

// Each stand-in answers only when it gets the title whole, in the way in which the real program takes it.
describe.each<[NodeJS.Platform, string, string]>([
  ['linux', 'zenity', '[ "$3" = "--title=$TITLE" ]'],
  ['darwin', 'osascript', '[ "$3" = "$TITLE" ]'],
  ['win32', 'powershell.exe', '[ "$OSTELVAN_DIALOG" = "$WANTED" ]'],
])('the file dialog of %s', (platform, program, hasTitle) => {
  vi.stubEnv('TITLE', request.title);
  vi.stubEnv('WANTED', JSON.stringify({ title: request.title, isFolder: false, filter: 'Hands|*.txt;*.*' }));

  test.each([
    ['several paths', String.raw`printf '/hands/ä|b.txt\037/hands/c d/\n'`, ['/hands/ä|b.txt', '/hands/c d']],
    ['nothing when it is cancelled', platform === 'linux' ? 'exit 1' : 'echo', []],
  ])('answers %s', async (_what, script, paths) => {
    placeProgram(folder, program, `${hasTitle} || exit 9\n${script}`);
    expect(await pickPaths(request, platform)).toEqual(paths);
  });

  test('tells why it can not be shown', async () => {
    placeProgram(folder, program, 'echo "cannot open display" >&2; exit 1');
    await expect(pickPaths(request, platform)).rejects.toThrow('cannot open display');
  });
});
