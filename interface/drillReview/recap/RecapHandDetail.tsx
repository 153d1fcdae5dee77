/*
 * Covers the report with one hand: a header that steps through the session, the hand itself, and
 * keys that step and leave as the buttons do. The outer component makes a replay store and puts it
 * around Detail, because the hooks inside take the store from that scope. useDrilledHand fills the
 * store and tells whether the hand is there, which also decides when the keys are registered anew.
 * A step to another hand changes the props alone, so one store serves until the detail closes.
 */
import { ArrowDown, ArrowLeft, ArrowUp, ChevronLeft, ChevronRight } from 'lucide-react';
import { useEffect, useState } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import { roundTo } from '../../../figures/rounding';
import { useCommands } from '../../commands/useCommands';
import { classes } from '../../look';
import { Button, IconButton, KeyCaps } from '../../pieces';
import { createReplay, ReplayScope, useReplayStore } from '../../replay';
import { DrilledHand } from '../hand/DrilledHand';
import { type ReadHands, useDrilledHand } from '../hand/useDrilledHand';
import { finiteOr, type JourneyEntry } from '../journey';

type RecapHandDetailProps = {
  activeEntry: JourneyEntry;
  activeIndex: number;
  total: number;
  readHands: ReadHands;
  onClose: () => void;
  onPrev: () => void;
  onNext: () => void;
};

/** One hand of the session in place of its report, on a replay of its own. */
export function RecapHandDetail(props: RecapHandDetailProps) {
  // The function itself is passed, so React calls it for the first render only. Calling it here
  // would make a store at every render and drop it.
  const [replay] = useState(createReplay);
  return (
    <ReplayScope replay={replay}>
      <Detail {...props} />
    </ReplayScope>
  );
}

/**
 * The rest, leave, holds the three callbacks that the header and the keys share.
 */
function Detail({ activeEntry, activeIndex, total, readHands, ...leave }: RecapHandDetailProps) {
  const loaded = useDrilledHand(activeEntry, readHands, '[DrillRecapPage] hand fetch failed:');
  const { onClose, onPrev, onNext } = leave;
  // Remembers what had the focus when the detail opened and gives it back on closing, without
  // scrolling the report away from where it was read. The list of dependencies stays empty: with
  // the entry in it, each step would run the cleanup and take the focus off the button just
  // pressed.
  useEffect(() => {
    const before = document.activeElement;
    return () => {
      if (before instanceof HTMLElement) before.focus({ preventScroll: true });
    };
  }, []);
  return (
    <section
      aria-label={`Hand ${activeIndex + 1}`}
      className="@container absolute inset-0 z-10 flex flex-col bg-ground"
    >
      <header className="type-small flex h-12 shrink-0 items-center gap-1 border-line border-b px-3">
        <Button look="quiet" icon={ArrowLeft} aria-label="Back to recap" onClick={onClose} className="h-8! px-2!">
          <span className="@max-[560px]:hidden">Back to recap</span>
        </Button>
        <IconButton
          icon={ChevronLeft}
          label="Previous hand"
          disabled={activeIndex === 0}
          onClick={onPrev}
          className="ml-2"
        />
        <span className="min-w-20 text-center font-medium">
          Hand {activeIndex + 1} / {total}
        </span>
        <IconButton icon={ChevronRight} label="Next hand" disabled={activeIndex === total - 1} onClick={onNext} />
        <Result bb={finiteOr(activeEntry.evDeltaBB, null)} />
        <span className="flex items-center gap-2 text-text-2 @max-[880px]:hidden">
          <KeyCaps keys={[COMMANDS.drillRecap.previousHand.keys[0], COMMANDS.drillRecap.nextHand.keys[0]]} />
          to navigate
        </span>
      </header>
      <DrilledHand {...loaded} />
      {/* The newest meaning of a key counts, and the controls of the replay come with its first hand. */}
      <HandKeys key={String(loaded.isReady)} {...leave} />
    </section>
  );
}

function HandKeys({ onClose, onPrev, onNext }: Pick<RecapHandDetailProps, 'onClose' | 'onPrev' | 'onNext'>) {
  const replay = useReplayStore();
  useCommands(COMMANDS.drillRecap, {
    previousHand: onPrev,
    nextHand: onNext,
    // Leaves one layer at a time: from the range view back to the table, and from any other view
    // out to the report. The view is read when the key is pressed, as this component doesn't
    // subscribe to it.
    leaveHand() {
      const { viewMode, setViewMode } = replay.getState();
      if (viewMode === 'range') setViewMode('table');
      else onClose();
    },
  });
  // Nothing to draw. It is a component of its own so that a changed key can mount it again, which
  // registers the commands after those that came with the hand.
  return null;
}

/** "+1.3bb", "0.0bb" */
function Result({ bb: exactBb }: { bb: number | null }) {
  // The empty span still grows, which keeps the hint about the keys at the right edge.
  if (exactBb === null) return <span className="flex-1" />;
  // Sign, colour and arrow go by the rounded figure: 0.04 becomes a plain 0.0bb and not a green
  // +0.0bb. A minus comes from toFixed, so only the plus is added by hand.
  const bb = roundTo(exactBb, 1);
  const Icon = bb > 0 ? ArrowUp : ArrowDown;
  return (
    <span
      className={classes(
        'flex flex-1 items-center justify-end gap-1 pr-3 font-semibold',
        bb > 0 && 'text-good',
        bb < 0 && 'text-bad',
      )}
    >
      {bb !== 0 && <Icon size={14} strokeWidth={2} aria-hidden />}
      {bb > 0 && '+'}
      {bb.toFixed(1)}bb
    </span>
  );
}
