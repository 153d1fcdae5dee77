import { LoadingShape } from '../pieces/LoadingShape';
import { StatGrid } from '../pieces/StatTile';
import { DashboardLayout, SESSION_CARDS } from './DashboardLayout';
import { Welcome } from './Welcome';

/** Where the totals, the last sessions and the chart will stand. */
export const DashboardLoading = () => (
  <div role="status" aria-label="Loading">
    <DashboardLayout
      top={
        <>
          <Welcome />
          <StatGrid tiles={4}>
            {[1, 2, 3, 4].map(tile => (
              <LoadingShape key={tile} className="h-[88px] rounded-card!" />
            ))}
          </StatGrid>
        </>
      }
      side={
        <div className={`pt-11 ${SESSION_CARDS}`}>
          {[1, 2, 3].map(card => (
            <LoadingShape key={card} className="h-[98px] rounded-card!" />
          ))}
        </div>
      }
      main={<LoadingShape className="h-[640px] rounded-card!" />}
    />
  </div>
);
