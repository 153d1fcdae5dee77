import { createContext, type ReactNode, use, useLayoutEffect, useMemo } from 'react';
import { useStore } from 'zustand';
import { PLAYER_ANIMATION_STYLES } from './playerAnimations';
import { startTableAppearance, tableAppearanceStore } from './tableAppearanceStore';
import { type TableThemeValue, tableThemeValue } from './tableThemeValue';

/** Empty outside the provider, for readers that only peek. */
export const TableThemeContext = createContext<TableThemeValue | null>(null);

/** Gives every screen below it one table appearance. */
export function TableThemeProvider({ children }: { children: ReactNode }) {
  useLayoutEffect(startTableAppearance, []); // before the first painting, so that no table changes its colour
  const appearance = useStore(tableAppearanceStore);
  const value = useMemo(() => tableThemeValue(appearance), [appearance]);
  return (
    <TableThemeContext value={value}>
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
