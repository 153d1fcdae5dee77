import { useCallback, useEffect, useMemo, useState } from 'react';
import type { HeroSpotCount, HeroSpotHand } from '../../bridge/requests';
import { DECISION_SPOTS, type DecisionSpot, STACK_DEPTH_FILTERS } from '../../insights/spots/decisionSpots';
import { createLatest, useLastKnown, useLoaded } from '../kit/latest';

export type SpotFilters = { positionId: number | null; stackId: (typeof STACK_DEPTH_FILTERS)[number]['id'] };
export type SpotCounts = Map<string, HeroSpotCount>;
const NO_COUNTS: SpotCounts = new Map();
export const NO_SPOT_FILTERS: SpotFilters = { positionId: null, stackId: 'all' };

const bucketsOf = ({ stackId }: SpotFilters) => {
  const buckets = STACK_DEPTH_FILTERS.find(({ id }) => id === stackId)!.bucketIds;
  return buckets && [...buckets];
};

/** How often the hero takes each line, by the line's name. Null until it is known. The last figures stay while new ones come. */
export function useSpotCounts(filters: SpotFilters): SpotCounts | null {
  const load = useCallback(async () => {
    const queries = DECISION_SPOTS.map(({ spotTypeIds, primaryActions, positionFilter = null }) => ({
      spotTypeIds,
      primaryActions,
      spotPositionFilter: positionFilter,
    }));
    const counts = await window.ostelvan.vov.getHeroSpotCounts(queries, filters.positionId, bucketsOf(filters));
    return new Map(counts.map((count, index) => [DECISION_SPOTS[index]!.slug, count]));
  }, [filters]);
  const { data, error } = useLoaded(load);
  const counts = useLastKnown(data);
  return counts ?? (error ? NO_COUNTS : null);
}

/** The hands that he played in a spot, on which flops, and what came of them. All are asked for at once. */
export function useSpotDetail(spot: DecisionSpot, filters: SpotFilters) {
  const [loadRange, loadAnalytics, loadBoards] = useMemo(() => {
    const { vov } = window.ostelvan;
    const { spotTypeIds, primaryActions, analyticsKind, positionFilter = null } = spot;
    const where = [filters.positionId, positionFilter, null, null, bucketsOf(filters)] as const;
    return [
      () => vov.getHeroSpotRange(spotTypeIds, ...where),
      () => vov.getHeroSpotAnalytics(spotTypeIds, primaryActions, analyticsKind, ...where),
      () => vov.getHeroSpotBoardBreakdown(spotTypeIds, ...where),
    ];
  }, [spot, filters]);
  const range = useLoaded(loadRange);
  const analytics = useLoaded(loadAnalytics);
  const boards = useLoaded(spot.group === 'postflop' ? loadBoards : null);
  return {
    rows: range.data ?? [],
    analytics: analytics.data,
    boards: boards.data ?? [],
    /** They are shown together, so that none pushes another down. */
    isLoading: range.loading || analytics.loading || boards.loading,
  };
}

const PAGE_SIZE = 10;
const NO_HANDS = { rows: [] as HeroSpotHand[], rowsTotal: 0, spotFactTotal: 0 };

/** The decisions behind the figures, page by page, the newest first. */
export function useSpotHands(spot: DecisionSpot, filters: SpotFilters, handClass: string | null) {
  const [hands, setHands] = useState(NO_HANDS);
  const [reading, setReading] = useState<'running' | 'failed' | null>('running');
  const latest = useMemo(createLatest, []);

  const readPage = useCallback(
    async (loaded: HeroSpotHand[]) => {
      const isWanted = latest.begin();
      setReading('running');
      try {
        const page = await window.ostelvan.vov.getHeroSpotHands(
          spot.spotTypeIds,
          spot.primaryActions,
          filters.positionId,
          spot.positionFilter ?? null,
          null,
          handClass,
          PAGE_SIZE,
          loaded.length,
          null,
          bucketsOf(filters),
        );
        if (!isWanted()) return;
        setHands({ ...page, rows: [...loaded, ...page.rows] });
        setReading(null);
      } catch (error) {
        console.error('Failed to load the hands of a spot:', error);
        if (isWanted()) setReading('failed');
      }
    },
    [spot, filters, handClass, latest],
  );
  useEffect(() => {
    setHands(NO_HANDS);
    void readPage([]);
    return () => latest.drop();
  }, [readPage, latest]);

  return {
    ...hands,
    reading,
    /** More can be asked for at once. */
    hasMore: reading === null && hands.rows.length < hands.rowsTotal,
    loadMore: () => void readPage(hands.rows),
  };
}
