/*
 * Puts the manual on the screen and lets a glow from the top flash over it once, brightest after
 * about 0.4 s and gone after 1.2 s. The glow ignores the pointer, so the manual can be used
 * meanwhile.
 */
import { motion } from 'motion/react';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { importHands } from '../imports/importHands';
import { FieldManual } from './manual/FieldManual';

/** How the pool plays, as a book to look things up in. */
export function FieldManualPage() {
  // Gives the shortcuts of this page the import of hands as their action.
  useGlobalShortcuts({ onImport: importHands });
  return (
    <>
      <motion.div
        className="pointer-events-none fixed inset-0 z-10 bg-[radial-gradient(80%_60%_at_50%_0,rgb(238_123_48/28%),transparent)]"
        initial={{ opacity: 0 }}
        animate={{ opacity: [0, 1, 0] }}
        transition={{ duration: 1.2, times: [0, 0.35, 1], ease: 'easeOut' }}
      />
      <FieldManual />
    </>
  );
}
