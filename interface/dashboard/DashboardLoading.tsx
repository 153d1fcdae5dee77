import { LoadingShape } from '../app/pieces/LoadingShape';
import { StatGrid } from '../app/pieces/StatTile';
import { DashboardLayout } from './DashboardLayout';

/** Where the heading, the totals, the last sessions and the chart will stand. */
export const DashboardLoading = () => (
  <div role="status" aria-label="Loading">
    <DashboardLayout
      top={
        <>
          <div>
            <LoadingShape className="h-[34px] w-56" />
            <LoadingShape className="mt-1 h-6 w-80 max-w-full" />
          </div>
          <StatGrid tiles={4}>
            {[1, 2, 3, 4].map(tile => (
              <LoadingShape key={tile} className="h-[88px] rounded-card" />
            ))}
          </StatGrid>
        </>
      }
      side={
        <div className="grid gap-2 pt-11 @min-[900px]:grid-cols-3 @min-[1120px]:grid-cols-1">
          {[1, 2, 3].map(card => (
            <LoadingShape key={card} className="h-[94px] rounded-card" />
          ))}
        </div>
      }
      main={<LoadingShape className="h-[640px] rounded-card" />}
    />
  </div>
);
