import { createQuestion } from '../questions/question';

export type ImportSource = 'folder' | 'files';

export const importSource = createQuestion<null, ImportSource | null>(null);

/** Asks whether to import a folder or single files. Null when the user cancels. */
export async function chooseImportSource(): Promise<ImportSource | null> {
  if (importSource.isHosted()) return importSource.ask(null);
  console.warn('[ImportSourceDialog] Provider not mounted — falling back to native confirm');
  return window.confirm('Import a folder?\n\nOK = pick folder · Cancel = pick file(s)') ? 'folder' : 'files';
}
