/*
 * Draws the library: a heading with filters that stays in place, the list that scrolls below it,
 * and over both the selection bar and the drawer of the open hand. Hands, filters and order live
 * in the library store, and this component only reads them. The sorted list goes to the table and
 * to the drawer alike, so stepping through hands in the drawer follows the order on the screen.
 */
import { Library, SearchX } from 'lucide-react';
import { type RefObject, useLayoutEffect, useMemo, useState } from 'react';
import { pluralS } from '../../words/forms';
import { importHands } from '../imports/importHands';
import { Button } from '../pieces/Button';
import { EmptyState } from '../pieces/EmptyState';
import { FailedScreen } from '../pieces/FailedScreen';
import { LoadingShape } from '../pieces/LoadingShape';
import { SectionHeading } from '../pieces/SectionHeading';
import { FilterBar } from './filters/FilterBar';
import { hasFilters, NO_FILTERS } from './filters/libraryFilters';
import { LibraryDrawer } from './LibraryDrawer';
import { changeFilters, readHands, useLibrary } from './library';
import { sortHands } from './librarySort';
import { SelectionBar } from './SelectionBar';
import { LibraryTable } from './table/LibraryTable';

/** The library's column, in which everything stands in line. */
const COLUMN = '@container mx-auto w-full max-w-[1240px] px-6 low:px-4';

export function HandLibrary({ search }: { search: RefObject<HTMLInputElement | null> }) {
  const state = useLibrary(library => library.state);
  const hands = useLibrary(library => library.hands);
  const sort = useLibrary(library => library.sort);
  const hasMore = useLibrary(library => library.hasMore);
  const isFiltered = useLibrary(library => hasFilters(library.filters));
  // The memo keeps the same array while neither the hands nor the order change, so other renders
  // don't sort again.
  const shown = useMemo(() => sortHands(hands, sort), [hands, sort]);
  const choice = useLibrary(library => library.choice);
  // State and not a ref, because the element doesn't exist during the first render. Setting it
  // causes another render, in which the table can be given its scroller.
  const [scroller, setScroller] = useState<HTMLDivElement | null>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: other hands, and another order, are read from the top
  useLayoutEffect(() => {
    // A layout effect runs before the browser paints, so the new list isn't seen at the old
    // position. `hands` isn't a trigger, so a list that merely grows while the player scrolls
    // doesn't send him back to the top.
    if (scroller) scroller.scrollTop = 0;
  }, [scroller, choice, sort]);

  // Stands below the hooks, since React needs the same hooks in the same order on each render.
  if (state === 'failed') return <FailedScreen title="Your hands can't be read right now" onRetry={readHands} />;
  // The head and the scroller both reserve the gutter of a scrollbar, though only the second one
  // scrolls. Without it their centred columns would have different widths and the filters would no
  // longer stand in line with the rows.
  return (
    <div className="relative flex h-full flex-col">
      <div className="shrink-0 overflow-hidden [scrollbar-gutter:stable]">
        <div className={`${COLUMN} pt-6 low:pt-3`}>
          <SectionHeading
            title="Library"
            className="mb-4 low:mb-2"
            meta={
              <p role="status" className="type-small text-text-2">
                {countView(state, shown.length, hasMore, isFiltered)}
              </p>
            }
          />
          <FilterBar search={search} />
        </div>
      </div>
      <div
        ref={setScroller}
        className="relative min-h-0 flex-1 scroll-pt-10 scroll-pb-24 overflow-y-auto [overflow-anchor:none] [scrollbar-gutter:stable]"
      >
        <div className={`${COLUMN} pb-24`}>
          {state === 'loading' && <RowsLoading />}
          {state === 'open' && shown.length === 0 && (isFiltered ? <NoMatches /> : <NoHands />)}
          {shown.length > 0 && scroller && <LibraryTable hands={shown} scroller={scroller} />}
        </div>
      </div>
      <SelectionBar />
      <LibraryDrawer hands={shown} />
    </div>
  );
}

/** "50 hands loaded (filtered) • scroll for more" */
function countView(state: string, count: number, hasMore: boolean, isFiltered: boolean) {
  if (state === 'loading') return 'Loading hands...';
  // With filters, zero is a result worth telling. Without them there is nothing to count, so the
  // line says what the page is for.
  if (count === 0) return isFiltered ? '0 hands loaded (filtered)' : 'Browse and review your poker hands';
  // The plus marks a count that isn't final: 50 loaded hands with more to come begin with "50+".
  const hands = `${count.toLocaleString()}${hasMore ? '+' : ''} hand${pluralS(count)} loaded`;
  return `${hands}${isFiltered ? ' (filtered)' : ''}${hasMore ? ' • scroll for more' : ''}`;
}

/**
 * Each opacity is also the React key of its row, so the values must differ.
 */
const RowsLoading = () => (
  <div role="status" aria-label="Loading hands..." className="space-y-2 pt-10">
    {[1, 0.85, 0.7, 0.55, 0.4, 0.25].map(opacity => (
      <div key={opacity} style={{ opacity }}>
        <LoadingShape className="h-10" />
      </div>
    ))}
  </div>
);

/**
 * Stands here only when filters are set, so clearing them is the way out that it offers.
 */
const NoMatches = () => (
  <EmptyState
    picture={<SearchX size={20} strokeWidth={1.75} aria-hidden />}
    title="No matching hands"
    text="Try other words or fewer filters."
    action={<Button onClick={() => changeFilters(NO_FILTERS)}>Clear</Button>}
    className="py-16!"
  />
);

/**
 * Used only without filters, when an empty list can't be the result of a search. It therefore
 * offers an import and not a reset.
 */
const NoHands = () => (
  <EmptyState
    picture={<Library size={20} strokeWidth={1.75} aria-hidden />}
    title="No hands yet"
    text="Every hand that you import stands here, to be searched, tagged and reviewed."
    action={<Button onClick={() => importHands('button')}>Import Hands</Button>}
    className="py-16!"
  />
);
