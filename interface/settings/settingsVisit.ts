import { createStore } from 'zustand/vanilla';
import { goOnWith } from '../kit/goOnWith';
import { createAnalyticsSettings } from './analyticsSettings';
import { sourcesWith } from './importSources';
import { createRoomSettings } from './roomSettings';
import { EMPTY_SETTINGS, NEW_ROOM, type SettingsState } from './settingsState';

// Whoever types his name stores it once.
const TYPED_MS = 500;

export type SettingsVisit = ReturnType<typeof createSettingsVisit>;

/** The state of one visit to the settings, and everything that can be changed there. Each change is stored at once. */
export function createSettingsVisit() {
  const store = createStore<SettingsState>(() => EMPTY_SETTINGS);
  const { setState: set, getState: get } = store;
  let nameTimer: ReturnType<typeof setTimeout> | undefined;

  async function loadSettings() {
    try {
      set(await readSettings());
      set({ reading: 'done' });
    } catch (error) {
      console.error('Failed to load settings:', error);
      // Shown all the same, the usual values would be stored over his own with the next click.
      set({ reading: 'failed' });
    }
  }

  const rooms = createRoomSettings(store);

  return {
    store,
    ...rooms,
    ...createAnalyticsSettings(store, loadSettings),
    loadSettings,

    /** The visit lasts until the function that it gives is called. A name that was just typed is stored even so. */
    start() {
      void loadSettings();
      return rooms.follow();
    },

    setAnalysisLanguage: (analysisLanguage: string) => set({ analysisLanguage }),

    setScreenName(screenName: string) {
      set({ screenName });
      clearTimeout(nameTimer);
      nameTimer = setTimeout(() => {
        window.ostelvan.db
          .setPreference('screen_name', get().screenName)
          .catch(error => console.error('Failed to save screen name:', error));
      }, TYPED_MS);
    },
  };
}

async function readSettings(): Promise<Partial<SettingsState>> {
  const { db, vov } = window.ostelvan;
  const [preferences, screenName, rows, status] = await Promise.all([
    db.getAllPreferences(),
    db.getPreference('screen_name'), // as it was typed: among all preferences the name "1e5" is a number
    db.getRoomConfigs(),
    vov.getGateStatus().catch(goOnWith(null, '[Settings] The state of the analytics is not known')),
  ]);
  const sources = sourcesWith(rows);
  const roomConfigs = sources.map(({ id }) => {
    const row = rows.find(({ room_name }) => room_name === id);
    const config = row && {
      folderPath: row.folder_path || null,
      autoWatch: Boolean(row.auto_watch),
      enabled: Boolean(row.enabled),
    };
    return [id, config ?? NEW_ROOM] as const;
  });
  return {
    screenName: screenName ?? '',
    analysisLanguage: String(preferences.analysisLanguage || EMPTY_SETTINGS.analysisLanguage),
    sources,
    roomConfigs: Object.fromEntries(roomConfigs),
    ...(status && { vovEnabled: status.enabled, vovHandsAnalyzed: status.classified }),
  };
}
