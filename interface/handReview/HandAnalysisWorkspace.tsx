import { Plus, Share2, Sparkles } from 'lucide-react';
import { AnimatePresence, motion } from 'motion/react';
import { useEffect } from 'react';
import { Button } from '../pieces/Button';
import { EmptyState } from '../pieces/EmptyState';
import { type ReplayHand, useReplay, useReplayStore } from '../replay';
import { outside } from '../service/outside';
import { RangesButton } from '../study';
import { gameOf, HandInfoChips, PokerTable, ReplayControls } from '../table';

type HandAnalysisWorkspaceProps = {
  onNewHand: () => void;
  onShare: () => void;
  /** The upright table alone. */
  forceVertical?: boolean;
};

/** The hand of the replay around it, large, while its analysis is talked about beside it. */
export function HandAnalysisWorkspace({ onNewHand, onShare, forceVertical = false }: HandAnalysisWorkspaceProps) {
  const replay = useReplayStore();
  const hand = useReplay(state => state.getCurrentHand());
  // biome-ignore lint/correctness/useExhaustiveDependencies: with another hand, not with another record of the same one
  useEffect(() => replay.getState().setAnalysisData(hand?.analysis ?? null), [replay, hand?._id]);
  if (!hand) {
    return (
      <EmptyState title="No Hand Selected" text="Choose a hand from the timeline to start replay" className="py-24!" />
    );
  }
  return (
    <div className="@container flex h-full flex-col gap-3 p-4">
      {!forceVertical && (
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
      )}
      <div className="relative min-h-0 flex-1">
        <AnimatePresence mode="wait" initial={false}>
          <motion.div
            key={hand._id}
            initial={{ opacity: 0, x: 30 }}
            animate={{ opacity: 1, x: 0 }}
            exit={{ opacity: 0, x: -30 }}
            transition={{ duration: 0.2, ease: [0.4, 0, 0.2, 1] }}
            className="mx-auto h-full max-w-[56rem]"
          >
            <PokerTable showControls={false} fitsHeight forceVertical={forceVertical} />
          </motion.div>
        </AnimatePresence>
        {/* Where the workspace is wide enough, the corner is free beside the rounded table. */}
        <div className="absolute bottom-0 left-0 hidden @min-[40rem]:block">
          <RangesButton />
        </div>
      </div>
      {!forceVertical && (
        <div>
          <ReplayControls />
          <div className="flex justify-center @min-[40rem]:hidden">
            <RangesButton />
          </div>
        </div>
      )}
    </div>
  );
}

/** The blinds of the hand's own flags win over those of its header. */
export function HandInfoHeader({ selectedHand }: { selectedHand: ReplayHand | null }) {
  if (!selectedHand) return null;
  const { header, info } = selectedHand;
  const own = info as { sb?: number; bb?: number } | undefined;
  return (
    <HandInfoChips
      inline
      handInfo={{
        ...info,
        ...gameOf(header),
        sb: own?.sb || header?.sb || 0,
        bb: own?.bb || header?.bb || 0,
      }}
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
