import { createContext, type ReactNode, use, useLayoutEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { getPlayerAnimationClass, PLAYER_ANIMATION_STYLES } from './playerAnimations';
import type { PlayerState, TextStyles } from './seatStyles';
import { startTableAppearance, tableAppearanceStore } from './tableAppearanceStore';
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

export type TableThemeValue = ReturnType<typeof useTableThemeValue>;

/** Empty outside the provider, for readers that only peek. */
export const TableThemeContext = createContext<TableThemeValue | null>(null);

/** Gives every screen below it one table appearance. */
export function TableThemeProvider({ children }: { children: ReactNode }) {
  useLayoutEffect(startTableAppearance, []); // before the first painting, so that no table changes its colour
  return (
    <TableThemeContext value={useTableThemeValue()}>
      <style href="player-animations" precedence="default">
        {PLAYER_ANIMATION_STYLES}
      </style>
      {children}
    </TableThemeContext>
  );
}

export function useTableTheme(): TableThemeValue {
  const value = use(TableThemeContext);
  if (!value) throw new Error('useTableTheme must be used within TableThemeProvider');
  return value;
}

/** Draws the seats below it in another style than the player's own, where a screen has no room for that. */
export function SeatStyleOverride({ playerStackStyle, children }: { playerStackStyle: string; children: ReactNode }) {
  const value = use(TableThemeContext);
  const overridden = useMemo(() => value && { ...value, playerStackStyle }, [value, playerStackStyle]);
  return <TableThemeContext value={overridden}>{children}</TableThemeContext>;
}

function useTableThemeValue() {
  const appearance = useStore(tableAppearanceStore);
  return useMemo(() => {
    const { themeId, preferences } = appearance;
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
      getPlayerStyles: (state: PlayerState) => getPlayerStyles(theme, state),
      getTextStyles: (kind?: keyof TextStyles) => getTextStyles(theme, kind),
      getChipStyles: (highlight?: boolean) => getChipStyles(theme, highlight),
      getAnimationClass: getPlayerAnimationClass,
      getPlayerState,
      isLight: isLightTheme(theme),
      animationStyles: PLAYER_ANIMATION_STYLES,
    };
  }, [appearance]);
}
