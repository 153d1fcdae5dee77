/*
 * Switches between the carousel of archetypes and the dossier of the chosen one. The page owns
 * both the index and the open flag, so the carousel can unmount and still return to the same card.
 */
import { AnimatePresence, motion } from 'motion/react';
import { useState } from 'react';
import { listArchetypeCards } from '../../../insights/archetypes/archetypeTables';
import { useGlobalShortcuts } from '../../commands/useGlobalShortcuts';
import { importHands } from '../../imports/importHands';
import { ArchetypeCarousel } from './ArchetypeCarousel';
import { ArchetypeDossier } from './ArchetypeDossier';

/**
 * Read once when the module loads. The index points into this list, which must not be empty,
 * because the dossier takes its card without a check.
 */
const CARDS = listArchetypeCards();

/** The kinds of players, to choose one and read about it. */
export function PlayerArchetypesPage() {
  useGlobalShortcuts({ onImport: importHands });
  const [index, setIndex] = useState(0);
  const [isOpen, setIsOpen] = useState(false);
  // The changing key makes this a swap of two screens, and the wait mode lets the old one fade out
  // for 0.2 seconds before the new one mounts.
  return (
    <AnimatePresence mode="wait">
      <motion.div
        key={isOpen ? 'dossier' : 'carousel'}
        className="h-full"
        initial={{ opacity: 0 }}
        animate={{ opacity: 1 }}
        exit={{ opacity: 0 }}
        transition={{ duration: 0.2 }}
      >
        {isOpen ? (
          <ArchetypeDossier card={CARDS[index]!} onBack={() => setIsOpen(false)} />
        ) : (
          <ArchetypeCarousel cards={CARDS} index={index} onChoose={setIndex} onOpen={() => setIsOpen(true)} />
        )}
      </motion.div>
    </AnimatePresence>
  );
}
