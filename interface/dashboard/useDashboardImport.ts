import { useState } from 'react';
import { useImportNotifications } from '../imports/importNotifications';
import { chooseImportSource } from '../imports/importSource';
import { pickHands } from '../imports/pickHands';
import { runBulkImport } from '../imports/runBulkImport';
import { progressStore } from '../progress/progressStore';
import { sessionLists } from '../sessions/sessionsStore';
import { dashboard } from './dashboardData';

// The last events of an import come after its answer.
const LINGER_MS = 3000;

/** Lets the player choose a folder or files and imports them. Toasts tell how it goes. `source` says where he asked for it. */
export function useDashboardImport() {
  const [running, setRunning] = useState(0);
  useImportNotifications(running > 0);

  async function importPaths(paths: string[], source: string) {
    setRunning(count => count + 1);
    try {
      const { successfulImports } = await runBulkImport(paths, 'unknown', source);
      if (successfulImports > 0) void progressStore.getState().completeTask('importSession');
      void sessionLists.reread();
      await dashboard.reread();
    } finally {
      setTimeout(() => setRunning(count => count - 1), LINGER_MS);
    }
  }

  return async (source: string) => {
    try {
      const from = await chooseImportSource();
      const paths = from ? await pickHands(from) : [];
      if (paths.length > 0) await importPaths(paths, source);
    } catch (error) {
      console.error('Failed to import hand history:', error);
    }
  };
}
