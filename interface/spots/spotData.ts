import { type RefObject, useCallback, useEffect, useMemo, useState } from 'react';
import type { HeroBoardRow, HeroRangeRow, HeroSpotAnalytics, HeroSpotCount, HeroSpotHand } from '../../bridge/requests';
import { DECISION_SPOTS, type DecisionSpot, STACK_DEPTH_FILTERS } from '../../insights/spots/decisionSpots';
import { AFTER_CLASSIFICATION } from '../caseFiles';
import { useHeldValue } from '../kit/heldPlace';
import { createLatest, useLastKnown } from '../kit/latest';
import { createLive, useLive, whenSettled } from '../kit/live';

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
  const { data, hasFailed } = useLive(useMemo(() => countsOf(filters), [filters]));
  const counts = useLastKnown(data);
  return useMemo(() => (counts ? new Map(counts) : hasFailed ? NO_COUNTS : null), [counts, hasFailed]);
}

const countsOf = (filters: SpotFilters) =>
  createLive({
    failure: 'Failed to count the spots',
    read: async () => {
      const queries = DECISION_SPOTS.map(({ spotTypeIds, primaryActions, positionFilter = null }) => ({
        spotTypeIds,
        primaryActions,
        spotPositionFilter: positionFilter,
      }));
      const counts = await window.ostelvan.vov.getHeroSpotCounts(queries, filters.positionId, bucketsOf(filters));
      return counts.map((count, index) => [DECISION_SPOTS[index]!.slug, count] as const);
    },
    ...AFTER_CLASSIFICATION,
  });

/** The hands that he played in a spot, on which flops, and what came of them. They are shown together, so that none pushes another down. */
export function useSpotDetail(spot: DecisionSpot, filters: SpotFilters) {
  const { data, hasFailed } = useLive(useMemo(() => detailOf(spot, filters), [spot, filters]));
  return { ...(data ?? NO_DETAIL), isLoading: data === null && !hasFailed };
}

type SpotDetail = { rows: HeroRangeRow[]; analytics: HeroSpotAnalytics | null; boards: HeroBoardRow[] };
const NO_DETAIL: SpotDetail = { rows: [], analytics: null, boards: [] };

const detailOf = (spot: DecisionSpot, filters: SpotFilters) =>
  createLive<SpotDetail>({
    failure: 'Failed to load a spot',
    read: async () => {
      const { vov } = window.ostelvan;
      const { spotTypeIds, primaryActions, analyticsKind, positionFilter = null } = spot;
      const where = [filters.positionId, positionFilter, null, null, bucketsOf(filters)] as const;
      const [rows, analytics, boards] = await Promise.all([
        vov.getHeroSpotRange(spotTypeIds, ...where),
        vov.getHeroSpotAnalytics(spotTypeIds, primaryActions, analyticsKind, ...where),
        spot.group === 'postflop' ? vov.getHeroSpotBoardBreakdown(spotTypeIds, ...where) : [],
      ]);
      return { rows, analytics, boards };
    },
    ...AFTER_CLASSIFICATION,
  });

const PAGE_SIZE = 10;
const isOther = (taken: number, latest: number) => taken !== latest;
const NO_HANDS = { rows: [] as HeroSpotHand[], rowsTotal: 0, spotFactTotal: 0 };

/** The decisions behind the figures, page by page, the newest first. New ones wait until the pointer is elsewhere. */
export function useSpotHands(
  spot: DecisionSpot,
  filters: SpotFilters,
  handClass: string | null,
  around: RefObject<HTMLElement | null>,
) {
  const [hands, setHands] = useState(NO_HANDS);
  const [reading, setReading] = useState<'running' | 'failed' | null>('running');
  const latest = useMemo(createLatest, []);

  const readPage = useCallback(
    async (loaded: typeof NO_HANDS, pageSize = PAGE_SIZE): Promise<void> => {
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
          pageSize,
          loaded.rows.length,
          null,
          bucketsOf(filters),
        );
        if (!isWanted()) return;
        // Hands that came meanwhile have pushed the others on, over the end of this page.
        const hasShifted = loaded.rows.length > 0 && page.rowsTotal !== loaded.rowsTotal;
        if (hasShifted) return await readPage(NO_HANDS, loaded.rows.length + pageSize);
        setHands({ ...page, rows: [...loaded.rows, ...page.rows] });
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
    void readPage(NO_HANDS);
    return () => latest.drop();
  }, [readPage, latest]);

  const [changes, setChanges] = useState(0);
  useEffect(() => {
    const { after, settledMs } = AFTER_CLASSIFICATION;
    return whenSettled(after, settledMs, () => setChanges(count => count + 1));
  }, []);
  const taken = useHeldValue(changes, { around, comesByItself: isOther });
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a change among the hands is a reason to read the same ones again
  useEffect(() => {
    if (taken) void readPage(NO_HANDS, Math.max(PAGE_SIZE, hands.rows.length));
  }, [taken]);

  return {
    ...hands,
    reading,
    /** More can be asked for at once. */
    hasMore: reading === null && hands.rows.length < hands.rowsTotal,
    loadMore: () => void readPage(hands),
  };
}
