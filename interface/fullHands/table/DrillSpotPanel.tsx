import { getConceptName } from '../../../drills/concepts';
import type { DrillSpot } from '../../../drills/drillSpot';
import { SpotSummaryCard } from '../../drillSpots';

/** What is practised in this hand. */
export const DrillSpotPanel = ({ spot }: { spot: DrillSpot }) => (
  <>
    {spot.concept && (
      <p className="mb-3 min-h-16">
        <span className="type-caption block text-text-2">Concept</span>
        <span className="font-semibold">{getConceptName(spot.concept)}</span>
      </p>
    )}
    <SpotSummaryCard spot={spot} />
  </>
);
