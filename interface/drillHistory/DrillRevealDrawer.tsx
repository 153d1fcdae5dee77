import { ChevronLeft, ChevronRight, X } from 'lucide-react';
import { motion } from 'motion/react';
import { useCallback, useMemo } from 'react';
import type { DrillAttempt } from '../../bridge/service';
import type { DrillSpot } from '../../drills/drillSpot';
import { gradeSpotAnswer } from '../../drills/grading';
import { drillSpotToReplayHand } from '../../drills/spotHand';
import { DrillResultPanel, SpotStory, SpotSummaryCard } from '../drillSpots';
import { standsAtRight, useKeys } from '../kit';
import { useLoaded } from '../kit/latest';
import { drawer } from '../look';
import { IconButton } from '../pieces';
import { FailedState } from '../pieces/FailedState';
import { LoadingShape } from '../pieces/LoadingShape';
import { Modal } from '../pieces/Modal';
import { createReplay, ReplayScope } from '../replay';
import { apiClient } from '../service';
import { PokerTable } from '../table';
import { timeOfDay } from './AttemptGroup';
import conceptShortLabels from './data/conceptShortLabels.json';
import { slugInWords } from './dayBrief.view';

type DrillRevealDrawerProps = {
  /** In the order in which the arrows lead through them. */
  attempts: DrillAttempt[];
  revealed: DrillAttempt | null;
  onReveal: (attempt: DrillAttempt | null) => void;
};

const SHORT_LABELS = new Map(Object.entries(conceptShortLabels));

/** An answered spot as it was dealt, with the verdict that was given then. */
export const DrillRevealDrawer = ({ attempts, revealed, onReveal }: DrillRevealDrawerProps) => (
  <Modal isOpen={revealed !== null} onClose={() => onReveal(null)} className="justify-end bg-black/60 backdrop-blur-sm">
    {revealed && <Revealed attempts={attempts} attempt={revealed} onReveal={onReveal} />}
  </Modal>
);

type RevealedProps = Omit<DrillRevealDrawerProps, 'revealed'> & { attempt: DrillAttempt };

function Revealed({ attempts, attempt, onReveal }: RevealedProps) {
  const { spotId, concept = '', street, createdAt } = attempt;
  const place = attempts.findIndex(({ _id }) => _id === attempt._id);
  const [previous, next] = [attempts[place - 1], attempts[place + 1]];
  useKeys({
    ArrowLeft: () => previous && onReveal(previous),
    ArrowRight: () => next && onReveal(next),
  });
  const { data: spot, error } = useLoaded(useCallback(() => readSpot(spotId), [spotId]));
  const label = SHORT_LABELS.get(concept) ?? (slugInWords(concept) || 'Drill');
  const time = [timeOfDay(createdAt), attempts.length > 1 && `${place + 1} of ${attempts.length}`];

  return (
    <motion.section
      ref={standsAtRight}
      role="dialog"
      aria-modal
      aria-label={label}
      initial={{ x: '100%' }}
      animate={{ x: 0 }}
      exit={{ x: '100%' }}
      transition={drawer}
      className="flex h-full w-full max-w-[1720px] flex-col border-line-strong border-l bg-ground shadow-raised lg:w-[96%]"
    >
      <header className="flex h-14 shrink-0 items-center gap-1 border-line border-b pr-3 pl-6">
        <div className="min-w-0 flex-1">
          <h2 className="truncate font-semibold leading-5">
            {label} <span className="text-text-2">· {street?.toLowerCase() ?? 'spot'}</span>
          </h2>
          <p className="text-[12px] text-text-2 leading-[18px]">{time.filter(Boolean).join(' · ')}</p>
        </div>
        <IconButton
          icon={ChevronLeft}
          label="Previous attempt"
          disabled={!previous}
          onClick={() => onReveal(previous!)}
        />
        <IconButton icon={ChevronRight} label="Next attempt" disabled={!next} onClick={() => onReveal(next!)} />
        <IconButton icon={X} label="Close" onClick={() => onReveal(null)} />
      </header>
      {error ? (
        <FailedState title="Could not load this spot." className="py-24!" />
      ) : spot ? (
        <RevealedSpot key={spot._id} spot={spot} attempt={attempt} />
      ) : (
        <div className="flex min-h-0 flex-1 gap-6 p-6">
          <LoadingShape className="flex-1 rounded-card!" />
          <LoadingShape className="w-[420px] rounded-card! max-lg:hidden" />
        </div>
      )}
    </motion.section>
  );
}

const readSpot = async (spotId: string) =>
  (await apiClient.get(`/v1/drill/${encodeURIComponent(spotId)}/hydrate`)).data;

function RevealedSpot({ spot, attempt }: { spot: DrillSpot; attempt: DrillAttempt }) {
  const { selectedAction, selectedSizeBB, sizingResult } = attempt;
  const { isAllIn } = gradeSpotAnswer(spot, selectedAction, selectedSizeBB);
  const replay = useMemo(() => {
    const made = createReplay();
    const hand = drillSpotToReplayHand(spot);
    made.getState().initializeWithHand(hand, [hand]);
    made.getState().setCurrentActionIndex(Math.max(0, (hand.actionScript?.length ?? 0) - 1));
    return made;
  }, [spot]);
  return (
    <div className="grid min-h-0 flex-1 max-lg:overflow-y-auto lg:grid-cols-[minmax(0,1fr)_420px] xl:grid-cols-[240px_minmax(0,1fr)_460px] 2xl:grid-cols-[280px_minmax(0,1fr)_500px]">
      <SpotSummaryCard spot={spot} className="p-6 max-xl:hidden" />
      <div className="flex min-h-0 flex-col gap-4 p-4 max-lg:h-[420px]">
        <SpotStory spot={spot} animate={false} className="mx-auto max-w-[720px]" />
        <div className="min-h-0 flex-1">
          <ReplayScope replay={replay}>
            <PokerTable showControls={false} fitsHeight forceHorizontal />
          </ReplayScope>
        </div>
      </div>
      <div className="border-line p-6 max-lg:border-t lg:overflow-y-auto lg:border-l">
        <DrillResultPanel
          spot={spot}
          selectedAction={{ action: selectedAction, sizeBB: selectedSizeBB, sizingResult, isAllIn }}
          frozenResult={attempt}
        />
      </div>
    </div>
  );
}
