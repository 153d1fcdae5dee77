import { pickHands } from '../app/imports/pickHands';
import { runBulkImport } from '../app/imports/runBulkImport';
import { rereadArchive } from './followArchive';

/** Lets the player choose files and imports them. Toasts tell how it goes. `source` says where he asked for it. */
export async function importHands(source: string) {
  try {
    const paths = await pickHands('files');
    if (paths.length === 0) return;
    await runBulkImport(paths, 'unknown', source);
    await rereadArchive();
  } catch (error) {
    console.error('Failed to import:', error);
  }
}
