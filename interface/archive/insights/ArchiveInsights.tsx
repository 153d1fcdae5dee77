/*
 * Chooses what the insights view shows: a spinner while the figures load, a note when there are
 * too few hands, or else a scrolling column of cards, each fed with its own part of the one loaded
 * result.
 */
import { EmptyState } from '../../pieces/EmptyState';
import { InsightBarsIcon } from '../../pieces/InsightBarsIcon';
import { useGlobalSessionIntel } from '../../sessions/useSessionIntel';
import { DotSphereSpinner } from '../../table/cards/DotSphereSpinner';
import { HourlyEvCard } from './HourlyEvCard';
import { RegsLedgerCard } from './RegsLedgerCard';
import { TableCountRoiCard } from './TableCountRoiCard';
import { TrueWinRateCard } from './TrueWinRateCard';

/** What all sessions together say about the player's game. */
export function ArchiveInsights() {
  const { data, loading } = useGlobalSessionIntel();
  if (loading) {
    return (
      <div role="status" className="type-small m-auto flex items-center gap-3 text-text-2">
        <DotSphereSpinner size={24} />
        Reading your archive…
      </div>
    );
  }
  // Covers missing data as well as data marked insufficient. Loading has to be ruled out first, or
  // the note could flash up before the figures arrive.
  if (!data?.sufficient) return <InsightsNeedVolumeCard />;
  // Each part can be absent by itself, and its card is then left out without touching the others.
  const { tableCountRoi, schedule, regsLedger, trueWinRate } = data;
  return (
    <div className="min-h-0 flex-1 overflow-y-auto [scrollbar-gutter:stable]">
      <div className="@container mx-auto w-full max-w-[1180px] space-y-4 px-6 pb-12 low:px-4">
        {tableCountRoi && <TableCountRoiCard roi={tableCountRoi} />}
        {schedule && <HourlyEvCard schedule={schedule} />}
        {regsLedger && <RegsLedgerCard ledger={regsLedger} />}
        {trueWinRate && <TrueWinRateCard winRate={trueWinRate} />}
      </div>
    </div>
  );
}

/**
 * Defined below its use, which works because ArchiveInsights runs at render time, when the whole
 * module has been evaluated.
 */
const InsightsNeedVolumeCard = () => (
  <EmptyState
    picture={<InsightBarsIcon />}
    title="Patterns need more volume"
    text="These reads sharpen as you import and analyze more hands."
    className="py-16!"
  />
);
