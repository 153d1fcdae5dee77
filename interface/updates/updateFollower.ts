import { createStore } from 'zustand/vanilla';
import type { UpdateInfo } from '../../bridge/requests';

export type UpdateState = {
  status: 'idle' | 'checking' | 'downloading' | 'downloaded' | 'not-available' | 'error';
  updateInfo: UpdateInfo | null;
  downloadProgress: { percent: number } | null;
  error: string | null;
};

/** Follows what the updater does from now on. What it did before is not known. */
export function createUpdateFollower() {
  const store = createStore<UpdateState>(() => ({
    status: 'idle',
    updateInfo: null,
    downloadProgress: null,
    error: null,
  }));
  const { setState: set, getState: get } = store;
  const fail = (error: string) => set({ error, status: 'error' });

  return {
    store,

    /** Follows the updater until the function that it gives is called. */
    follow() {
      const { updater } = window.ostelvan;
      const subscriptions = [
        updater.onUpdateAvailable(updateInfo => set({ updateInfo, status: 'downloading' })), // by itself
        updater.onUpdateNotAvailable(() => set({ status: 'not-available' })),
        updater.onDownloadProgress(({ percent }) => set({ downloadProgress: { percent }, status: 'downloading' })),
        updater.onUpdateDownloaded(updateInfo => set({ updateInfo, downloadProgress: null, status: 'downloaded' })),
        updater.onUpdateError(({ message }) => fail(message)),
      ];
      return () => {
        for (const unsubscribe of subscriptions) unsubscribe();
      };
    },

    async checkForUpdates() {
      set({ status: 'checking', error: null });
      try {
        const found = await window.ostelvan.updater.checkForUpdates();
        // A failed check answers nothing, too. It has told its error before.
        if (!found && get().status === 'checking') set({ status: 'not-available' });
      } catch (error) {
        fail((error as Error).message);
      }
    },

    quitAndInstall: () => void window.ostelvan.updater.quitAndInstall(),
  };
}
