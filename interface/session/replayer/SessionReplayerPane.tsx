import { type RefObject, useEffect, useRef, useState } from 'react';
import { COMMANDS } from '../../../bridge/commands';
import { useCommands } from '../../commands/useCommands';
import { FailedState } from '../../pieces/FailedState';
import { useReplayKeys } from '../../table/replay/replayMoves';
import { useReplay } from '../../table/replay/replayStore';
import { chosenHandId, leaveHand } from '../chosenHand';
import { useOpenSession } from '../openSession';
import { ReplayedHand } from './ReplayedHand';

/** The chosen hand, and the keys that replay it. */
export function SessionReplayerPane() {
  const pane = useRef<HTMLElement>(null);
  const chosenId = useReplay(chosenHandId);
  const isOnTable = useReplay(replay => replay.hand !== null);
  const hand = useOpenSession(state => state.hand);
  const isBroken = useOpenSession(state => state.brokenHandId === chosenId);
  const [isTableOnly, setTableOnly] = useState(false);
  useReplayKeys();
  useCommands(COMMANDS.sessionHand, { leaveHand, toggleTableOnly: () => setTableOnly(!isTableOnly) });
  useFocusWithin(pane, chosenId);

  return (
    <section ref={pane} tabIndex={-1} aria-label="Hand" className="@container flex h-full flex-col outline-none">
      {isBroken && <BrokenHand />}
      {!isBroken && hand && isOnTable && <ReplayedHand hand={hand} isTableOnly={isTableOnly} />}
    </section>
  );
}

const BrokenHand = () => (
  <div className="m-auto">
    <FailedState title="This hand can't be read" text="The others are not affected. Choose one from the list." />
  </div>
);

/** Space then plays the hand, and presses no row of the list again. In the end the focus goes back to where it was. */
function useFocusWithin(pane: RefObject<HTMLElement | null>, chosenId: number | null) {
  useEffect(() => {
    const before = document.activeElement as HTMLElement | null;
    return () => before?.focus();
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: for each chosen hand anew
  useEffect(() => {
    if (!pane.current!.contains(document.activeElement)) pane.current!.focus({ preventScroll: true });
  }, [chosenId]);
}
