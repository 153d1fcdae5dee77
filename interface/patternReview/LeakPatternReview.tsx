/*
 * Opens a window over the app in which the examples of one pattern are gone through. The index in
 * Review is the one state that says which example is shown: the commands, the strip and the list
 * set it, and the header, the loader and the table follow from it. The loaded hand goes on to
 * useReviewedHands for the mark in the header and to ExampleHand for the table.
 */
import { motion } from 'motion/react';
import { useState } from 'react';
import { COMMANDS } from '../../bridge/commands';
import { useCommands } from '../commands/useCommands';
import { leaveField } from '../kit';
import { useLastKnown } from '../kit/latest';
import { appear } from '../look/motion';
import { useMediaQuery } from '../look/useMediaQuery';
import type { PatternEntry } from '../patterns';
import { Modal } from '../pieces/Modal';
import { ExampleHand } from './ExampleHand';
import { PatternExampleList, PatternExampleStrip } from './PatternExamples';
import { PatternReviewHeader } from './PatternReviewHeader';
import { useReviewedHands } from './reviewedHands';
import { useExampleHand } from './useExampleHand';

type LeakPatternReviewProps = { entry: PatternEntry | null; onClose: () => void };

/** Over the whole window: the hands of a pattern, each right before the mistake. */
export function LeakPatternReview({ entry, onClose }: LeakPatternReviewProps) {
  const shown = useLastKnown(entry); // while it leaves
  return (
    <Modal isOpen={entry !== null} onClose={onClose} className="bg-black/70 p-3 backdrop-blur-sm">
      {shown && <Review {...shown} onClose={onClose} />}
    </Modal>
  );
}

function Review({ pattern, isPractice, onClose }: PatternEntry & { onClose: () => void }) {
  const examples = pattern.examples ?? [];
  const [index, setIndex] = useState(0);
  // A pattern without examples gives an empty object here. It carries no id, so the loader reports
  // a failure instead of reading anything.
  const example = examples[index] ?? {};
  const loaded = useExampleHand(example);
  // A drilled spot passes null, which leaves the header without a toggle, as does a hand that is
  // still loading.
  const reviewed = useReviewedHands(example.spotId ? null : loaded.hand);
  const hasRoomForList = useMediaQuery('(min-width: 1440px)');
  // Keeps the index within the examples: with five of them, going on from 4 asks for 5 and stays
  // at 4. With none the upper bound is -1, and the outer max lifts it to 0.
  const goTo = (next: number) => setIndex(Math.max(0, Math.min(examples.length - 1, next)));
  useCommands(COMMANDS.patternReview, {
    previousExample: () => goTo(index - 1),
    nextExample: () => goTo(index + 1),
  });
  // leaveField goes first, and the review closes only when it returns something falsy.
  useCommands(COMMANDS.tableCover, { close: () => leaveField() || onClose() });
  const list = { examples, activeIndex: index, onSelect: setIndex };

  return (
    <motion.section
      role="dialog"
      aria-modal
      aria-label={pattern.title ?? 'Pattern'}
      initial={{ y: 12 }}
      animate={{ y: 0 }}
      exit={{ y: 12 }}
      transition={{ ...appear.transition, duration: 0.22 }}
      className="flex min-w-0 flex-1 flex-col overflow-hidden rounded-card border border-line-strong bg-ground shadow-raised"
    >
      <PatternReviewHeader
        pattern={pattern}
        isPractice={isPractice}
        example={example}
        index={index}
        total={examples.length}
        reviewed={reviewed}
        onClose={onClose}
      />
      {!hasRoomForList && <PatternExampleStrip {...list} />}
      <div className="flex min-h-0 flex-1">
        {hasRoomForList && <PatternExampleList {...list} />}
        <ExampleHand example={example} {...loaded} />
      </div>
    </motion.section>
  );
}
