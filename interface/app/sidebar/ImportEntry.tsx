import { Upload } from 'lucide-react';
import { useNavigate } from 'react-router';
import { chooseImportScope } from '../../imports/importScope';
import { pickHands } from '../../imports/pickHands';
import { runBulkImport } from '../../imports/runBulkImport';
import { useHasScreen } from '../../kit/screens';
import { SidebarEntry } from './SidebarEntry';
import { useNavClick } from './useNavClick';

/** Asks how much to import, and imports it. The banner tells how it goes. */
export function ImportEntry({ isNarrow }: { isNarrow: boolean }) {
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  const navClick = useNavClick();

  async function importHands() {
    navClick('import');
    try {
      const scope = await chooseImportScope();
      if (scope === null) return;
      if (scope === 'hand') return navigate('/analyze');
      // The folders to watch are chosen in the first run while there are no settings.
      if (scope === 'auto') return navigate(hasScreen('/settings') ? '/settings' : '/onboarding');
      const paths = await pickHands(scope === 'history' ? 'folder' : 'files');
      if (paths.length > 0) await runBulkImport(paths, 'unknown', 'sidebar');
    } catch (error) {
      console.error('Failed to import:', error);
    }
  }

  return (
    <SidebarEntry
      icon={Upload}
      label="Import Hands"
      isNarrow={isNarrow}
      className="inset-ring inset-ring-line-strong"
      onClick={importHands}
    />
  );
}
