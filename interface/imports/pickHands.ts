import { tellFailure } from '../toasts';

const FILTERS = [
  { name: 'Hand History', extensions: ['txt', 'xml', 'csv', 'ohh'] },
  { name: 'All Files', extensions: ['*'] },
];

/**
 * Lets the user choose hand histories in a dialog of the system. Only that of a Mac can offer folders and files in one. Gives no
 * path when he cancels, and none when there is no dialog: then a toast tells what to install.
 */
export async function pickHands(what: 'folder' | 'files' | 'both'): Promise<string[]> {
  const { selectFolder, selectFile } = window.ostelvan.dialog;
  try {
    const picked =
      what === 'folder' ? await selectFolder() : await selectFile({ filters: FILTERS, allowFolders: what === 'both' });
    return picked.filePaths;
  } catch (error) {
    console.error('Failed to choose hand histories:', error);
    tellFailure((error as Error).message);
    return [];
  }
}
