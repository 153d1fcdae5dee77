/*
 * Lets the user choose a spot and shows its detail beside a navigation list, under one filter bar.
 * HeroSpotsLibrary holds the filters, the chosen spot and the list size, so that these outlast
 * SpotDetail, which is mounted anew for each spot. The counts are read here for the current
 * filters and shared by the navigation, the bar and whichever of picker or detail is shown.
 */
import { useState } from 'react';
import type { DecisionSpot } from '../../insights/spots/decisionSpots';
import { AnalysisGate } from '../caseFiles';
import { useGlobalShortcuts } from '../commands/useGlobalShortcuts';
import { importHands } from '../imports/importHands';
import type { ListSize } from './MatchingHands';
import { SpotDetail } from './SpotDetail';
import { SpotFilterBar } from './SpotFilterBar';
import { SpotLibraryNav } from './SpotLibraryNav';
import { SpotPicker } from './SpotPicker';
import { NO_SPOT_FILTERS, useSpotCounts } from './spotData';

/** How the hero plays each kind of decision, with the hands behind it. */
export function MySpotsPage() {
  useGlobalShortcuts({ onImport: importHands });
  return (
    <AnalysisGate>
      <HeroSpotsLibrary />
    </AnalysisGate>
  );
}

function HeroSpotsLibrary() {
  const [filters, setFilters] = useState(NO_SPOT_FILTERS);
  const [spot, setSpot] = useState<DecisionSpot | null>(null);
  const [isTitleHidden, setIsTitleHidden] = useState(false);
  // Whoever has hidden the hands doesn't want them back at the next spot.
  const [listSize, setListSize] = useState<ListSize>('small');
  const counts = useSpotCounts(filters);
  // The flag belongs to the detail that is being left. Kept as true, it would put the new spot's
  // title in the bar before the new detail has reported anything.
  function choose(next: DecisionSpot) {
    setSpot(next);
    setIsTitleHidden(false);
  }

  return (
    <div className="flex h-full">
      <SpotLibraryNav counts={counts} selected={spot} onSelect={choose} />
      <div className="flex min-w-0 flex-1 flex-col">
        <SpotFilterBar
          filters={filters}
          change={changes => setFilters(known => ({ ...known, ...changes }))}
          title={isTitleHidden ? spot : null}
          count={spot && counts?.get(spot.slug)}
        />
        {spot ? (
          <SpotDetail
            key={spot.slug}
            spot={spot}
            count={counts?.get(spot.slug)}
            filters={filters}
            onTitleHidden={setIsTitleHidden}
            listSize={listSize}
            setListSize={setListSize}
          />
        ) : (
          <SpotPicker counts={counts} onSelect={choose} />
        )}
      </div>
    </div>
  );
}
