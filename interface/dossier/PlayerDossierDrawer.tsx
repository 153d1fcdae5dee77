/*
 * Slides one opponent's dossier in from the right over the current screen. PlayerDossierHost
 * listens to the shared playerDossier state and passes its options to the drawer, and closing goes
 * back through playerDossier.answer. Inside the drawer, Opponent loads the profile and shows a
 * loading shape, a notice or the layout of the chosen variant. The layouts come in as functions
 * from outside, so the drawer knows nothing of their content.
 */
import { TriangleAlert, UserSearch } from 'lucide-react';
import { motion } from 'motion/react';
import { type ReactNode, useEffect } from 'react';
import { standsAtRight } from '../kit/rightPanel';
import { classes } from '../look/classes';
import { drawer } from '../look/motion';
import { type DossierVariant, playerDossier } from '../opponents/playerDossier';
import { EmptyState } from '../pieces/EmptyState';
import { LoadingShape } from '../pieces/LoadingShape';
import { Modal } from '../pieces/Modal';
import { useVillainProfile, type VillainProfileData } from './villainProfile';

type Layout = (opponent: VillainProfileData & { playerName: string; onClose: () => void }) => ReactNode;
/**
 * The Record asks for a layout for each variant, so a new variant doesn't compile until it has
 * one.
 */
type Layouts = Record<DossierVariant, Layout>;

type PlayerDossierDrawerProps = {
  playerName: string | null;
  isOpen: boolean;
  onClose: () => void;
  /**
   * The default also applies when the host passes undefined because no options are set. For "v1"
   * the drawer supplies background and shadow; "v2" gets neither from it.
   */
  variant?: DossierVariant;
  layouts: Layouts;
};

/** One opponent, over any screen. */
export function PlayerDossierDrawer({
  playerName,
  isOpen,
  onClose,
  variant = 'v2',
  layouts,
}: PlayerDossierDrawerProps) {
  return (
    <Modal isOpen={isOpen} onClose={onClose} className="justify-end bg-[rgb(8_6_4/55%)] backdrop-blur-[2px]">
      <motion.section
        ref={standsAtRight}
        role="dialog"
        aria-modal
        aria-label={playerName ? `Player dossier: ${playerName}` : 'Player dossier'}
        initial={{ x: '100%' }}
        animate={{ x: 0 }}
        exit={{ x: '100%' }}
        transition={drawer}
        className={classes(
          'h-full w-full overflow-y-auto [scrollbar-gutter:stable] md:w-[85%] lg:w-[72%] xl:w-[64%]',
          variant === 'v1' && 'bg-ground shadow-raised',
        )}
      >
        <Opponent playerName={playerName ?? ''} onClose={onClose} layout={layouts[variant]} />
      </motion.section>
    </Modal>
  );
}

/** Read anew each time the drawer opens. */
function Opponent({ playerName, onClose, layout }: { playerName: string; onClose: () => void; layout: Layout }) {
  // The drawer hands over an empty string where there is no name, and this turns it back into null
  // for the hook.
  const profile = useVillainProfile(playerName || null);
  if (profile.loading) return <DossierLoading />;
  if (profile.error) {
    return <Notice icon={TriangleAlert} title="Failed to load player data" text="Try again in a moment." />;
  }
  // Reached once loading is over and no error was reported, so a missing player here means that
  // none was found.
  if (!profile.player) {
    return <Notice icon={UserSearch} title="Player not found" text={`No stats found for "${playerName}"`} />;
  }
  // Called as a plain function, not rendered as a component. A hook used directly in a layout
  // would belong to Opponent and run after the early returns above, which breaks React's fixed
  // order of hooks; hooks belong in components that the layout renders.
  return layout({ ...profile, playerName, onClose });
}

const Notice = ({ icon: Icon, title, text }: { icon: typeof UserSearch; title: string; text: string }) => (
  <div className="grid h-full place-items-center bg-ground">
    <EmptyState picture={<Icon size={20} strokeWidth={1.75} aria-hidden />} title={title} text={text} />
  </div>
);

const DossierLoading = () => (
  <div role="status" aria-label="Loading dossier…" className="h-full space-y-4 bg-ground p-8">
    <LoadingShape className="h-24" />
    <LoadingShape className="h-64" />
    <LoadingShape className="h-40" />
  </div>
);

/** Opens the file that somebody asks for. Mounted once, at the root. */
export function PlayerDossierHost({ layouts }: { layouts: Layouts }) {
  const { isOpen, options } = playerDossier.useState();
  // The empty list ties this to mounting, not to each render. If host returns a function, React
  // runs it as the cleanup on unmount.
  useEffect(playerDossier.host, []);
  return (
    <PlayerDossierDrawer
      playerName={options?.playerName ?? null}
      variant={options?.variant}
      isOpen={isOpen}
      onClose={() => playerDossier.answer()}
      layouts={layouts}
    />
  );
}
