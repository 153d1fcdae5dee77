import { type KeyboardEvent, useEffect, useMemo, useState } from 'react';
import { flushSync } from 'react-dom';
import { takeKey } from '../../kit/keys';
import { enterMainList, MAIN_LIST, useMainList } from '../../kit/mainList';
import { rowByKey } from '../../kit/rows';
import { VirtualList } from '../../pieces/VirtualList';
import { replayStore, useReplay } from '../../replay/replayStore';
import { replayMoves } from '../../table/controls/replayMoves';
import { chosenHandId } from '../chosenHand';
import { useOpenSession } from '../openSession';
import type { SessionHand } from '../sessionHand';
import { HandListRow } from './HandListRow';
import { HAND_ROW_HEIGHT } from './handListSize';

type HandRowsProps = {
  hands: SessionHand[];
  /** Another one means that the player has asked for other rows. */
  order: string;
  isOpen: boolean;
  /** Beside a hand on the table the replay has the keys, also that which would press the row. */
  hasKeys: boolean;
};

/** Hands to choose from. The replay steps through them in the order in which they stand here. */
export function HandRows({ hands: listed, order, isOpen, hasKeys }: HandRowsProps) {
  const known = useOpenSession(state => state.hands.length);
  const hasAllHands = useOpenSession(state => state.hasAllHands);
  const lastId = useOpenSession(state => state.hand?.id);
  const chosenId = useReplay(chosenHandId);
  const { setNavOrderHandIds } = replayStore.getState();
  useEffect(() => setNavOrderHandIds(listed.map(({ id }) => id)), [listed, setNavOrderHandIds]);

  // The one row that is reached with Tab: where the keys have come to, or the hand on the table.
  const [reachedId, setReachedId] = useState<number | null>(null);
  useEffect(() => setReachedId(chosenId ?? lastId ?? null), [chosenId, lastId]);
  // In another order one begins at the top, unless a hand is on the table.
  const [lastOrder, setLastOrder] = useState(order);
  if (order !== lastOrder) {
    setLastOrder(order);
    if (chosenId === null) setReachedId(null);
  }
  // The first row keeps the keys also when a new hand comes before it.
  const firstId = hasAllHands ? listed[0]?.id : undefined;
  useEffect(() => {
    if (reachedId === null && firstId !== undefined) setReachedId(firstId);
  }, [reachedId, firstId]);
  const stopIndex = useMemo(
    () =>
      Math.max(
        0,
        listed.findIndex(({ id }) => id === reachedId),
      ),
    [listed, reachedId],
  );

  useMainList(isOpen && hasKeys);
  function onKeyDown(event: KeyboardEvent) {
    const next = hasKeys ? rowByKey(event.key, stopIndex, listed.length) : null;
    if (next !== null) {
      takeKey(event); // below the list there may be a replay
      flushSync(() => setReachedId(listed[next]!.id));
      enterMainList();
    } else if (!hasKeys && event.key === ' ') {
      takeKey(event);
      replayMoves.playPause(replayStore);
    }
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: hears its rows, which are buttons
    <div {...(isOpen && MAIN_LIST)} onKeyDown={onKeyDown} className="@container min-h-0 flex-1">
      <VirtualList
        key={order}
        label="Hands"
        items={listed}
        keyOf={({ id }) => id}
        rowHeight={HAND_ROW_HEIGHT}
        view={hasAllHands ? 'all' : `${known} so far`}
        activeIndex={stopIndex}
        renderRow={(hand, index) => (
          <HandListRow hand={hand} isChosen={hand.id === chosenId} isTabStop={index === stopIndex} />
        )}
        className="h-full"
      />
    </div>
  );
}
