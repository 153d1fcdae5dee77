import type { StoreApi } from 'zustand/vanilla';
import { type ImportSource, SETTINGS_IMPORT_SOURCES } from './importSources';

export type SettingsRoomConfig = { folderPath: string | null; autoWatch: boolean; enabled: boolean };
export type RoomWatchStatus = 'idle' | 'watching' | 'error';
type ByRoom<Value> = Record<string, Value | undefined>;

/** What the settings show. A room that a record leaves out stands as in `NEW_ROOM`, idle and folded. */
export type SettingsState = {
  reading: 'first' | 'done' | 'failed';
  screenName: string;
  analysisLanguage: string;
  /** Each has a card. */
  sources: readonly ImportSource[];
  roomConfigs: ByRoom<SettingsRoomConfig>;
  watcherStatus: ByRoom<RoomWatchStatus>;
  expandedRooms: ByRoom<boolean>;
  /** Folders with hands in them, found on this computer. */
  detectedPaths: ByRoom<string>;
  vovEnabled: boolean;
  vovHandsAnalyzed: number;
  vovToggling: boolean;
  vovRepairing: boolean;
  /** How the last rebuild ended. */
  vovRepairMessage: string | null;
};

export const NEW_ROOM: SettingsRoomConfig = { folderPath: null, autoWatch: true, enabled: false };

export const EMPTY_SETTINGS: SettingsState = {
  reading: 'first',
  screenName: '',
  analysisLanguage: 'en',
  sources: SETTINGS_IMPORT_SOURCES,
  roomConfigs: {},
  watcherStatus: {},
  expandedRooms: {},
  detectedPaths: {},
  vovEnabled: false,
  vovHandsAnalyzed: 0,
  vovToggling: false,
  vovRepairing: false,
  vovRepairMessage: null,
};

export type SettingsStore = Pick<StoreApi<SettingsState>, 'getState' | 'setState'>;
