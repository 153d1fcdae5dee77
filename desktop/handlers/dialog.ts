/*
 * Lets the user pick a folder or hand history files and answers with the paths. Both requests pass
 * the running dialog to `picked`, which turns its result into the answer or logs the error and
 * rejects.
 */
import type { FileFilter, Handlers, Picked } from '../../bridge/requests';
import { dialogStartFolder } from '../import/dialogStartFolder';
import { pickPaths } from '../platform/filePicker';
import type { Services } from '../services';

const HAND_HISTORIES: FileFilter[] = [
  { name: 'Hand History', extensions: ['txt', 'xml', 'csv', 'ohh', 'log'] },
  { name: 'All Files', extensions: ['*'] },
];

export const dialogHandlers = (services: Services) =>
  ({
    'dialog:selectFolder': async room => {
      const startFolder = dialogStartFolder(room);
      return picked('folder', pickPaths({ title: 'Select Hand History Folder', isFolder: true, startFolder }));
    },
    'dialog:selectFile': async ({ filters = HAND_HISTORIES, allowFolders = true } = {}) => {
      if (!services.window) throw new Error('Main window not initialized');
      // One dialog for both is asked for just on a Mac. Elsewhere `allowFolders` has no effect,
      // and the title then names files alone.
      const takesFolders = allowFolders && process.platform === 'darwin';
      const title = takesFolders ? 'Select Hand History File(s) or Folder' : 'Select Hand History File(s)';
      return picked('file', pickPaths({ title, isFolder: false, takesFolders, filters }));
    },
  }) satisfies Partial<Handlers>;

async function picked(what: string, picking: Promise<string[]>): Promise<Picked> {
  try {
    const filePaths = await picking;
    // No paths means that the user closed the dialog, which is an answer and not an error.
    return { canceled: filePaths.length === 0, filePaths };
  } catch (error) {
    console.error(`Error selecting ${what}:`, error);
    throw error;
  }
}
