/*
 * Shows one graded hand of a session in a modal and lets the player step to its neighbours. The
 * open hand is owned by the parent: a step only reports an id through onSelect, and the new handId
 * comes back as a new index. The replay store and the map of read hands are made when the modal
 * opens and last until it closes, while the hand inside them changes.
 */
import { ChevronLeft, ChevronRight, X } from 'lucide-react';
import { motion } from 'motion/react';
import { useState } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import { useCommands } from '../../commands/useCommands';
import { leaveField } from '../../kit';
import { appear } from '../../look';
import { IconButton } from '../../pieces';
import { Modal } from '../../pieces/Modal';
import { createReplay, ReplayScope, useReplay } from '../../replay';
import { finiteOr, type JourneyEntry } from '../journey';
import { DrilledHand } from './DrilledHand';
import { HandScoreRing } from './HandScoreRing';
import { useDrilledHand } from './useDrilledHand';

type DrillPlayHandModalProps = {
  /** All graded hands of the session. */
  journeyEntries: readonly JourneyEntry[];
  /** The open one. Null for none. */
  handId: string | null;
  onSelect: (handId: string) => void;
  onClose: () => void;
};

/** An earlier hand, over the one that is played. It has a replay of its own, so that one goes on where it was. */
export const DrillPlayHandModal = ({ journeyEntries, handId, ...actions }: DrillPlayHandModalProps) => {
  // An id that no entry carries gives -1. The modal is then closed and no replay is mounted.
  const index = journeyEntries.findIndex(entry => entry.handId === handId);
  return (
    <Modal
      isOpen={index >= 0}
      onClose={actions.onClose}
      className="items-center justify-center bg-black/70 backdrop-blur-sm"
    >
      {index >= 0 && <OwnReplay journeyEntries={journeyEntries} index={index} {...actions} />}
    </Modal>
  );
};

/**
 * The index must point at an entry, which holds because OwnReplay is rendered only from 0 upwards.
 */
type ReviewProps = Omit<DrillPlayHandModalProps, 'handId'> & { index: number };

function OwnReplay(props: ReviewProps) {
  // The function itself is passed, so React calls it for the first render only. Stepping to
  // another hand keeps the same store.
  const [replay] = useState(createReplay);
  return (
    <ReplayScope replay={replay}>
      <Review {...props} />
    </ReplayScope>
  );
}

function Review({ journeyEntries, index, onSelect, onClose }: ReviewProps) {
  const entry = journeyEntries[index]!;
  // One map serves every hand that is opened until the modal closes. Made outside of state, it
  // would be new and empty at each render.
  const [readHands] = useState(() => new Map());
  const loaded = useDrilledHand(entry, readHands, '[DrillPlayHandModal] fetch failed:');
  // Until the load is ready the replay may still hold the hand before, whose headline and score
  // would stand over the wrong hand. The header uses the journey entry meanwhile.
  const analysis = useReplay(({ analysisData }) => (loaded.isReady ? analysisData : null));
  const score = finiteOr(analysis?.handScore, finiteOr(entry.handScore, null));
  // A place outside the list, such as -1 before the first hand, gives no id and nothing happens.
  // The commands rely on this, as they are not disabled at the ends like the buttons.
  const goTo = (place: number) => {
    const { handId } = journeyEntries[place] ?? {};
    if (handId) onSelect(handId);
  };
  useCommands(COMMANDS.drillHandReview, {
    previousHand: () => goTo(index - 1),
    nextHand: () => goTo(index + 1),
    close() {
      // When leaveField returns true the command ends there, and it takes another one to close the
      // modal.
      if (!leaveField()) onClose();
    },
  });

  return (
    <motion.section
      role="dialog"
      aria-modal
      aria-label="Hand review"
      {...appear}
      className="flex h-[96%] w-[98%] max-w-[1800px] flex-col overflow-hidden rounded-card border border-line-strong bg-ground shadow-raised"
    >
      <header className="flex h-14 shrink-0 items-center gap-1 border-line border-b px-3">
        <IconButton icon={X} label="Close hand" onClick={onClose} />
        <IconButton
          icon={ChevronLeft}
          label="Previous hand"
          disabled={index === 0}
          onClick={() => goTo(index - 1)}
          className="ml-2"
        />
        <span className="type-small min-w-20 text-center font-medium">
          Hand {index + 1} / {journeyEntries.length}
        </span>
        <IconButton
          icon={ChevronRight}
          label="Next hand"
          disabled={index === journeyEntries.length - 1}
          onClick={() => goTo(index + 1)}
        />
        <h2 className="mx-3 min-w-0 flex-1 truncate font-semibold">{analysis?.headline ?? entry.headline}</h2>
        <HandScoreRing score={score} size={36} pending={score === null && !loaded.isReady} />
      </header>
      <DrilledHand {...loaded} />
    </motion.section>
  );
}
