/*
 * Holds the list column beside or over the table. The replay store says which view is shown: the
 * hands, the highlights or a review, and the header changes with it. The parent decides whether
 * the column is open and whether it lies over the table, while the width is kept here and stored
 * through handListSize. Closing only folds the column to width 0, so it stays mounted and keeps
 * its state.
 */
import { ArrowLeft, PanelLeftClose, X } from 'lucide-react';
import { useState } from 'react';
import { classes } from '../../look/classes';
import { IconButton } from '../../pieces/IconButton';
import { Tabs } from '../../pieces/Tabs';
import { WidthHandle } from '../../pieces/WidthHandle';
import { replayStore, useReplay } from '../../replay/replayStore';
import { chosenHandId, leaveHand } from '../chosenHand';
import type { ShownSession } from '../openSession';
import { useSessionAnalysis } from '../study/useSessionAnalysis';
import { HandSortMenu } from './HandSortMenu';
import { HandsView, ReviewView } from './HandsView';
import { HighlightsView } from './HighlightsView';
import { HAND_LIST_WIDTHS, loadHandListWidth, saveHandListWidth } from './handListSize';

type HandListSidebarProps = {
  session: ShownSession;
  isOpen: boolean;
  /** It lies over the table, until a hand is chosen. */
  isOver: boolean;
  onClose: () => void;
};

/** The hands of the session, its key moments, or the hands that something in the overview is about. */
export function HandListSidebar({ session, isOpen, isOver, onClose }: HandListSidebarProps) {
  const hasHand = useReplay(chosenHandId) !== null;
  const view = useReplay(replay => replay.sidebarViewMode);
  // The loader is passed uncalled, so the stored width is read once, on mount. Dragging then
  // changes only this state, and onKeep does the storing.
  const [widthPx, setWidthPx] = useState(loadHandListWidth);
  // The width transition is off during a drag, or the edge would trail the pointer by up to 300
  // ms.
  const [isDragged, setDragged] = useState(false);
  // With a hand on the table the keys belong to the table, unless the list lies over it.
  const hasKeys = !hasHand || isOver;
  // The stored width may be more than fits. In a parent of 900px a width of 600 is cut to 520
  // beside the table, as 380px stay free, but is kept whole over it, where the limit is 852. While
  // closed, inert keeps the hidden rows from focus and clicks. A press on a row reaches the row's
  // own handler first and then bubbles up to close a list that lies over the table.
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
      {/* biome-ignore lint/a11y/noStaticElementInteractions: hears its rows, which are buttons */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: a key that presses a row is a click, too */}
      <div
        onClick={({ target }) => isOver && (target as Element).closest('li') && onClose()}
        className="flex h-full min-w-[340px] flex-col"
      >
        <header className="@container flex h-12 shrink-0 items-center gap-1 px-3">
          {view === 'insight_review' ? (
            <ReviewTitle />
          ) : (
            <>
              {hasHand && <IconButton icon={ArrowLeft} label="Overview" onClick={leaveHand} />}
              <ViewTabs session={session} />
            </>
          )}
          <span className="ml-auto" />
          {view === 'hands' && <HandSortMenu />}
          <IconButton icon={PanelLeftClose} label="Collapse sidebar" onClick={onClose} />
        </header>
        {view === 'hands' && <HandsView isOpen={isOpen} hasKeys={hasKeys} />}
        {view === 'timeline' && <HighlightsView session={session} hasKeys={isOpen && hasKeys} />}
        {view === 'insight_review' && <ReviewView isOpen={isOpen} hasKeys={hasKeys} onLeave={leaveHand} />}
      </div>
      <WidthHandle
        label="Resize the hand list"
        {...HAND_LIST_WIDTHS}
        widthPx={widthPx}
        onChange={setWidthPx}
        onKeep={saveHandListWidth}
        onDrag={setDragged}
      />
    </aside>
  );
}

function ViewTabs({ session }: { session: ShownSession }) {
  const view = useReplay(replay => replay.sidebarViewMode);
  const moments = useReplay(replay => replay.milestones.length);
  // Only the analyzing step makes the tab pulse, not the upload before it.
  const { status } = useSessionAnalysis(session);
  // Without moments the count is left out instead of shown as 0. The pulse is tied to the last
  // button, so Highlights has to stay the last tab.
  return (
    <Tabs
      label="What is listed"
      value={view}
      onChange={replayStore.getState().setSidebarViewMode}
      tabs={[
        { value: 'hands', label: 'Hands' },
        { value: 'timeline', label: 'Highlights', ...(moments > 0 && { count: moments }) },
      ]}
      className={classes(
        'border-b-0! px-2',
        status === 'analyzing' && '[&_button:last-child>span:first-of-type]:animate-pulse',
      )}
    />
  );
}

/**
 * Closing goes through leaveHand, which ends the review and also takes a chosen hand off the
 * table.
 */
const ReviewTitle = () => (
  <>
    <IconButton icon={X} label="Close insight review" onClick={leaveHand} />
    <h2 className="truncate font-semibold">{useReplay(replay => replay.insightReviewLabel)}</h2>
  </>
);
