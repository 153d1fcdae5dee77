/*
 * Decides what the pane of the chosen hand shows: a notice when the hand can't be read, the
 * replayed hand when it is ready, or nothing. It measures its own width for the layout inside,
 * registers the keys and commands, and holds whether the table stands alone.
 */
import { type RefObject, useEffect, useRef, useState } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import { useCommands } from '../../commands/useCommands';
import { useSize } from '../../look/useSize';
import { FailedState } from '../../pieces/FailedState';
import { useReplay } from '../../replay/replayStore';
import { useReplayKeys } from '../../table/controls/replayMoves';
import { chosenHandId, leaveHand } from '../chosenHand';
import { useOpenSession } from '../openSession';
import { ReplayedHand } from './ReplayedHand';

/** The chosen hand, and the keys that replay it. */
export function SessionReplayerPane() {
  const pane = useRef<HTMLElement>(null);
  const chosenId = useReplay(chosenHandId);
  // The row and the replay store are filled separately, so both are checked before the hand is
  // drawn.
  const isOnTable = useReplay(replay => replay.hand !== null);
  const hand = useOpenSession(state => state.hand);
  const isBroken = useOpenSession(state => state.brokenHandId === chosenId);
  // Held here and not in the hand, so the choice lasts from one hand to the next while the pane
  // stays mounted.
  const [isTableOnly, setTableOnly] = useState(false);
  const { widthPx } = useSize(pane);
  useReplayKeys();
  const toggleTableOnly = () => setTableOnly(!isTableOnly);
  // One of the two ways to leave has a handler at a time, the other is null. With the table alone,
  // leaving goes back to the full view first and not out of the hand.
  useCommands(COMMANDS.sessionHand, {
    leaveHand: isTableOnly ? null : leaveHand,
    leaveTableOnly: isTableOnly ? toggleTableOnly : null,
    toggleTableOnly,
  });
  useFocusWithin(pane, chosenId);

  return (
    <section ref={pane} tabIndex={-1} aria-label="Hand" className="@container flex h-full flex-col outline-none">
      {isBroken && <BrokenHand />}
      {!isBroken && hand && isOnTable && (
        <ReplayedHand hand={hand} paneWidthPx={widthPx} isTableOnly={isTableOnly} onLeaveTableOnly={toggleTableOnly} />
      )}
    </section>
  );
}

const BrokenHand = () => (
  <div className="m-auto">
    <FailedState title="This hand can't be read" text="The others are not affected. Choose one from the list." />
  </div>
);

/** Space then plays the hand, and presses no row of the list again. */
function useFocusWithin(pane: RefObject<HTMLElement | null>, chosenId: number | null) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each chosen hand anew
  useEffect(() => {
    // Focus that is already inside the pane is left alone, so a field in use does not lose it. The
    // section can take focus because of its tabIndex of -1, and it is rendered in each state, so
    // the ref is set when the effect runs.
    if (!pane.current!.contains(document.activeElement)) pane.current!.focus({ preventScroll: true });
  }, [chosenId]);
}
