import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { importHands } from '../imports/importHands';
import { FieldManual } from './manual/FieldManual';

/** How the pool plays, as a book to look things up in. */
export function FieldManualPage() {
  useGlobalShortcuts({ onImport: importHands });
  return <FieldManual />;
}
