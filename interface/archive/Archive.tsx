/*
 * Puts the archive screen together: heading and tabs, then either the insights or the filtered
 * list, and a panel with the summary of one row. Lists and view settings go through filterSessions
 * into counted, and from there through archiveRows into rows. The totals and the recent form read
 * counted, the table reads rows. Which row is previewed comes from the archive visit, and the
 * effects here change it through preview. The scroll offset is kept in archivePlace, outside the
 * component, so it outlasts a switch of tabs.
 */
import { type RefObject, useEffect, useLayoutEffect, useMemo, useState } from 'react';
import { SectionHeading } from '../pieces/SectionHeading';
import { SegmentedControl } from '../pieces/SegmentedControl';
import { useSessions } from '../sessions/sessionsStore';
import { useTournamentEnds } from '../sessions/tournamentEnds';
import { ArchiveFilters } from './ArchiveFilters';
import { archiveRows, findGroup, importsView, totalsView } from './archive.view';
import { PAGE_COLUMN } from './archiveLayout';
import { preview, useArchiveVisit } from './archiveVisit';
import { useBuyIns } from './buyIns';
import { ArchiveInsights } from './insights/ArchiveInsights';
import { NoMatches } from './NoMatches';
import { RecentForm } from './recentForm/RecentForm';
import { filterSessions } from './sessionFilters';
import { useSessionFlags } from './sessionFlags';
import { useKnownStatuses } from './sessionStatus';
import { archivePlace, beginAtTop, sessionsViewState, useSessionsView } from './sessionsViewState';
import { PreviewPanel } from './summary/PreviewPanel';
import { SelectionBar } from './table/SelectionBar';
import { SessionTable } from './table/SessionTable';
import { useIsWide } from './useIsWide';

/**
 * The const assertion keeps the values as literal types, which SegmentedControl can hand back as
 * the new pageTab.
 */
const TABS = [
  { value: 'archive', label: 'Archive' },
  { value: 'insights', label: 'Insights' },
] as const;

type ArchiveProps = {
  /**
   * Belongs to the page, which focuses the field through it. It is empty while the insights are
   * shown, as the filters are not drawn then.
   */
  search: RefObject<HTMLInputElement | null>;
  /** Of a visit that begins at the top, and not where the player was before. */
  visitKey: string | null;
};

/** The list with its filters, and beside it the summary of one row. */
export function Archive({ search, visitKey }: ArchiveProps) {
  // The initializer runs during the first render, before archivePlace is read further down; an
  // effect would come after that read. The page uses visitKey as the React key too, so another
  // such visit mounts this component anew and runs it again.
  useState(() => visitKey && beginAtTop(visitKey));
  const lists = useSessions(state => state);
  const settings = useSessionsView(state => state);
  const flags = useSessionFlags(state => state);
  const buyIns = useBuyIns();
  const ends = useTournamentEnds();
  const statuses = useKnownStatuses();
  const { nightKey, previewedKey } = useArchiveVisit(visit => visit);
  const isWide = useIsWide();
  const hasInsights = settings.pageTab === 'insights';

  const { analyzedSittings } = statuses;
  // The current time is taken when one of the inputs changes, not on every render.
  const counted = useMemo(
    () => filterSessions(lists.sessions, settings, Date.now(), analyzedSittings),
    [lists, settings, analyzedSittings],
  );
  const rows = useMemo(
    () => archiveRows({ lists, counted, settings, flags, buyIns, ends, statuses, nightKey }),
    [lists, counted, settings, flags, buyIns, ends, statuses, nightKey],
  );
  // The search also gets the full lists, so the summary of a row stays when a filter hides that
  // row.
  const previewed = previewedKey ? findGroup(previewedKey, rows, lists) : null;

  // Beside the list there is room for a summary from the start. Over it, the player asks for one. A picked night stands alone in the
  // list, and so does its summary.
  const firstKey = (rows.find(row => row.key === archivePlace.rowKey) ?? rows[0])?.key;
  // Without a picked night, a summary whose row is filtered out does not count as missing. With
  // one, it must be among the rows shown.
  const isMissing = !previewed || (nightKey !== null && !rows.includes(previewed));
  // A null key stops this effect from choosing a row, while undefined or a key that finds nothing
  // leads to firstKey. That is the remembered row if it is still listed, or else the top one. With
  // no rows there is nothing to choose.
  useEffect(() => {
    if (isWide && isMissing && previewedKey !== null && firstKey) preview(firstKey);
  }, [isWide, isMissing, previewedKey, firstKey]);
  // What lay beside the list must not suddenly cover it.
  useLayoutEffect(() => {
    // This is undefined and not null, so that the effect above can choose a row once the window is
    // wide again.
    if (!isWide) preview(undefined);
  }, [isWide]);

  // The element is kept in state and not in a ref, because the table needs it as a prop and its
  // arrival must cause another render.
  const [scroller, setScroller] = useState<HTMLDivElement | null>(null);
  // By the time scroller is set, the table has been rendered with it, so there is something to
  // scroll. Coming back from the insights creates a new element, and the offset is restored again.
  useLayoutEffect(() => {
    if (scroller) scroller.scrollTop = archivePlace.scrollTop;
  }, [scroller]);

  return (
    <div className="flex h-full">
      <div className="relative flex min-w-0 flex-1 flex-col">
        {/* Both keep the room of a scroll bar, so that they stand in line. */}
        <div className="shrink-0 overflow-hidden [scrollbar-gutter:stable]">
          <div className={`${PAGE_COLUMN} pt-6 low:pt-3`}>
            <SectionHeading
              title="Session"
              accent="archive"
              className="mb-5 low:mb-2"
              badge={
                <SegmentedControl
                  label="Shown"
                  value={settings.pageTab}
                  onChange={pageTab => sessionsViewState.setState({ pageTab })}
                  options={TABS}
                  className="low:[&_button]:h-7"
                />
              }
              meta={<p className="type-small text-text-2">{importsView(lists.sessions)}</p>}
            />
            {!hasInsights && (
              <>
                <RecentForm counted={counted} />
                <ArchiveFilters search={search} />
              </>
            )}
          </div>
        </div>
        {hasInsights ? (
          <ArchiveInsights />
        ) : (
          <div
            ref={setScroller}
            className="relative min-h-0 flex-1 scroll-pt-10 scroll-pb-24 overflow-y-auto [overflow-anchor:none] [scrollbar-gutter:stable]"
            onScroll={event => {
              // Written straight to the shared object without setting state, so scrolling does not
              // render the screen again.
              archivePlace.scrollTop = event.currentTarget.scrollTop;
            }}
          >
            <div className={`${PAGE_COLUMN} pb-24`}>
              {rows.length === 0 && <NoMatches />}
              {rows.length > 0 && scroller && (
                <SessionTable
                  rows={rows}
                  previewedKey={previewed?.key}
                  statuses={statuses}
                  scroller={scroller}
                  followsFocus={isWide}
                />
              )}
              <p className="type-small mt-4 text-center text-text-2">{totalsView(counted, ends)}</p>
            </div>
          </div>
        )}
        {!hasInsights && <SelectionBar />}
      </div>
      <PreviewPanel group={previewed} isBeside={isWide} />
    </div>
  );
}
