import { type RefObject, useEffect, useRef, useState } from 'react';
import { useKeys } from '../../app/keys';
import { classes } from '../../app/look/classes';
import { FailedState } from '../../app/pieces/FailedState';
import { PokerTable } from '../../table/PokerTable';
import { ReplayControls } from '../../table/replay/ReplayControls';
import { useReplay } from '../../table/replay/replayStore';
import { chosenHandId, leaveHand } from '../chosenHand';
import { useOpenSession } from '../openSession';
import { HandHeader } from './HandHeader';
import { HandNotes } from './HandNotes';
import { ReplayerFooter } from './ReplayerFooter';

/** The chosen hand on the table, with its tags and notes. */
export function SessionReplayerPane() {
  const pane = useRef<HTMLElement>(null);
  const chosenId = useReplay(chosenHandId);
  const isOnTable = useReplay(replay => replay.hand !== null);
  const { hand, brokenHandId } = useOpenSession(state => state);
  const [hasNotes, setHasNotes] = useState(true);
  const [isTableOnly, setTableOnly] = useState(false);
  const toggleTableOnly = () => setTableOnly(!isTableOnly);
  useKeys({ Escape: leaveHand, c: toggleTableOnly, C: toggleTableOnly });
  useFocusWithin(pane, chosenId);

  const content = () => {
    if (brokenHandId === chosenId) return <BrokenHand />;
    if (!hand || !isOnTable) return null; // it is being read
    return (
      <>
        {!isTableOnly && <HandHeader hand={hand} hasNotes={hasNotes} onToggleNotes={() => setHasNotes(!hasNotes)} />}
        <div className="flex min-h-0 flex-1 flex-col overflow-y-auto @min-[1000px]:flex-row">
          <div className="flex min-w-0 flex-1 flex-col px-4">
            <div
              className={classes(
                'flex min-h-[340px] flex-1 flex-col justify-center pt-4',
                !isTableOnly && '@min-[640px]:[container-type:size]',
              )}
            >
              {/* No higher than its room. A narrow one stands upright, and scrolls. */}
              <div className="mx-auto w-full" style={{ maxWidth: isTableOnly ? undefined : '170cqh' }}>
                <PokerTable showControls={false} playerScale="default" forceVertical={isTableOnly} />
              </div>
            </div>
            {!isTableOnly && <ReplayControls />}
          </div>
          {hasNotes && !isTableOnly && <HandNotes key={hand.id} hand={hand} />}
        </div>
        {!isTableOnly && <ReplayerFooter />}
      </>
    );
  };
  return (
    <section ref={pane} tabIndex={-1} aria-label="Hand" className="@container flex h-full flex-col outline-none">
      {content()}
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
