const FILTERS = [
  { name: 'Hand History', extensions: ['txt', 'xml', 'csv', 'ohh'] },
  { name: 'All Files', extensions: ['*'] },
];

/** Lets the user choose hand histories in a dialog of the system. Gives no path when he cancels. */
export async function pickHands(what: 'folder' | 'files'): Promise<string[]> {
  const { selectFolder, selectFile } = window.ostelvan.dialog;
  const picked = what === 'folder' ? await selectFolder() : await selectFile({ filters: FILTERS, allowFolders: false });
  return picked.filePaths;
}
