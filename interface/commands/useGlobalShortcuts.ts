import { useLocation, useNavigate } from 'react-router';
import { COMMANDS } from '../../bridge/commands';
import { useHasScreen } from '../kit';
import { type MenuSource, useMenuCommands } from './menuCommands';
import { useCommands } from './useCommands';

type Shortcuts = {
  /** Where the screen imports in a way of its own. */
  onImport?: (source: MenuSource) => void;
  onSearch?: () => void;
};

const { openDashboard, openSessions, openSettings } = COMMANDS.general;

/** Gives a screen the keys that lead to other screens. */
export function useGlobalShortcuts({ onImport, onSearch }: Shortcuts = {}) {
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

  useMenuCommands({ import: onImport });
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
}
