/*
 * Manages the rooms' configs, watch states, found folders and open cards, all in the settings
 * store under the room id. The player's deeds call the bridge and then write the outcome to the
 * store, while follow takes in what the watcher reports by itself. Each change copies the current
 * map and replaces one room, so the others are kept. Choosing or toggling a room also writes its
 * row to the database.
 */
import { analytics } from '../analytics';
import { tellFailure } from '../toasts';
import { NEW_ROOM, type RoomWatchStatus, type SettingsRoomConfig, type SettingsStore } from './settingsState';

/** The folders of the poker rooms: which there are, and which are watched. */
export function createRoomSettings({ getState: get, setState: set }: SettingsStore) {
  // A room without an entry reads as NEW_ROOM, so callers can always spread the result.
  const configOf = (room: string) => get().roomConfigs[room] ?? NEW_ROOM;
  // The map is read at the moment of writing, so a status that arrived during an await isn't lost.
  const setStatus = (room: string, status: RoomWatchStatus) =>
    set({ watcherStatus: { ...get().watcherStatus, [room]: status } });
  const setExpanded = (room: string, isExpanded: boolean) =>
    set({ expandedRooms: { ...get().expandedRooms, [room]: isExpanded } });

  // Changes the store only; saveRoomConfig is the one that also writes to the database.
  const setConfig = (room: string, config: SettingsRoomConfig) =>
    set({ roomConfigs: { ...get().roomConfigs, [room]: config } });

  // The store changes at once and the row follows. If the write fails, the player is told and the
  // store keeps the new config.
  async function saveRoomConfig(room: string, config: SettingsRoomConfig) {
    setConfig(room, config);
    const source = get().sources.find(({ id }) => id === room);
    // Without a source there is no name or icon for the row, so nothing is written.
    if (!source) return;
    try {
      await window.ostelvan.db.upsertRoomConfig({
        room_name: room,
        display_name: source.name,
        icon_name: source.icon,
        folder_path: config.folderPath,
        auto_watch: config.autoWatch ? 1 : 0,
        enabled: config.enabled ? 1 : 0,
      });
    } catch (error) {
      console.error('Failed to save room config:', error);
      tellFailure(`${source.name} could not be stored. ${(error as Error).message}`);
    }
  }

  async function loadWatcherStatus() {
    try {
      const { success, watchers } = await window.ostelvan.watcher.getActive();
      if (!success) return;
      // Replaces the whole map: an answer of ["pokerstars"] leaves that room watching and all
      // others without an entry, which the list shows as idle.
      set({ watcherStatus: Object.fromEntries(watchers.map(room => [room, 'watching'])) });
      console.log('[Settings] Active watchers loaded:', watchers);
    } catch (error) {
      console.error('[Settings] Failed to load watcher status:', error);
    }
  }

  async function detectFolders() {
    try {
      const folders = await window.ostelvan.watcher.detectSourceFolders();
      // If an id came twice, the later path would win.
      set({ detectedPaths: Object.fromEntries(folders.map(({ id, path }) => [id, path])) });
    } catch (error) {
      console.error('[Settings] Source detection failed:', error);
    }
  }

  // Does nothing without a folder. isResumed goes to the watcher as it is.
  async function startWatching(room: string, isResumed = false) {
    const { folderPath } = configOf(room);
    if (!folderPath) return;
    try {
      const answer = await window.ostelvan.watcher.start(room, folderPath, isResumed);
      // Thrown so that a refusal and a rejected call end in the same error status.
      if (!answer.success) throw new Error(answer.error);
      analytics.watcherStarted(room);
      // The config is read again, as it may have changed while the watcher was starting.
      setConfig(room, { ...configOf(room), autoWatch: true });
      setStatus(room, 'watching');
    } catch (error) {
      console.error('Failed to start watcher:', error);
      setStatus(room, 'error');
    }
  }

  // If the call rejects, config and status stay as they were.
  async function onStopWatching(room: string) {
    try {
      const { success } = await window.ostelvan.watcher.stop(room);
      if (success) analytics.watcherStopped(room);
      setConfig(room, { ...configOf(room), autoWatch: false });
      setStatus(room, 'idle');
    } catch (error) {
      console.error('Failed to stop watcher:', error);
    }
  }

  return {
    /** Keeps the rooms as they are outside, until the function that it gives is called. */
    follow() {
      // The two readings run side by side, and neither one's failure touches the other.
      void loadWatcherStatus();
      void detectFolders();
      const { watcher } = window.ostelvan;
      const subscriptions = [
        watcher.onStarted(started => {
          console.log('[Settings] Watcher started:', started);
          setStatus(started.room, 'watching');
        }),
        watcher.onStopped(stopped => {
          console.log('[Settings] Watcher stopped:', stopped);
          setStatus(stopped.room, 'idle');
        }),
        watcher.onError(error => {
          console.log('[Settings] Watcher error:', error);
          setStatus(error.room, 'error');
        }),
        watcher.onFileImported(file => console.log('[Settings] File imported:', file)),
      ];
      // Must be called when the page goes, or the listeners would go on writing to its store.
      return () => {
        for (const unsubscribe of subscriptions) unsubscribe();
      };
    },

    // Wrapped so that callers can't pass isResumed; a start by hand is never a resumed one.
    onStartWatching: (room: string) => startWatching(room),
    onStopWatching,

    /** A room that is switched off keeps its folder. With it the watch ends, and begins again. */
    async onToggleRoom(room: string, enabled: boolean) {
      // Read before saving, and this matters below: config.folderPath still tells whether the
      // player had a folder before this click.
      const config = configOf(room);
      // Looked up only when switching on. A room with no folder, for which /hands was found, is
      // stored with /hands and enabled, yet its watch doesn't start.
      const found = enabled ? (get().detectedPaths[room] ?? null) : null;
      if (enabled) setExpanded(room, true);
      // Comes before the start, because startWatching reads the folder from the store.
      await saveRoomConfig(room, {
        folderPath: config.folderPath ?? found,
        autoWatch: enabled || config.autoWatch,
        enabled,
      });
      if (!enabled) await onStopWatching(room);
      // A folder that we have only found waits for his word.
      else if (config.folderPath) await startWatching(room, true);
    },

    // A room with no entry counts as closed, so the first click opens it.
    onToggleExpanded: (room: string) => setExpanded(room, !get().expandedRooms[room]),

    async onBrowseFolder(room: string) {
      try {
        // An empty list gives undefined, and then nothing changes.
        const [folderPath] = (await window.ostelvan.dialog.selectFolder(room)).filePaths;
        // Read after the dialog closes, so changes made meanwhile are kept. Only the folder is
        // replaced, and this doesn't start a watch.
        if (folderPath) await saveRoomConfig(room, { ...configOf(room), folderPath });
      } catch (error) {
        console.error('Failed to select folder:', error);
        tellFailure((error as Error).message);
      }
    },
  };
}
