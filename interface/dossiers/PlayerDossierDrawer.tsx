/*
 * Slides a panel in from the right and fills it with one opponent's file. The drawer handles the
 * modal, the motion and the width, while the content inside it loads the data by name and picks a
 * loading, failure, not-found or file view. The variant chooses between two layouts that are fed
 * the same data.
 */
import { FileQuestion, FileWarning, type LucideIcon } from 'lucide-react';
import { motion } from 'motion/react';
import { standsAtRight } from '../kit/rightPanel';
import { classes } from '../look/classes';
import { drawer, fromRight } from '../look/motion';
import type { DossierVariant } from '../opponents/playerDossier';
import { EmptyState } from '../pieces/EmptyState';
import { Modal } from '../pieces/Modal';
import { PlayerDossier } from './case/PlayerDossier';
import { PlayerProfile } from './profile/PlayerProfile';
import { useVillainProfile } from './villainProfile';

type PlayerDossierDrawerProps = {
  playerName: string | null;
  isOpen: boolean;
  onClose: () => void;
  variant?: DossierVariant;
};

/** All about one opponent, over the right side of the screen. */
export function PlayerDossierDrawer({ playerName, isOpen, onClose, variant = 'v2' }: PlayerDossierDrawerProps) {
  // The v1 layout gets its ground and shadow here, while the paper layout paints its own
  // background. The duration is written after the spread so that it replaces the one in the shared
  // drawer motion. The stable scrollbar gutter keeps the content from shifting when a longer file
  // begins to scroll.
  return (
    <Modal isOpen={isOpen} onClose={onClose} className="justify-end bg-[rgb(8_6_4/55%)] backdrop-blur-[2px]">
      <motion.div
        ref={standsAtRight}
        role="dialog"
        aria-modal
        aria-label={playerName ? `Player dossier: ${playerName}` : 'Player dossier'}
        {...fromRight}
        transition={{ ...drawer, duration: 0.32 }}
        className={classes(
          'h-full w-full overflow-y-auto [scrollbar-gutter:stable] md:w-[85%] lg:w-[72%] xl:w-[64%]',
          variant === 'v1' && 'bg-ground shadow-[-24px_0_64px_rgb(0_0_0/50%)]',
        )}
      >
        <DossierContent playerName={playerName ?? ''} onClose={onClose} variant={variant} />
      </motion.div>
    </Modal>
  );
}

/** It is made anew when the drawer opens, and keeps what it shows while the drawer leaves. */
function DossierContent({
  playerName,
  onClose,
  variant,
}: {
  playerName: string;
  onClose: () => void;
  variant: DossierVariant;
}) {
  // An empty name loads nothing and gives the empty profile, which ends in the not-found view.
  const { loading, error, player, ...data } = useVillainProfile(playerName);
  // Has to come first: while loading the player is still null, and the check below would report
  // him as not found.
  if (loading) return <Loading />;
  // Set when the patterns fail, which is after the statistics were told, so this message takes the
  // place of a file already on screen.
  if (error) {
    return <Missing icon={FileWarning} title="Failed to load player data" text="Try again in a moment." />;
  }
  if (!player) {
    return <Missing icon={FileQuestion} title="Player not found" text={`No stats found for "${playerName}"`} />;
  }
  // The player was taken out of the rest so that the check above narrows him to non-null, as the
  // paper layout requires.
  const file = { playerName, player, ...data };
  return variant === 'v1' ? <PlayerProfile {...file} /> : <PlayerDossier {...file} onClose={onClose} />;
}

const Loading = () => (
  <div className="grid h-full animate-loading place-items-center bg-ground">
    <div className="flex flex-col items-center gap-3">
      <span className="size-8 animate-spin rounded-full border-2 border-line-strong border-t-accent" aria-hidden />
      <p className="type-small text-text-2">Loading dossier…</p>
    </div>
  </div>
);

/**
 * The icon is renamed with a capital because JSX reads a lowercase tag as a plain HTML element.
 */
const Missing = ({ icon: Icon, title, text }: { icon: LucideIcon; title: string; text: string }) => (
  <div className="grid h-full place-items-center bg-ground">
    <EmptyState picture={<Icon size={40} strokeWidth={1.25} aria-hidden />} title={title} text={text} />
  </div>
);
