/*
 * Puts together the whole view of one spot: header, figures and range grid in a scrolling part,
 * and the matching hands fixed below it. useSpotDetail loads the data for spot and filters, and
 * the panels share its rows. The hand class chosen in the grid lives here, since it marks a cell
 * above and filters the list below. The size of the list and the news that the title is out of
 * sight go up to the parent.
 */
import { useEffect, useRef, useState } from 'react';
import type { HeroSpotCount } from '../../bridge/requests';
import type { DecisionSpot } from '../../insights/spots/decisionSpots';
import { BoardTextureTable } from './BoardTextureTable';
import { type ListSize, MatchingHands } from './MatchingHands';
import { ObservedRangeGrid } from './ObservedRangeGrid';
import { RangeShapePanel } from './RangeShapePanel';
import { SpotAnalyticsBlock } from './SpotAnalyticsBlock';
import { SpotHeader } from './SpotHeader';
import { SpotInsightsCard } from './SpotInsightsCard';
import { type SpotFilters, useSpotDetail } from './spotData';

type SpotDetailProps = {
  spot: DecisionSpot;
  count: HeroSpotCount | undefined;
  filters: SpotFilters;
  onTitleHidden: (isHidden: boolean) => void;
  listSize: ListSize;
  setListSize: (size: ListSize) => void;
};

/** One kind of decision: how often he takes the line, with which hands, and what came of it. */
export function SpotDetail({ spot, count, filters, onTitleHidden, listSize, setListSize }: SpotDetailProps) {
  const { rows, analytics, boards, isLoading } = useSpotDetail(spot, filters);
  // The choice is stored with the filters under which it was made, so it can be recognised as
  // outdated during render, without an effect that resets it and a first render with the old
  // class.
  const [chosen, setChosen] = useState<{ filters: SpotFilters; handClass: string | null }>({
    filters,
    handClass: null,
  });
  // Another filter shows other hands, so the choice among them ends.
  const handClass = chosen.filters === filters ? chosen.handClass : null;
  // Choosing the same class again clears it: AKs after AKs gives null. The button in the list
  // passes null, which clears in any case. The class compared is the one in force, so a choice
  // made under older filters doesn't count.
  const chooseClass = (next: string | null) => setChosen({ filters, handClass: next === handClass ? null : next });
  // A line one pixel high just below the header. When it is scrolled out of sight, the heading is
  // gone too, and the parent learns it.
  const titleEnd = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const observer = new IntersectionObserver(([entry]) => onTitleHidden(!entry!.isIntersecting));
    observer.observe(titleEnd.current!);
    return () => observer.disconnect();
  }, [onTitleHidden]);

  // While loading, only the figures and the grid give way to placeholders. The header and the list
  // of hands stay mounted, so the observed line remains in place and the observer needs no new
  // target.
  return (
    <>
      <div className="@container min-h-0 flex-1 overflow-y-auto px-6 pb-8 low:px-4">
        <SpotHeader spot={spot} count={count} analytics={analytics} />
        <div ref={titleEnd} className="h-px" />
        <div className="mt-5 grid items-start gap-6 @min-[640px]:grid-cols-[minmax(0,1fr)_minmax(320px,44%)]">
          {isLoading ? (
            <FiguresLoading />
          ) : (
            <div className="@container flex min-w-0 flex-col gap-5">
              {analytics && <SpotAnalyticsBlock spot={spot} analytics={analytics} rows={rows} />}
              {spot.group === 'preflop' && <RangeShapePanel spot={spot} rows={rows} />}
              <BoardTextureTable rows={boards} />
              {analytics && <SpotInsightsCard analytics={analytics} rows={rows} spot={spot} />}
            </div>
          )}
          <section className="@min-[640px]:sticky @min-[640px]:top-4">
            <h2 className="mb-2 flex items-baseline justify-between">
              <span className="font-semibold">Observed Range</span>
              <span className="type-small text-text-2">click to filter</span>
            </h2>
            {isLoading ? (
              <div className="aspect-square w-full animate-loading rounded-lg bg-white/5" aria-hidden />
            ) : (
              <ObservedRangeGrid
                spot={spot}
                rows={rows}
                selected={handClass}
                onChoose={hand => {
                  // The click sets or clears the class and in both cases opens the list at its
                  // large size, where the effect on the hands can be seen.
                  chooseClass(hand);
                  setListSize('large');
                }}
              />
            )}
          </section>
        </div>
      </div>
      <MatchingHands
        spot={spot}
        filters={filters}
        handClass={handClass}
        onClearClass={() => chooseClass(null)}
        size={listSize}
        setSize={setListSize}
      />
    </>
  );
}

/**
 * Stands in for tiles and panels with blocks of fixed height, and is hidden from screen readers.
 */
const FiguresLoading = () => (
  <div className="animate-loading" aria-hidden>
    <div className="grid grid-cols-4 gap-3">
      {['a', 'b', 'c', 'd'].map(tile => (
        <div key={tile} className="h-[74px] rounded-card bg-white/5" />
      ))}
    </div>
    <div className="mt-5 h-40 rounded-card bg-white/5" />
    <div className="mt-5 h-32 rounded-card bg-white/5" />
  </div>
);
