/*
 * Puts a header over the replayed hand, and offers the sign that stands in while an analysis is
 * starting. The workspace takes no hand as a prop: it reads the current one from the replay around
 * it for the header, and ReplayedHand reads the same replay for the table. Starting a new hand and
 * sharing are left to the callbacks.
 */
import { Plus, Share2, Sparkles } from 'lucide-react';
import { motion } from 'motion/react';
import { Button } from '../pieces/Button';
import { useReplay } from '../replay';
import { outside } from '../service/outside';
import { HandInfoHeader } from './HandInfoHeader';
import { ReplayedHand } from './ReplayedHand';

/**
 * With forceVertical neither callback can be reached, as ReplayedHand then leaves out the header
 * that holds both buttons.
 */
type HandAnalysisWorkspaceProps = {
  onNewHand: () => void;
  onShare: () => void;
  /** The upright table alone. */
  forceVertical?: boolean;
};

/** The hand of the replay around it, while its analysis is talked about beside it. */
export function HandAnalysisWorkspace({ onNewHand, onShare, forceVertical }: HandAnalysisWorkspaceProps) {
  // May be null. ReplayedHand then shows its empty state in place of header and table.
  const hand = useReplay(state => state.getCurrentHand());
  return (
    <ReplayedHand
      header={
        <header className="flex items-center justify-between gap-4">
          <HandInfoHeader selectedHand={hand} />
          <div className="flex">
            <Button look="quiet" icon={Plus} onClick={onNewHand}>
              New
            </Button>
            {outside.webSiteUrl && (
              <Button look="quiet" icon={Share2} onClick={onShare}>
                Share
              </Button>
            )}
          </div>
        </header>
      }
      forceVertical={forceVertical}
      className="max-w-[56rem]"
    />
  );
}

/** Until the first news of an analysis that was just asked for. */
export const AnalysisLaunchingState = () => (
  <motion.div
    role="status"
    initial={{ opacity: 0, y: 20 }}
    animate={{ opacity: 1, y: 0 }}
    exit={{ opacity: 0, y: -20 }}
    transition={{ duration: 0.3 }}
    className="flex flex-col items-center gap-3 py-12"
  >
    <motion.span
      animate={{ y: [0, -8, 0], rotate: [0, 5, -5, 0] }}
      transition={{ duration: 0.5, repeat: 2 }}
      className="grid size-14 place-items-center rounded-card bg-accent/15 text-accent"
    >
      <Sparkles size={20} strokeWidth={1.75} aria-hidden />
    </motion.span>
    <motion.p initial={{ opacity: 0 }} animate={{ opacity: 1 }} transition={{ delay: 0.2 }} className="type-small">
      Launching analysis...
    </motion.p>
  </motion.div>
);
