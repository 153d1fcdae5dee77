import { useCallback, useMemo } from 'react';
import type { PreflopRangeQuery } from '../../../bridge/service';
import type { DrillSpot } from '../../../drills/drillSpot';
import { PreflopRangesPanel } from '../../decisionPanel';
import { useLoaded } from '../../kit/latest';
import { apiClient } from '../../service';
import { rangeQueriesOf, spotRangesOf } from './spotRanges';

/** The charts of a decision before the flop: what the hero does with every hand, and what the villain came with. */
export function SpotCharts({ spot }: { spot: DrillSpot }) {
  const queries = useMemo(() => rangeQueriesOf(spot), [spot]);
  const load = useCallback(
    async () => queries && spotRangesOf(queries, await Promise.all([queries.hero, queries.villain].map(readRange))),
    [queries],
  );
  const { data: playerRanges } = useLoaded(queries && load);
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
  apiClient.get('/v1/drill/preflop-range', { params }).then(
    ({ data }) => data ?? null,
    () => null,
  );
