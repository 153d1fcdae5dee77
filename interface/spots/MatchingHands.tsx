/*
 * Shows the stored hands that match a spot, its filters and perhaps one hand class, in a panel
 * that can be hidden, small or large. useSpotHands supplies the rows page by page; HandsInReach
 * watches the end of the scrolled list and calls loadMore as it comes near. A click on a row puts
 * its hand id into local state, which opens the drawer, and the drawer changes that same id as it
 * moves on. The size and the hand class belong to the parent and are only reported back.
 */
import { ChevronUp, X } from 'lucide-react';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import type { HeroSpotHand } from '../../bridge/requests';
import type { DecisionSpot } from '../../insights/spots/decisionSpots';
import { Button } from '../pieces/Button';
import { moveByArrows } from '../pieces/chooseByArrows';
import { IconButton } from '../pieces/IconButton';
import { OpenMark } from '../pieces/OpenMark';
import { MatchingHandRow, MatchingHandsHead } from './MatchingHandRow';
import { SpotHandDrawer } from './SpotHandDrawer';
import { type SpotFilters, useSpotHands } from './spotData';

/**
 * Small and large differ in the height of the scrolling part. Hidden takes the list out but leaves
 * the header, from which it can be brought back.
 */
export type ListSize = 'hidden' | 'small' | 'large';
type MatchingHandsProps = {
  spot: DecisionSpot;
  filters: SpotFilters;
  /**
   * Null means that hands of all classes are listed, and the button that clears the class is then
   * absent.
   */
  handClass: string | null;
  onClearClass: () => void;
  size: ListSize;
  setSize: (size: ListSize) => void;
};

/** The hands behind the figures. One of them opens over the screen, and arrows lead on from there. */
export function MatchingHands({ spot, filters, handClass, onClearClass, size, setSize }: MatchingHandsProps) {
  const panel = useRef<HTMLElement>(null);
  const { rows, rowsTotal, spotFactTotal, reading, hasMore, loadMore } = useSpotHands(spot, filters, handClass, panel);
  const isHidden = size === 'hidden';
  const isExpanded = size === 'large';
  // An id and not a place in the list, so it still means the same hand when further pages make the
  // list longer. Null keeps the drawer closed.
  const [openHandId, setOpenHandId] = useState<number | null>(null);
  // Matches that are counted but have no stored hand to list: with 1,260 matches and 1,250 rows,
  // 10 are told as archived. Both are totals, so the number doesn't depend on how many pages are
  // loaded.
  const archived = spotFactTotal - rowsTotal;

  // A check-raise and the shove after it are two rows of one hand. The arrows lead to another hand.
  const handIds = [...new Set(rows.map(({ handId }) => handId))];

  // A click on the heading turns small into large and both other sizes into small, so it also
  // brings back a hidden list. The drawer stands outside the hidden part, so an open hand survives
  // the hiding of the list. A new spot or hand class changes the key of HandsInReach, which builds
  // it anew and thereby starts the scrolling at the top.
  return (
    <section ref={panel} aria-label="Matching hands" className="shrink-0 border-line border-t bg-raised">
      <header className="flex h-11 items-center gap-3 px-6 low:h-9 low:px-4">
        <button
          type="button"
          aria-expanded={isExpanded}
          onClick={() => setSize(size === 'small' ? 'large' : 'small')}
          className="flex h-8 flex-1 items-center gap-3 rounded text-left"
        >
          <span className="font-semibold text-[14px]">Matching Hands</span>
          {rowsTotal > 0 && !isHidden && (
            <span className="type-small text-text-2 tabular-nums">
              {rows.length} of {rowsTotal.toLocaleString()}
            </span>
          )}
          {archived > 0 && (
            <span
              className="type-small text-caution"
              title={`${archived} matching spot rows have no backing hand in the database.`}
            >
              ({archived} archived)
            </span>
          )}
          {/* The list grows upwards. */}
          <OpenMark isOpen={!isExpanded} className="ml-auto text-text-2" />
        </button>
        {handClass && (
          <button
            type="button"
            onClick={onClearClass}
            aria-label={`All hands, not only ${handClass}`}
            className="flex h-7 items-center gap-1.5 rounded-full bg-accent/15 px-3 font-mono text-[12px] text-accent"
          >
            {handClass}
            <X size={13} strokeWidth={2} aria-hidden />
          </button>
        )}
        <IconButton
          icon={isHidden ? ChevronUp : X}
          label={isHidden ? 'Show hands' : 'Hide hands'}
          onClick={() => setSize(isHidden ? 'small' : 'hidden')}
          className="-mr-2"
        />
      </header>
      {!isHidden && (
        <HandsInReach
          key={`${spot.slug} ${handClass}`}
          heightPx={isExpanded ? 400 : 120}
          hasMore={hasMore}
          loadMore={loadMore}
        >
          <MatchingHandsHead />
          {rows.length === 0 && reading === null && (
            <p className="type-small px-6 py-3 text-text-2 low:px-4">No matching hands for this spot.</p>
          )}
          {rows.map((hand, index) => (
            <MatchingHandRow
              key={`${hand.handId} ${placeInHand(rows, index)}`}
              hand={hand}
              onOpen={() => setOpenHandId(hand.handId)}
            />
          ))}
          {reading === 'running' && <p className="type-small px-6 py-2 text-text-2 low:px-4">Loading more…</p>}
          {reading === 'failed' && (
            <p className="type-small flex items-center gap-3 px-6 py-2 text-text-2 low:px-4">
              These hands can't be read right now.
              <Button onClick={loadMore}>Try again</Button>
            </p>
          )}
        </HandsInReach>
      )}
      <SpotHandDrawer handId={openHandId} handIds={handIds} onHandChange={setOpenHandId} />
    </section>
  );
}

