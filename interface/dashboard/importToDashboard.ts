import { chooseImportSource } from '../imports/importSource';
import { pickHands } from '../imports/pickHands';
import { runBulkImport } from '../imports/runBulkImport';
import { progressStore } from '../progress/progressStore';
import { sessionLists } from '../sessions/sessionsStore';
import { dashboard } from './dashboardData';

/** Lets the player choose a folder or files and imports them. `source` says where he asked for it. */
export async function importToDashboard(source: string) {
  try {
    const from = window.ostelvan.platform.isMac ? 'both' : await chooseImportSource();
    const paths = from ? await pickHands(from) : [];
    if (paths.length === 0) return;
    const { successfulImports } = await runBulkImport(paths, 'unknown', source);
    if (successfulImports > 0) void progressStore.getState().completeTask('importSession');
    void sessionLists.reread();
    await dashboard.reread();
  } catch (error) {
    console.error('Failed to import hand history:', error);
  }
}
