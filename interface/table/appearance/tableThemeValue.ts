/*
 * Flattens the appearance state into one value for drawing: the theme that was found, the lists to
 * choose from, the named preferences and style functions bound to the theme. The state's own
 * fields and actions are spread in first, so they reach the user of the value unchanged. The value
 * is a snapshot and has to be built again when the appearance changes.
 */
import { getPlayerAnimationClass, PLAYER_ANIMATION_STYLES } from './playerAnimations';
import type { PlayerState, TextStyles } from './seatStyles';
import type { TableAppearance } from './tableAppearanceStore';
import {
  avatarStyles,
  findTableTheme,
  getChipStyles,
  getPlayerState,
  getPlayerStyles,
  getTextStyles,
  isLightTheme,
  playerStackStyles,
  TABLE_THEMES,
} from './tableThemes';

export type TableThemeValue = ReturnType<typeof tableThemeValue>;

/** All that a table, its seats and the settings need to know of the appearance. */
export function tableThemeValue(appearance: TableAppearance) {
  const { themeId, preferences } = appearance;
  // An unknown id gives the first theme, so theme is never missing below.
  const theme = findTableTheme(themeId);
  return {
    ...appearance,
    theme,
    themes: TABLE_THEMES,
    playerStackStyles,
    avatarStyles,
    displayAsBB: preferences.displayAsBB,
    playerStackStyle: preferences.playerStackStyle,
    playerHighlightIntensity: preferences.playerHighlightIntensity,
    avatarStyle: preferences.avatarStyle,
    soundEnabled: preferences.soundEnabled,
    soundVolume: preferences.soundVolume,
    fourColorDeck: preferences.fourColorDeck,
    // Stored records may hold null for what the user never chose.
    showPlayerNames: preferences.showPlayerNames !== false,
    chipStyle: preferences.chipStyle || 'classic',
    showHud: preferences.showHud ?? false,
    heroSeatPosition: preferences.heroSeatPosition || 'bottom-right',
    // Bound to this theme, so after a change of theme callers need the functions of the new value.
    getPlayerStyles: (state: PlayerState) => getPlayerStyles(theme, state),
    getTextStyles: (kind?: keyof TextStyles) => getTextStyles(theme, kind),
    getChipStyles: (highlight?: boolean) => getChipStyles(theme, highlight),
    getAnimationClass: getPlayerAnimationClass,
    getPlayerState,
    isLight: isLightTheme(theme),
    animationStyles: PLAYER_ANIMATION_STYLES,
  };
}
