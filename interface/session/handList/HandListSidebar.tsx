import { ArrowLeft, PanelLeftClose } from 'lucide-react';
import { type KeyboardEvent, useEffect, useMemo, useState } from 'react';
import { flushSync } from 'react-dom';
import { enterMainList, MAIN_LIST, useMainList } from '../../kit/mainList';
import { rowByKey } from '../../kit/rows';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { EmptyState } from '../../pieces/EmptyState';
import { IconButton } from '../../pieces/IconButton';
import { Tabs } from '../../pieces/Tabs';
import { VirtualList } from '../../pieces/VirtualList';
import { replayMoves } from '../../table/replay/replayMoves';
import { replayStore, useReplay } from '../../table/replay/replayStore';
import { chosenHandId, leaveHand } from '../chosenHand';
import { useOpenSession } from '../openSession';
import { HAND_ROW_HEIGHT, HandListRow } from './HandListRow';
import { HandSortMenu } from './HandSortMenu';
import { handFilterTabs, listedHands } from './handList.view';
import { loadHandListWidth } from './handListWidth';
import { WidthHandle } from './WidthHandle';

type HandListSidebarProps = {
  isOpen: boolean;
  /** It lies over the table, until a hand is chosen. */
  isOver: boolean;
  onClose: () => void;
};

/** The hands of the session. The replay steps through them in the order in which they stand here. */
export function HandListSidebar({ isOpen, isOver, onClose }: HandListSidebarProps) {
  const hands = useOpenSession(state => state.hands);
  const hasAllHands = useOpenSession(state => state.hasAllHands);
  const lastId = useOpenSession(state => state.hand?.id);
  const chosenId = useReplay(chosenHandId);
  const filter = useReplay(replay => replay.handFilter);
  const sort = useReplay(replay => replay.handSort);
  const { setHandFilter, setNavOrderHandIds } = replayStore.getState();
  const tabs = useMemo(() => handFilterTabs(hands), [hands]);
  const listed = useMemo(() => listedHands(hands, filter, sort), [hands, filter, sort]);
  useEffect(() => setNavOrderHandIds(listed.map(({ id }) => id)), [listed, setNavOrderHandIds]);

  // The one row that is reached with Tab: where the keys have come to, or the hand on the table.
  const [reachedId, setReachedId] = useState<number | null>(null);
  useEffect(() => setReachedId(chosenId ?? lastId ?? null), [chosenId, lastId]);
  // In another order one begins at the top, unless a hand is on the table.
  const order = `${filter} ${sort}`;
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

  // Beside a hand on the table the replay has the keys, also that which would press the row.
  const hasKeys = chosenId === null || isOver;
  useMainList(isOpen && hasKeys);
  function onKeyDown(event: KeyboardEvent) {
    const next = hasKeys ? rowByKey(event.key, stopIndex, listed.length) : null;
    if (next !== null) {
      event.preventDefault();
      event.stopPropagation(); // below the list there may be a replay
      flushSync(() => setReachedId(listed[next]!.id));
      enterMainList();
    } else if (!hasKeys && event.key === ' ') {
      event.preventDefault();
      replayMoves.playPause(replayStore);
    }
  }

  const [widthPx, setWidthPx] = useState(loadHandListWidth);
  const [isDragged, setDragged] = useState(false);
  return (
    <aside
      aria-label="Hands"
      inert={!isOpen}
      className={classes(
        'shrink-0 overflow-hidden',
        isOver ? 'absolute inset-y-0 left-0 z-20 bg-ground shadow-raised' : 'relative',
        !isDragged && 'transition-[width,opacity] duration-300 motion-reduce:transition-none',
        isOpen ? 'border-line border-r' : 'opacity-0',
      )}
      style={{ width: isOpen ? widthPx : 0, maxWidth: isOver ? 'calc(100% - 48px)' : 'calc(100% - 380px)' }}
    >
      <div className="flex h-full min-w-[340px] flex-col">
        <header className="flex h-12 shrink-0 items-center gap-1 px-3">
          {chosenId === null ? (
            <h2 className="px-2 font-semibold">Hands</h2>
          ) : (
            <Button look="quiet" icon={ArrowLeft} className="h-8! px-2!" onClick={leaveHand}>
              Overview
            </Button>
          )}
          <span className="ml-auto" />
          <HandSortMenu />
          <IconButton icon={PanelLeftClose} label="Collapse sidebar" onClick={onClose} />
        </header>
        <Tabs label="Which hands" value={filter} onChange={setHandFilter} tabs={tabs} className="shrink-0 px-5" />
        {listed.length === 0 ? (
          <EmptyState
            title="No hands found"
            text="Adjust your filters"
            action={filter !== 'all' && <Button onClick={() => setHandFilter('all')}>Clear filters</Button>}
          />
        ) : (
          // biome-ignore lint/a11y/noStaticElementInteractions: hears its rows, which are buttons
          <div
            {...(isOpen && MAIN_LIST)}
            onKeyDown={onKeyDown}
            onClick={({ target }) => isOver && (target as Element).closest('li') && onClose()}
            className="@container min-h-0 flex-1"
          >
            <VirtualList
              key={order}
              label="Hands"
              items={listed}
              keyOf={({ id }) => id}
              rowHeight={HAND_ROW_HEIGHT}
              view={hasAllHands ? 'all' : `${hands.length} so far`}
              activeIndex={stopIndex}
              renderRow={(hand, index) => (
                <HandListRow hand={hand} isChosen={hand.id === chosenId} isTabStop={index === stopIndex} />
              )}
              className="h-full"
            />
          </div>
        )}
      </div>
      <WidthHandle widthPx={widthPx} onChange={setWidthPx} onDrag={setDragged} />
    </aside>
  );
}
