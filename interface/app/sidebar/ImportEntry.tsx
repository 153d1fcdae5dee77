/*
 * A click asks for the scope first; the answer either leads to another screen or opens a picker
 * whose paths go to the bulk import. The steps wait for each other inside one `try`, so a failure
 * in an awaited step ends the chain and is logged.
 */
import { Upload } from 'lucide-react';
import { useNavigate } from 'react-router';
import { chooseImportScope } from '../../imports/importScope';
import { pickHands } from '../../imports/pickHands';
import { runBulkImport } from '../../imports/runBulkImport';
import { SidebarEntry } from './SidebarEntry';
import { useNavClick } from './useNavClick';

/** Asks how much to import, and imports it. The banner tells how it goes. */
export function ImportEntry({ isNarrow }: { isNarrow: boolean }) {
  const navigate = useNavigate();
  const navClick = useNavClick();

  async function importHands() {
    navClick('import');
    try {
      const scope = await chooseImportScope();
      // Null means that no scope was chosen, so nothing happens.
      if (scope === null) return;
      if (scope === 'hand') return navigate('/analyze');
      if (scope === 'auto') return navigate('/settings');
      // Only 'history' picks a folder; whatever scope is left picks files.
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
