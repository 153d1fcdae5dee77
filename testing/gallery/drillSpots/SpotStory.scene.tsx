import { SpotStory, SpotSummaryBar, SpotSummaryCard } from '../../../interface/drillSpots';
import { cbetSpot, drillSpots } from '../examples/drillSpots';

export const room = 'width';

/** Every kind of spot in words, in one line, and as the card beside a table. */
export const Scene = () => (
  <div className="grid grid-cols-[1fr_240px] gap-8">
    <div className="space-y-8">
      {drillSpots.map(spot => (
        <div key={spot._id} className="space-y-3">
          <SpotStory spot={spot} />
          <SpotSummaryBar spot={spot} showBoard />
        </div>
      ))}
    </div>
    <SpotSummaryCard spot={cbetSpot} />
  </div>
);
