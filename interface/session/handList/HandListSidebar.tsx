import { ArrowLeft, PanelLeftClose } from 'lucide-react';
import { type KeyboardEvent, useEffect, useMemo, useState } from 'react';
import { classes } from '../../look/classes';
import { Button } from '../../pieces/Button';
import { EmptyState } from '../../pieces/EmptyState';
import { IconButton } from '../../pieces/IconButton';
import { Tabs } from '../../pieces/Tabs';
import { VirtualList } from '../../pieces/VirtualList';
import { replayStore, useReplay } from '../../table/replay/replayStore';
import { chooseHand, chosenHandId, leaveHand } from '../chosenHand';
import { useOpenSession } from '../openSession';
import { HAND_ROW_HEIGHT, HandListRow } from './HandListRow';
import { HandSortMenu } from './HandSortMenu';
import { handFilterTabs, listedHands } from './handList.view';
import { loadHandListWidth } from './handListWidth';
import { WidthHandle } from './WidthHandle';

/** The hands of the session. The replay steps through them in the order in which they stand here. */
export function HandListSidebar({ isOpen, onClose }: { isOpen: boolean; onClose: () => void }) {
  const hands = useOpenSession(state => state.hands);
  const lastId = useOpenSession(state => state.hand?.id);
  const chosenId = useReplay(chosenHandId);
  const filter = useReplay(replay => replay.handFilter);
  const sort = useReplay(replay => replay.handSort);
  const { setHandFilter, setNavOrderHandIds } = replayStore.getState();
  const tabs = useMemo(() => handFilterTabs(hands), [hands]);
  const listed = useMemo(() => listedHands(hands, filter, sort), [hands, filter, sort]);
  useEffect(() => setNavOrderHandIds(listed.map(({ id }) => id)), [listed, setNavOrderHandIds]);

  // The one row that is reached with Tab.
  const stopId = chosenId ?? lastId;
  const stopIndex = useMemo(
    () =>
      Math.max(
        0,
        listed.findIndex(({ id }) => id === stopId),
      ),
    [listed, stopId],
  );

  // While a hand is open the replay hears these keys.
  function moveByKeys(event: KeyboardEvent) {
    const next = listed[stopIndex + (STEPS.get(event.key) ?? Number.NaN)];
    if (chosenId !== null || !next) return;
    event.preventDefault();
    chooseHand(next.id);
  }

  const [widthPx, setWidthPx] = useState(loadHandListWidth);
  const [isDragged, setDragged] = useState(false);
  return (
    <aside
      aria-label="Hands"
      inert={!isOpen}
      className={classes(
        'relative shrink-0 overflow-hidden',
        !isDragged && 'transition-[width,opacity] duration-300 motion-reduce:transition-none',
        isOpen ? 'border-line border-r' : 'opacity-0',
      )}
      style={{ width: isOpen ? widthPx : 0, maxWidth: 'calc(100% - 380px)' }}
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
          // biome-ignore lint/a11y/noStaticElementInteractions: hears the keys of its rows, which are buttons
          <div onKeyDown={moveByKeys} className="@container min-h-0 flex-1">
            <VirtualList
              label="Hands"
              items={listed}
              keyOf={({ id }) => id}
              rowHeight={HAND_ROW_HEIGHT}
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

const STEPS = new Map([
  ['ArrowDown', 1],
  ['ArrowUp', -1],
]);
