import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { countOf } from '../../words/forms';
import { failedEntirely, importedHands } from './bulkResult';

export type WatcherStatus = {
  /** The rooms whose folders are watched, in order of arrival. */
  activeWatchers: string[];
  status: 'idle' | 'processing' | 'complete' | 'skipped';
  currentFile: string | null;
  newHandsCount: number;
  message: string | null;
};

const IDLE = { status: 'idle', currentFile: null, message: null } as const;

/** What the import process does, as the strip below the dashboard tells it. */
export const watcherStatusStore = createStore<WatcherStatus>(() => ({ activeWatchers: [], newHandsCount: 0, ...IDLE }));

export const useWatcherStatus = <T>(select: (state: WatcherStatus) => T) => useStore(watcherStatusStore, select);

/** Follows the import process until the function that it gives is called. */
export function followWatchers() {
  const { on, watcher } = window.ostelvan;
  let backToIdle: ReturnType<typeof setTimeout> | undefined;
  /** A state that lasts is followed by idle. Whatever comes next ends the wait. */
  const show = (state: Partial<WatcherStatus>, lastsMs?: number) => {
    clearTimeout(backToIdle);
    watcherStatusStore.setState(state);
    if (lastsMs) backToIdle = setTimeout(() => watcherStatusStore.setState(IDLE), lastsMs);
  };
  /** An import of many files also tells of each one. Its own progress says enough. */
  let isImporting = false;
  const showFile = (state: Partial<WatcherStatus>, lastsMs?: number) => {
    if (!isImporting) show(state, lastsMs);
  };
  let latestRead = 0;
  /** What happens during a read may reach us before its answer, so only the latest one counts. */
  const readRooms = () => {
    const read = ++latestRead;
    watcher.getActive().then(
      ({ watchers }) => read === latestRead && watcherStatusStore.setState({ activeWatchers: watchers }),
      error => console.warn('[WatcherStatusBar] The watched rooms are not known (non-fatal):', error),
    );
  };

  show(IDLE);
  readRooms();
  const subscriptions = [
    on('watcher:started', readRooms),
    on('watcher:stopped', readRooms),
    on('watcher:file-detected', ({ filename }) =>
      showFile({ status: 'processing', currentFile: filename, message: null }),
    ),
    on('watcher:file-imported', ({ handCount, isAppend }) => {
      const message = isAppend
        ? `+${countOf(handCount, 'new hand')} imported`
        : `Imported ${countOf(handCount, 'hand')}`;
      showFile({ status: 'complete', newHandsCount: handCount, message }, 5000);
    }),
    on('watcher:file-import-skipped', ({ filename }) =>
      showFile({ status: 'skipped', currentFile: filename, message: 'No new hands' }, 2000),
    ),
    on('watcher:file-import-failed', ({ filename, alreadyImported }) => {
      const message = alreadyImported ? 'No new hands' : 'Import failed';
      showFile({ status: 'skipped', currentFile: filename, message }, 2000);
    }),
    on('watcher:import-progress', ({ current, total, handsImported, sessionsImported }) => {
      isImporting = true;
      const details = [
        handsImported > 0 && countOf(handsImported, 'hand'),
        sessionsImported > 0 && countOf(sessionsImported, 'session'),
      ];
      const found = details.filter(Boolean).join(', ');
      show({
        status: 'processing',
        message: `Importing ${current}/${countOf(total, 'file')}${found && ` · ${found}`}`,
      });
    }),
    on('watcher:bulk-import-complete', result => {
      isImporting = false;
      const failed = failedEntirely(result);
      if (failed) return show({ status: 'skipped', message: `Import failed: ${failed.filename}` }, 4000);
      const newHandsCount = importedHands(result);
      const message = `Imported ${countOf(newHandsCount, 'hand')} from ${countOf(result.successfulImports, 'file')}`;
      show({ status: 'complete', newHandsCount, message }, 4000);
    }),
    // The import process itself failed. What it was doing has ended.
    on('watcher:error', ({ room }) => {
      if (room !== 'all') return;
      isImporting = false;
      show(IDLE);
      readRooms();
    }),
  ];

  return () => {
    clearTimeout(backToIdle);
    for (const unsubscribe of subscriptions) unsubscribe();
  };
}
