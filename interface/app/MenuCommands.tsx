import { useNavigate } from 'react-router';
import { useMenuEvents } from '../commands/menuCommands';
import { importHands } from '../imports/importHands';
import { useHasScreen } from '../kit/screens';

/** Does what the menu bar and the tray ask for, whatever screen is shown. */
export function MenuCommands() {
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  useMenuEvents({ import: importHands }, path => {
    if (hasScreen(path)) navigate(path);
  });
  return null;
}
