/*
 * Checks which dialog a Mac shows for files, with a small script in place of the system's
 * `osascript` that echoes the arguments it gets.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { runOn } from '../../testing/otherSystem';
import { placeProgram } from '../../testing/programs';
import type { Services } from '../services';
import { dialogHandlers } from './dialog';

const folder = mkdtempSync(join(tmpdir(), 'ostelvan-'));
afterAll(() => {
  vi.unstubAllEnvs();
  rmSync(folder, { recursive: true });
});

test('on a Mac one dialog takes files and folders, unless only files are wanted', async () => {
  // The folder comes first in the search path, so the script placed there is found before the real
  // program.
  vi.stubEnv('PATH', `${folder}:${process.env.PATH}`);
  runOn('darwin');
  placeProgram(folder, 'osascript', 'if [ "$2" = JavaScript ]; then echo "both: $5"; else echo "$4: $3"; fi');
  // An empty window is enough: the handler refuses to work without one but uses nothing of it.
  const { 'dialog:selectFile': selectFile } = dialogHandlers({ window: {} } as Services);
  const shown = async (allowFolders?: boolean) => (await selectFile({ allowFolders })).filePaths;
  expect(await shown()).toEqual(['both: Select Hand History File(s) or Folder']);
  expect(await shown(false)).toEqual(['files: Select Hand History File(s)']);
});
