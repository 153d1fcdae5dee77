import { useEffect, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import type { Events } from '../../bridge/events';
import { useHasScreen, useKeys } from '../kit';

type Shortcuts = {
  onImport?: (source: Events['action'][1]) => void;
  onSearch?: () => void;
};

/** Gives a screen the keys that lead to other screens, and the commands of the menu and the tray. */
export function useGlobalShortcuts({ onImport, onSearch }: Shortcuts) {
  const { pathname } = useLocation();
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  const open = (path: string) => {
    if (hasScreen(path)) navigate(path);
  };
  // Before our first entry lies the empty page that the window started with.
  const back = () => {
    if (history.state?.idx !== 0) navigate(-1);
  };

  useKeys({
    'Mod+[': back,
    'Mod+]': () => navigate(1),
    'Mod+1': () => open('/'),
    'Mod+2': () => open('/sessions'),
    'Mod+f': () => onSearch?.(),
    // On a Mac the menu has this key.
    ...(!window.ostelvan.platform.isMac && { 'Mod+,': () => open('/settings') }),
    ...(pathname !== '/' && { Escape: back }),
  });

  const commands = useRef({ open, onImport });
  useEffect(() => {
    commands.current = { open, onImport };
  });
  useEffect(() => {
    const subscriptions = [
      window.ostelvan.on('navigate', path => commands.current.open(path)),
      window.ostelvan.on('action', (_command, source) => commands.current.onImport?.(source)),
    ];
    return () => {
      for (const unsubscribe of subscriptions) unsubscribe();
    };
  }, []);
}
