/*
 * Shows one of four pages, chosen by the imported data: a loading shape for undefined, a failure
 * with a retry for null, an invitation to import for zero sessions, and else the totals. The data
 * comes from useImported, which HomePage shares with the other functions of the same module:
 * followImported runs on mount and readImported on a retry. The import button and the global
 * shortcut call the same importHands.
 */
import { Upload } from 'lucide-react';
import { useEffect } from 'react';
import { useGlobalShortcuts } from '../app/frame/useGlobalShortcuts';
import { WatcherStatusBar } from '../app/imports/WatcherStatusBar';
import { Button } from '../app/pieces/Button';
import { EmptyState } from '../app/pieces/EmptyState';
import { FailedState } from '../app/pieces/FailedState';
import { LoadingShape } from '../app/pieces/LoadingShape';
import { SectionHeading } from '../app/pieces/SectionHeading';
import { StateIllustration } from '../app/pieces/StateIllustration';
import { StatGrid, StatTile } from '../app/pieces/StatTile';
import { AnalyticsCard } from './AnalyticsCard';
import { countsOnlyCash, totalsView } from './home.view';
import { followImported, type Imported, readImported, useImported } from './imported';
import { useHomeImport } from './useHomeImport';

/** What has been imported so far, and the way to import more. */
export function HomePage() {
  const imported = useImported();
  const importHands = useHomeImport();
  // Passed as the effect itself, so a function that it returns would be run by React as the
  // cleanup. The empty list keeps it from running again at each render.
  useEffect(followImported, []);
  // Stands before the branches, so the shortcut is also there while the page loads or has failed.
  useGlobalShortcuts({ onImport: importHands });

  // The status bar is outside the scrolling part and stays in view. min-h-0 lets that part shrink
  // below its content, without which it would grow instead of scrolling.
  return (
    <div className="flex h-full flex-col">
      <div className="min-h-0 flex-1 overflow-y-auto">
        <div className="mx-auto flex min-h-full max-w-4xl flex-col p-8">
          {imported === undefined ? (
            <Loading />
          ) : imported === null ? (
            <div className="my-auto">
              <FailedState
                title="Your hands can't be read right now"
                text="Nothing has been changed. If it happens again, start Ostelvan anew."
                onRetry={readImported}
              />
            </div>
          ) : imported.stats.totalSessions === 0 ? (
            <EmptyState
              picture={<StateIllustration variant="dashboard" />}
              title="No hands yet"
              text="Import the hand histories that your poker site has written. Your results will stand here."
              action={
                <Button look="main" icon={Upload} onClick={importHands}>
                  Import Hands
                </Button>
              }
              className="my-auto"
            />
          ) : (
            <Totals {...imported} />
          )}
        </div>
      </div>
      <WatcherStatusBar />
    </div>
  );
}

/**
 * Rendered only once the data is there and the session count isn't zero. The labels from
 * totalsView are the React keys, so they have to differ.
 */
const Totals = ({ stats, analytics }: Imported) => (
  <>
    <SectionHeading title="Your" accent="hands" />
    <div className="space-y-4">
      <div className="space-y-2">
        <StatGrid tiles={4}>
          {totalsView(stats).map(tile => (
            <StatTile key={tile.label} {...tile} />
          ))}
        </StatGrid>
        {countsOnlyCash(stats) && <p className="type-small text-text-2">The result counts cash games only.</p>}
      </div>
      <AnalyticsCard status={analytics} />
    </div>
  </>
);

/** Where the heading, the figures and the card will stand. */
const Loading = () => (
  <div role="status" aria-label="Loading" className="space-y-4">
    <LoadingShape className="mb-5 h-[34px] w-44" />
    <StatGrid tiles={4}>
      {[1, 2, 3, 4].map(tile => (
        <LoadingShape key={tile} className="h-[88px] rounded-card" />
      ))}
    </StatGrid>
    <LoadingShape className="h-[90px] rounded-card" />
  </div>
);
