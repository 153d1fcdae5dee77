/*
 * Loads the preflop charts that belong to a spot and hands them to the ranges panel. The spot is
 * turned into queries, each query is read from the service, and spotRangesOf puts the answers
 * together. A read that fails becomes null, so one missing chart does not take the other with it.
 */
import { useCallback, useMemo } from 'react';
import type { PreflopRangeQuery } from '../../../bridge/service';
import type { DrillSpot } from '../../../drills/drillSpot';
import { PreflopRangesPanel } from '../../decisionPanel';
import { goOnWith } from '../../kit/goOnWith';
import { useLoaded } from '../../kit/latest';
import { LoadingShape } from '../../pieces/LoadingShape';
import { apiClient } from '../../service';
import { rangeQueriesOf, spotRangesOf } from './spotRanges';

/** The charts of a decision before the flop: what the hero does with every hand, and what the villain came with. */
export function SpotCharts({ spot }: { spot: DrillSpot }) {
  // Kept between renders because the loading function below depends on its identity.
  const queries = useMemo(() => rangeQueriesOf(spot), [spot]);
  // The answers come back in the order of the queries, hero first, and spotRangesOf relies on that
  // order.
  const load = useCallback(
    async () => queries && spotRangesOf(queries, await Promise.all([queries.hero, queries.villain].map(readRange))),
    [queries],
  );
  // Without queries no function is passed, so there is nothing to load.
  const { data: playerRanges, loading } = useLoaded(queries && load);
  // The second placeholder appears only if a villain's chart is expected, so the layout matches
  // what follows.
  if (loading) {
    return (
      <div className="@container">
        <div className="grid gap-6 @min-[640px]:grid-cols-2">
          <LoadingShape className="my-7 aspect-square" />
          {queries?.villain && <LoadingShape className="my-7 aspect-square" />}
        </div>
      </div>
    );
  }
  return (
    <PreflopRangesPanel
      playerRanges={playerRanges}
      heroPos={spot.heroPosition}
      heroHand={spot.heroCards}
      inline
      followReplay={false}
      heroDecides
    />
  );
}

/** Null where there is no chart, and where nobody answers. */
const readRange = (params: PreflopRangeQuery | null) =>
  params &&
  apiClient
    .get('/v1/drill/preflop-range', { params })
    .then(({ data }) => data ?? null)
    .catch(goOnWith(null, '[SpotCharts] A chart could not be read'));
