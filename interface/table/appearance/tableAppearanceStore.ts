/*
 * Holds the theme and the preferences of the table and keeps the store, the storage of this
 * computer and the account in step. A change goes into the store first, then to the storage, then
 * to the account mirror; what the account holds comes back through the second function given to
 * the mirror. Until startTableAppearance runs, the store shows the defaults.
 */
import { subscribeWithSelector } from 'zustand/middleware';
import { createStore } from 'zustand/vanilla';
import { progressStore } from '../../progress/progressStore';
import { createAccountMirror } from './accountMirror';
import {
  DEFAULT_TABLE_PREFERENCES,
  forgetStoredAppearance,
  normalizeSeatStyle,
  readStoredAppearance,
  sanitizeTablePreferences,
  storePreferences,
  storeTheme,
  type TablePreferences,
} from './tablePreferences';
import { getDefaultTableTheme, isTableTheme } from './tableThemes';

export type TableAppearance = {
  themeId: string;
  preferences: TablePreferences;
  /** What this computer remembers is read. */
  isLoaded: boolean;
  setTheme: (themeId: string) => void;
  updatePreference: <Key extends string>(key: Key, value: TablePreferences[Key]) => void;
  toggleDisplayAsBB: () => void;
  resetPreferences: () => void;
};

/** How the table looks and sounds, on every screen alike. */
export const tableAppearanceStore = createStore<TableAppearance>()(
  subscribeWithSelector((set, get) => ({
    themeId: getDefaultTableTheme().id,
    preferences: DEFAULT_TABLE_PREFERENCES,
    isLoaded: false,

    setTheme: themeId => {
      if (!isTableTheme(themeId)) return;
      set({ themeId });
      void progressStore.getState().completeTask('customizeTable');
      storeTheme(themeId);
      account.save({ tableTheme: themeId });
    },

    updatePreference: (key, value) => {
      // This single field is what the mirror gets, so that in a later merge only touched fields
      // win over those of the account.
      const change = { [key]: key === 'playerStackStyle' ? normalizeSeatStyle(String(value)) : value };
      const preferences = { ...get().preferences, ...change };
      set({ preferences });
      storePreferences(preferences);
      account.save({ tablePreferences: change });
    },

    toggleDisplayAsBB: () => get().updatePreference('displayAsBB', !get().preferences.displayAsBB),

    resetPreferences: () => {
      const themeId = getDefaultTableTheme().id;
      set({ themeId, preferences: DEFAULT_TABLE_PREFERENCES });
      forgetStoredAppearance();
      // The defaults are sent as changes; otherwise the next read of the account would bring the
      // old choices back.
      account.save({ tableTheme: themeId, tablePreferences: DEFAULT_TABLE_PREFERENCES });
    },
  })),
);

const account = createAccountMirror(
  key => tableAppearanceStore.getState()[key === 'tableTheme' ? 'themeId' : 'preferences'],
  (served, changed) => {
    // Later spreads win: a volume of 0.1 here, 0.9 in the account and a change to 0.3 gives 0.3.
    // An unknown theme leaves the current one.
    const { themeId, preferences } = tableAppearanceStore.getState();
    const chosen = changed.tableTheme ?? served.tableTheme;
    const next = {
      themeId: isTableTheme(chosen) ? chosen : themeId,
      preferences: {
        ...preferences,
        ...sanitizeTablePreferences(served.tablePreferences),
        ...changed.tablePreferences,
      },
    };
    // Set directly and not through the actions, which would hand the merged values to the mirror
    // as new changes.
    tableAppearanceStore.setState(next);
    storeTheme(next.themeId);
    storePreferences(next.preferences);
  },
);

/** Reads what this computer remembers, then follows the account until the function that it gives is called. */
export function startTableAppearance() {
  // Has to come before follow, since the account is merged over the state that stands here.
  tableAppearanceStore.setState({ ...readStoredAppearance(), isLoaded: true });
  return account.follow();
}
