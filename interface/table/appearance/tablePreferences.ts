import { getDefaultTableTheme, isTableTheme } from './tableThemes';

export type TablePreferences = {
  /** Stacks, bets and pot in big blinds instead of chips. */
  displayAsBB: boolean;
  playerStackStyle: string;
  playerHighlightIntensity: string;
  avatarStyle: string;
  soundEnabled: boolean;
  /** From 0 to 1. */
  soundVolume: number;
  fourColorDeck: boolean;
  /** Screen names instead of positions on the seats. */
  showPlayerNames: boolean;
  chipStyle: 'visual' | 'classic';
  /** Statistics on the seats. */
  showHud: boolean;
  heroSeatPosition: 'bottom' | 'bottom-left' | 'bottom-right' | 'auto';
  /** Other screens keep preferences of their own in the record. */
  [other: string]: unknown;
};

export const DEFAULT_TABLE_PREFERENCES: TablePreferences = {
  displayAsBB: true,
  playerStackStyle: 'minimal',
  playerHighlightIntensity: 'normal',
  avatarStyle: 'avataaars',
  soundEnabled: true,
  soundVolume: 0.5,
  fourColorDeck: false,
  showPlayerNames: false,
  chipStyle: 'visual',
  showHud: false,
  heroSeatPosition: 'bottom-right',
};

export const TABLE_PREFERENCE_STORAGE_KEYS = { theme: 'tableTheme', preferences: 'tablePreferences' } as const;

/** An older name of a seat style still stands in stored records. */
export const normalizeSeatStyle = (style: string) => (style === 'racer' ? 'review' : style);

/** Makes a stored or served record fit to be merged over another. What is no record gives nothing. */
export function sanitizeTablePreferences(record: unknown): Partial<TablePreferences> {
  if (typeof record !== 'object' || record === null || Array.isArray(record)) return {};
  const { playerStackStyle, ...others } = record as Partial<TablePreferences>;
  return playerStackStyle ? { ...others, playerStackStyle: normalizeSeatStyle(playerStackStyle) } : others;
}

/** What this computer remembers. */
export function readStoredAppearance() {
  const appearance = { themeId: getDefaultTableTheme().id, preferences: DEFAULT_TABLE_PREFERENCES };
  try {
    const themeId = localStorage.getItem(TABLE_PREFERENCE_STORAGE_KEYS.theme);
    if (themeId && isTableTheme(themeId)) appearance.themeId = themeId;
    const stored = JSON.parse(localStorage.getItem(TABLE_PREFERENCE_STORAGE_KEYS.preferences) || 'null');
    appearance.preferences = { ...DEFAULT_TABLE_PREFERENCES, ...sanitizeTablePreferences(stored) };
  } catch (error) {
    console.error('Error loading from localStorage:', error);
  }
  return appearance;
}

export function storeTheme(themeId: string) {
  try {
    localStorage.setItem(TABLE_PREFERENCE_STORAGE_KEYS.theme, themeId);
  } catch (error) {
    console.error('Error saving theme to localStorage:', error);
  }
}

export function storePreferences(preferences: TablePreferences) {
  try {
    localStorage.setItem(TABLE_PREFERENCE_STORAGE_KEYS.preferences, JSON.stringify(preferences));
  } catch (error) {
    console.error('Error saving preferences to localStorage:', error);
  }
}

export function forgetStoredAppearance() {
  try {
    for (const key of Object.values(TABLE_PREFERENCE_STORAGE_KEYS)) localStorage.removeItem(key);
  } catch (error) {
    console.error('Error clearing localStorage:', error);
  }
}
