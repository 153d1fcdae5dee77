/*
 * Puts the players screen together from two reads: the opponents, and who stands out among them.
 * When both are over, the players pass through the filters, the result is cut to the number shown,
 * and PlayerRows draws what is in view of that. The filters, the lists above and the rows all get
 * the same scroller, because the whole page scrolls as one and not the table alone.
 */
import { SearchX, Users } from 'lucide-react';
import { type ReactNode, useMemo, useRef, useState } from 'react';
import { AFTER_CLASSIFICATION } from '../../caseFiles';
import { createLive, useLive } from '../../kit/live';
import { Button } from '../../pieces/Button';
import { EmptyState } from '../../pieces/EmptyState';
import { FailedScreen } from '../../pieces/FailedScreen';
import { LoadingShape } from '../../pieces/LoadingShape';
import { Select } from '../../pieces/Select';
import { PlayerFilterBar } from '../PlayerFilterBar';
import { isRecreational, isRegular, type ListedPlayer, NO_FILTERS } from '../playersList';
import { usePlayerFilters, usePlayers } from '../usePlayers';
import { PlayerRows } from './PlayerRows';
import { PlayersIntelligence } from './PlayersIntelligence';
import { PlayersTableSkeleton } from './skeletons';

/**
 * The values are compared as they are with a player's archetype in filterPlayers, so another
 * spelling would find nobody. "all" lets everyone through, also those without an archetype.
 */
const ARCHETYPE_FILTER_OPTIONS = [
  { value: 'all', label: 'All Types' },
  ...['Shark', 'Fish', 'Maniac', 'Calling Station', 'LAG', 'TAG', 'Rock', 'Nit'].map(value => ({
    value,
    label: value,
  })),
];
const FIRST_ROWS = 100;
const MORE_ROWS = 200;
/**
 * Asked for in each list. The most encountered are cut further, to 4, where they are shown.
 */
const PLAYERS_PER_LIST = 6;
const createIntelligence = () =>
  createLive({
    failure: 'Failed to load who stands out',
    read: () => window.ostelvan.vov.getPlayerIntelligence(PLAYERS_PER_LIST),
    ...AFTER_CLASSIFICATION,
  });

/** The opponents for scanning: who costs and who pays the hero most, and everybody's figures in columns. */
export function PlayersTable({ viewSwitch }: { viewSwitch?: ReactNode }) {
  // Only this read can replace the whole screen by a failure. If the other one fails, the loading
  // ends all the same and the table comes without the lists above it.
  const loaded = usePlayers();
  // The empty dependencies keep one source for as long as the table is mounted, whatever is typed
  // into the filters.
  const intelligence = useLive(useMemo(createIntelligence, []));
  // The table and the lists above it appear together, so that no row moves afterwards.
  const isLoading = loaded.players === null || (intelligence.data === null && !intelligence.hasFailed);
  const scroller = useRef<HTMLDivElement>(null);
  // Gets null until both reads are over, even if the players were there first. "players" is
  // everybody, "found" those who pass the filters; the two empty messages below depend on that
  // difference.
  const { players, filters, change, found } = usePlayerFilters(isLoading ? null : loaded.players, scroller);
  // Only the button changes it, so a raised number stays when the filters change.
  const [shownCount, setShownCount] = useState(FIRST_ROWS);
  // With 350 found, 250 remain at first and 50 after one click. After the second it is 350 - 500 =
  // -150, and the button goes away.
  const remaining = found.length - shownCount;

  // Stands after the hooks, since React needs the same ones in the same order at every render.
  if (loaded.hasFailed) return <FailedScreen title="Your opponents can't be read right now" onRetry={loaded.reread} />;
  return (
    <div ref={scroller} className="h-full overflow-y-auto [overflow-anchor:none] [scrollbar-gutter:stable]">
      <div className="@container mx-auto max-w-[1220px] px-6 pt-6 pb-24 low:px-4 low:pt-3">
        <header className="flex items-start justify-between gap-6">
          <div className="low:flex low:items-baseline low:gap-4">
            <h1 className="type-heading low:text-[19px]">
              Players<span className="text-accent">.</span>
            </h1>
            <p className="type-small mt-1 text-text-2 tabular-nums">
              <Counts players={players} />
            </p>
          </div>
          {viewSwitch}
        </header>
        {isLoading ? (
          <LoadingShape className="mt-5 h-[304px] low:mt-2 low:h-9" />
        ) : (
          <PlayersIntelligence players={players} intelligence={intelligence.data} around={scroller} />
        )}
        <PlayerFilterBar placeholder="Search players…" filters={filters} change={change}>
          <Select
            label="Kind of player"
            isLabelHidden
            value={filters.kind}
            onChange={kind => change({ kind })}
            options={ARCHETYPE_FILTER_OPTIONS}
          />
        </PlayerFilterBar>
        {isLoading && <PlayersTableSkeleton />}
        {found.length > 0 && <PlayerRows players={found.slice(0, shownCount)} scroller={scroller} />}
        {players.length > 0 && found.length === 0 && (
          <EmptyState
            picture={<SearchX size={40} strokeWidth={1.25} aria-hidden />}
            title="No players match your filters"
            text="Try adjusting your search or filters"
            action={<Button onClick={() => change(NO_FILTERS)}>Clear filters</Button>}
          />
        )}
        {!isLoading && players.length === 0 && (
          <EmptyState
            picture={<Users size={40} strokeWidth={1.25} aria-hidden />}
            title="No opponents tracked yet"
            text="Import hand histories to start tracking your opponents"
          />
        )}
        {remaining > 0 && (
          <Button look="quiet" className="mt-2 w-full" onClick={() => setShownCount(count => count + MORE_ROWS)}>
            Show more ({remaining.toLocaleString()} remaining)
          </Button>
        )}
      </div>
    </div>
  );
}

/**
 * Gets everybody and not those found, so a search leaves the numbers alone.
 */
function Counts({ players }: { players: ListedPlayer[] }) {
  // Walks through the list again only when the array is another one. It must come before the early
  // return, being a hook.
  const counts = useMemo(
    () => ({ regulars: players.filter(isRegular).length, recreationals: players.filter(isRecreational).length }),
    [players],
  );
  // An empty list gets a sentence in place of three zeros.
  if (players.length === 0) return 'Opponent intelligence and tracking';
  return `${players.length.toLocaleString()} tracked · ${counts.regulars} regs · ${counts.recreationals} recreationals`;
}