/** A hand may have several rows, which lie together. */
function placeInHand(rows: HeroSpotHand[], index: number): number {
  // Counts back over the neighbours with the same hand id: for the hands 7, 7, 7, 9 the places are
  // 0, 1, 2, 0. Together with the id this makes a unique React key, provided that the rows of a
  // hand are adjacent. Pages added at the end leave earlier keys as they are.
  const isSameHand = index > 0 && rows[index - 1]!.handId === rows[index]!.handId;
  return isSameHand ? 1 + placeInHand(rows, index - 1) : 0;
}

type HandsInReachProps = { heightPx: number; hasMore: boolean; loadMore: () => void; children: ReactNode };

/** Scrolls by itself, and asks for more hands before their end is reached. */
function HandsInReach({ heightPx, hasMore, loadMore, children }: HandsInReachProps) {
  const end = useRef<HTMLDivElement>(null);
  // The observer calls through this ref, so it reaches the loadMore of the latest render without
  // having to be rebuilt for it.
  const latestLoadMore = useRef(loadMore);
  latestLoadMore.current = loadMore;
  // biome-ignore lint/correctness/useExhaustiveDependencies: after each page it is looked again whether the end is in reach
  useEffect(() => {
    // An observer reports when it starts and then only when the crossing changes. If a short page
    // leaves the end within reach, nothing changes and loading would stop there. New children
    // therefore set up a new observer, whose first report asks again.
    if (!hasMore) return;
    const observer = new IntersectionObserver(([entry]) => entry!.isIntersecting && latestLoadMore.current(), {
      root: end.current!.parentElement,
      rootMargin: '200px',
    });
    // The root is the scrolling element itself, and its margin of 200px lets the end count as
    // visible while it is still that far below the edge.
    observer.observe(end.current!);
    return () => observer.disconnect();
  }, [hasMore, children]);
  // The scroll padding equals the height of the sticky headings, so a row that gets the focus
  // isn't scrolled beneath them. In a low window the important class wins over the inline height.
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset doesn't scroll
    <div
      role="group"
      aria-label="Hands"
      className="scroll-pt-7 overflow-y-auto pb-2 low:max-h-24!"
      style={{ maxHeight: heightPx }}
      onKeyDown={moveByArrows}
    >
      {children}
      <div ref={end} />
    </div>
  );
}
