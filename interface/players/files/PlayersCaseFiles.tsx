/*
 * Puts together the whole dossier screen: header, summary, filters and the cards. All players go
 * to the summary, while only those who pass the filters are counted, cut to the shown number and
 * drawn as cards. The scrolling element is shared with the filter hook and with the list, which
 * needs it to know what rows to draw. Until both the opponents and the hero's file are there,
 * loading shapes take their places.
 */
import { type ReactNode, useRef, useState } from 'react';
import { useIsLow } from '../../look';
import { Button } from '../../pieces/Button';
import { LoadingShape } from '../../pieces/LoadingShape';
import { SegmentedControl } from '../../pieces/SegmentedControl';
import { PlayerFilterBar } from '../PlayerFilterBar';
import { type ListedPlayer, NO_FILTERS, type PlayerSort } from '../playersList';
import { usePlayerFilters } from '../usePlayers';
import { CaseCardSkeleton, CaseFilesEmpty, CaseFilesNoMatch } from './caseFileStates';
import { FieldManualBanner } from './FieldManualBanner';
import { ComingHeroCaseFile, HeroCaseFile } from './HeroCaseFile';
import { PlayerCaseCards } from './PlayerCaseCards';
import { PlayersSummaryStrip } from './PlayersSummaryStrip';
import { PoolAndHeroLine } from './PoolAndHeroLine';
import { useHeroFile } from './useHeroFile';

/**
 * `value` is what goes into the filter, `label` only what is read: "Regs" filters by TAG.
 */
const CASE_FILE_KINDS = [
  { value: 'all', label: 'All' },
  { value: 'Fish', label: 'Fish' },
  { value: 'Shark', label: 'Sharks' },
  { value: 'TAG', label: 'Regs' },
  { value: 'LAG', label: 'LAG' },
  { value: 'Nit', label: 'Nits' },
  { value: 'Maniac', label: 'Maniacs' },
];
/**
 * Typed by every possible order, so a new one won't compile until it has its words here.
 */
const CASE_FILE_SORT_LABELS: Record<PlayerSort, string> = {
  hands: 'Most encountered',
  vpip: 'Highest VPIP',
  winrate: 'Highest winrate',
  name: 'Name A–Z',
};
/**
 * How many cards are shown at first and how many each press adds. With 130 found it goes from 48
 * to 96 to all 130.
 */
const CARDS_AT_ONCE = 48;
/**
 * Nothing but keys for the loading cards.
 */
const LOADING_CARDS = ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h'];

/** `players` is null until they are known. */
type PlayersCaseFilesProps = { players: ListedPlayer[] | null; viewSwitch?: ReactNode };

/** The opponents as paper files, the hero's own before them. */
export function PlayersCaseFiles({ players: latest, viewSwitch }: PlayersCaseFilesProps) {
  const scroller = useRef<HTMLDivElement>(null);
  // `players` is the full list and `found` what the filters leave of it. Keeping them apart is
  // what lets the screen tell "no opponents at all" from "none that match".
  const { players, filters, change, found } = usePlayerFilters(latest, scroller);
  const [shownCount, setShownCount] = useState(CARDS_AT_ONCE);
  const hero = useHeroFile();
  // A low window gets one line in place of the banner, the summary and the hero's file. That
  // line's box keeps its height while loading, so the filters below don't jump.
  const isLow = useIsLow();
  // The hero's file and the opponents' appear together, so that none of them moves afterwards.
  const isComing = latest === null || hero.loading;
  // Falls below zero once more cards are allowed than were found: 130 found and 144 allowed gives
  // -14. The button therefore asks for more than zero.
  const remaining = found.length - shownCount;

  // Below the filters one of four states is drawn: loading cards, no opponents, no match, or the
  // list. The conditions exclude each other, so a change to one has to be weighed against the
  // rest. The scrollbar's room is reserved at all times; otherwise its appearance would narrow the
  // grid and could change the number of columns. Scroll anchoring is off, so the browser doesn't
  // shift the position by itself when content above changes.
  return (
    <div ref={scroller} className="h-full overflow-y-auto [overflow-anchor:none] [scrollbar-gutter:stable]">
      <div className="@container mx-auto max-w-[1440px] px-6 pt-6 pb-24 low:px-4 low:pt-3">
        <header className="flex flex-wrap items-end justify-between gap-x-6 gap-y-3 low:flex-nowrap low:items-center low:gap-x-3">
          <div>
            <p className="type-caption text-text-2 low:hidden">Case files · all rooms · lifetime</p>
            <h1 className="type-heading mt-1 low:mt-0 low:whitespace-nowrap low:text-[19px]">
              Known <em className="text-accent not-italic">subjects.</em>
            </h1>
          </div>
          <div className="flex items-center gap-2">
            <SegmentedControl
              label="Kind of player"
              value={filters.kind}
              onChange={kind => change({ kind })}
              options={CASE_FILE_KINDS}
            />
            {viewSwitch}
          </div>
        </header>
        {isLow ? (
          <div className="mt-2 h-9">{!isComing && <PoolAndHeroLine players={players} hero={hero.data} />}</div>
        ) : (
          <div className="mt-5 flex flex-col gap-4">
            <FieldManualBanner />
            {isComing && (
              <LoadingShape>
                <PlayersSummaryStrip players={[]} />
              </LoadingShape>
            )}
            {isComing && <ComingHeroCaseFile />}
            {!isComing && players.length > 0 && <PlayersSummaryStrip players={players} />}
            {!isComing && hero.data && <HeroCaseFile {...hero.data} />}
          </div>
        )}
        <PlayerFilterBar placeholder="Search subjects..." filters={filters} change={change}>
          <p className="type-caption ml-auto text-text-2 tabular-nums">{found.length.toLocaleString()} SUBJECTS</p>
        </PlayerFilterBar>
        <p className="type-small mb-3 text-text-2 low:hidden">{CASE_FILE_SORT_LABELS[filters.sort]} (hero excluded)</p>
        {isComing && (
          <div className="grid grid-cols-[repeat(auto-fill,minmax(190px,1fr))] gap-6 low:grid-cols-[repeat(auto-fill,minmax(212px,1fr))] low:mt-1.5 low:gap-3">
            {LOADING_CARDS.map(card => (
              <CaseCardSkeleton key={card} />
            ))}
          </div>
        )}
        {!isComing && players.length === 0 && <CaseFilesEmpty />}
        {!isComing && players.length > 0 && found.length === 0 && (
          <CaseFilesNoMatch onClear={() => change(NO_FILTERS)} />
        )}
        {!isComing && found.length > 0 && <PlayerCaseCards players={found.slice(0, shownCount)} scroller={scroller} />}
        {!isComing && remaining > 0 && (
          <div className="mt-8 flex justify-center">
            <Button onClick={() => setShownCount(count => count + CARDS_AT_ONCE)}>
              LOAD MORE — {remaining.toLocaleString()} REMAINING
            </Button>
          </div>
        )}
      </div>
    </div>
  );
}
