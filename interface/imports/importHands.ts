import { sessionLists } from '../sessions';
import { pickHands } from './pickHands';
import { runBulkImport } from './runBulkImport';

/** Lets the player choose files and imports them. Toasts tell how it goes. `source` says where he asked for it. */
export async function importHands(source: string) {
  try {
    const paths = await pickHands('files');
    if (paths.length === 0) return;
    await runBulkImport(paths, 'unknown', source);
    await sessionLists.reread();
  } catch (error) {
    console.error('Failed to import:', error);
  }
}
