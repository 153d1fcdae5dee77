import { useState } from 'react';
import { chooseImportSource } from '../app/dialogs/importSource';
import { useImportNotifications } from '../app/imports/importNotifications';
import { pickHands } from '../app/imports/pickHands';
import { runBulkImport } from '../app/imports/runBulkImport';
import { progressStore } from '../app/onboarding/progressStore';

// The last events of an import come after its answer.
const LINGER_MS = 3000;

/** Lets the user choose a folder or files and imports them. Toasts tell how it goes. */
export function useHomeImport() {
  const [running, setRunning] = useState(0);
  useImportNotifications(running > 0);

  return async () => {
    try {
      const source = await chooseImportSource();
      const paths = source ? await pickHands(source) : [];
      if (paths.length === 0) return;
      setRunning(count => count + 1);
      void progressStore.getState().completeTask('importSession');
      await runBulkImport(paths, 'unknown', 'dashboard').finally(() =>
        setTimeout(() => setRunning(count => count - 1), LINGER_MS),
      );
    } catch (error) {
      console.error('Failed to import:', error);
    }
  };
}
