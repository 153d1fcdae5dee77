/*
 * Renders the field manual on a page of its own, inside a router that keeps its place in memory
 * and leaves the address alone. The small bridge has to be on window before the manual renders.
 */
import { MotionConfig } from 'motion/react';
import { createRoot } from 'react-dom/client';
import { MemoryRouter } from 'react-router';
import { FieldManual } from '../../interface/fieldManual/manual/FieldManual';
import { FIELD_MANUAL_MODES } from '../../interface/fieldManual/manual/manualModes';
import { TableThemeProvider } from '../../interface/table/appearance/TableThemeProvider';
import '../../interface/look/fonts';
import './gallery.css';

// Every preference reads as null, and what is set is forgotten.
Object.assign(window, {
  ostelvan: { platform: { isMac: false }, db: { getPreference: async () => null, setPreference: async () => {} } },
});
/**
 * Copies the modes, so the imported list keeps its own `live` values.
 */
const modes = FIELD_MANUAL_MODES.map(mode => ({ ...mode, live: true }));

/** The manual with all that it can tell, also what is not live yet. */
createRoot(document.getElementById('root')!).render(
  <MotionConfig reducedMotion="user">
    <MemoryRouter>
      <TableThemeProvider>
        <main className="h-full overflow-y-auto">
          <FieldManual modes={modes} />
        </main>
      </TableThemeProvider>
    </MemoryRouter>
  </MotionConfig>,
);
