import rows from './data/settingsImportSources.json';

/** A poker room, or a tracking program with its archive. */
export type ImportSource = {
  id: string;
  name: string;
  icon: string | null;
  color: string;
  /** Where it usually writes. Only shown. */
  defaultPath: string;
};

/** All whose folders can be watched, in the order in which they are shown. */
export const SETTINGS_IMPORT_SOURCES: readonly ImportSource[] = rows;
