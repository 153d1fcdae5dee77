import { useEffect, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { COMMANDS, type MenuCommand } from '../../bridge/commands';
import type { Events } from '../../bridge/events';
import { useHasScreen } from '../kit';
import { useCommands } from './useCommands';

type Source = Events['action'][1];
type Shortcuts = {
  onImport?: (source: Source) => void;
  onSearch?: () => void;
};

const { openDashboard, openSessions, openSettings } = COMMANDS.general;

/** Gives a screen the keys that lead to other screens, and the commands of the menu and the tray. */
export function useGlobalShortcuts({ onImport, onSearch }: Shortcuts) {
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  const open = ({ path }: { path: string }) => {
    if (hasScreen(path)) navigate(path);
  };
  // Before our first entry lies the empty page that the window started with.
  const back = () => {
    if (history.state?.idx !== 0) navigate(-1);
  };

  useCommands(COMMANDS.general, {
    openDashboard: () => open(openDashboard),
    openSessions: () => open(openSessions),
    // On a Mac the menu has this key.
    openSettings: window.ostelvan.platform.isMac ? null : () => open(openSettings),
    back,
    forward: () => navigate(1),
    leave: pathname === '/' ? null : back,
    search: () => onSearch?.(),
  });

  const menuDeeds: Record<MenuCommand, (source: Source) => void> = {
    import: source => onImport?.(source),
  };
  const latest = useRef({ open, menuDeeds });
  useEffect(() => {
    latest.current = { open, menuDeeds };
  });
  useEffect(() => {
    const subscriptions = [
      window.ostelvan.on('navigate', path => latest.current.open({ path })),
      window.ostelvan.on('action', (command, source) => latest.current.menuDeeds[command](source)),
    ];
    return () => {
      for (const unsubscribe of subscriptions) unsubscribe();
    };
  }, []);
}
