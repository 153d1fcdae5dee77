/*
 * Lists the analysed hands by day, with search, a strip of scores and keyboard movement. The
 * loaded hands are filtered and grouped first, and the flattened groups then set the order for the
 * arrow keys and the tab stop. A live hand has its own row on top until the loaded list contains
 * its id; from then on its state is merged into the listed row. Selection belongs to the parent,
 * while the query and the last focused row are kept here.
 */
import { Search, X } from 'lucide-react';
import { type KeyboardEvent, useDeferredValue, useMemo, useState } from 'react';
import type { AnalyzedHandEntry } from '../../../bridge/service';
import { countOf } from '../../../words/forms';
import { takeKey } from '../../kit/keys';
import { rowByKey } from '../../kit/rows';
import { useTickingNow } from '../../kit/tickingNow';
import { EmptyState } from '../../pieces/EmptyState';
import { FailedState } from '../../pieces/FailedState';
import { Field } from '../../pieces/Field';
import { IconButton } from '../../pieces/IconButton';
import { LoadingShape } from '../../pieces/LoadingShape';
import type { LiveHandSummary } from '../flow/liveHand';
import { AnalyzedHandRow } from './AnalyzedHandRow';
import { listedRow, nowRow } from './analyzedHandRow.view';
import { SCORE_COLORS, scoreTone } from './handLabels';
import { averageScore, findHands, groupByDay } from './listedHands';
import { analysisRowStatus } from './rowStatus';
import { ScoreStrip } from './ScoreStrip';

type AnalyzedHandsListProps = {
  /** Null until they are there. */
  hands: AnalyzedHandEntry[] | null;
  /**
   * Matters only while `hands` is null; a list that is already there stays on screen.
   */
  hasFailed: boolean;
  onRetry: () => void;
  liveHand: LiveHandSummary | null;
  /** The hand that is on screen. */
  shownId: string | null;
  /**
   * Marks the row on top, which is not compared with `shownId`.
   */
  isLiveShown: boolean;
  onSelect: (id: string) => void;
  onSelectLive: () => void;
};

/** The hands that were analysed singly, and above them the one that is being studied. */
export function AnalyzedHandsList(props: AnalyzedHandsListProps) {
  const { hands, hasFailed, onRetry, liveHand, shownId, isLiveShown, onSelect, onSelectLive } = props;
  const [query, setQuery] = useState('');
  // Deferred, so typing stays quick while a long list catches up. The message for no matches
  // quotes this value, not `query`, and so fits the list that is drawn.
  const sought = useDeferredValue(query.trim());
  const all = hands ?? [];
  // Starts from `hands` and not from `all`, which is a new array on each render while `hands` is
  // null and would defeat the memo.
  const groups = useMemo(() => groupByDay(findHands(hands ?? [], sought)), [hands, sought]);
  const isListed = all.some(({ _id }) => _id === liveHand?.handId);
  // Null once the hand is listed, so it is neither drawn nor counted twice: five listed hands and
  // a live one make six, before and after it joins the list.
  const now = liveHand && !isListed ? liveHand : null;
  // The clock is needed only while the live hand or a listed one is being worked on.
  const nowMs = useTickingNow({
    isTicking: isUnderWay(liveHand) || all.some(hand => analysisRowStatus(hand).key === 'working'),
  });

  // The row that had the focus last, by click or by key. It may be hidden by a later search.
  const [reachedId, setReachedId] = useState<string | null>(null);
  const shownHands = groups.flatMap(group => group.hands);
  // One listed row takes part in Tab: the last reached, else the shown one, else the first,
  // provided that the search still lets it through. If 'b' was reached but is filtered out and 'c'
  // is shown and visible, the stop is 'c'. Without any row it is undefined.
  const stopId = [reachedId, shownId].find(id => shownHands.some(({ _id }) => _id === id)) ?? shownHands[0]?._id;

  // For the score strip, where the chosen hand may lie outside the visible part of the list. A
  // click on a row selects without scrolling.
  function selectAndShow(hand: AnalyzedHandEntry) {
    onSelect(hand._id);
    // Waits for the next frame so that the selection can be drawn first. The strip holds all
    // hands, so the row may be missing because of the search; then nothing scrolls.
    requestAnimationFrame(() => rowOf(hand._id)?.scrollIntoView({ block: 'nearest', behavior: 'smooth' }));
  }
  // Moves the focus, not the selection. The focused row reports back through onFocus, and the tab
  // stop follows it.
  function moveByKey(event: KeyboardEvent) {
    // Gives -1 for the live row on top, as it is not among the listed hands, so keys pressed there
    // are left alone.
    const place = shownHands.findIndex(({ _id }) => _id === (event.target as HTMLElement).dataset.analyzedHand);
    const next = place < 0 ? null : rowByKey(event.key, place, shownHands.length);
    if (next === null) return;
    takeKey(event); // beside the list there is a replay
    rowOf(shownHands[next]!._id)?.focus();
  }

  return (
    <div className="flex h-full flex-col">
      <header className="flex shrink-0 items-end justify-between gap-3 px-5 pt-4 pb-3">
        <div className="min-w-0">
          <h2 className="font-semibold">Hands</h2>
          <Count hands={all} count={all.length + (now ? 1 : 0)} />
        </div>
        <ScoreStrip hands={all} selectedId={shownId} onSelect={selectAndShow} />
      </header>
      {all.length > 0 && <HandSearch query={query} onChange={setQuery} />}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: hears its rows, which are buttons */}
      <div onKeyDown={moveByKey} className="min-h-0 flex-1 overflow-y-auto px-2 pb-4">
        {now && <AnalyzedHandRow row={nowRow(now, nowMs)} isSelected={isLiveShown} isTabStop onClick={onSelectLive} />}
        {hands === null && !hasFailed && <RowsLoading />}
        {hands === null && hasFailed && (
          <FailedState
            title="Your hands can't be read right now"
            text="They are safe at the service."
            onRetry={onRetry}
          />
        )}
        {hands?.length === 0 && !now && (
          <EmptyState
            title="No hands yet"
            text="Paste a hand history or describe a spot, and it appears here with its grade."
          />
        )}
        {all.length > 0 && groups.length === 0 && (
          <EmptyState
            title={`No hands match “${sought}”`}
            text="Try a hand like AA or AKs, a position, or a word from the headline."
          />
        )}
        {groups.map((group, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a day may come twice where the order is not by time
          <section key={`${group.label} ${place}`} aria-label={group.label}>
            <h3 className="type-caption px-3 pt-4 pb-1 text-text-2">{group.label}</h3>
            {group.hands.map(hand => (
              <AnalyzedHandRow
                key={hand._id}
                row={listedRow(hand, hand._id === liveHand?.handId ? liveHand : null, nowMs)}
                isSelected={hand._id === shownId}
                isTabStop={hand._id === stopId}
                onClick={() => onSelect(hand._id)}
                onFocus={() => setReachedId(hand._id)}
              />
            ))}
          </section>
        ))}
      </div>
    </div>
  );
}

/**
 * The id is escaped because it goes into a selector, where a quote or backslash would break it.
 * Null when the row isn't drawn.
 */
const rowOf = (id: string) => document.querySelector<HTMLElement>(`[data-analyzed-hand="${CSS.escape(id)}"]`);

/**
 * False without a live hand or a stage, and false for the three stages that are final.
 */
const isUnderWay = (live: LiveHandSummary | null) =>
  Boolean(live?.stage && !['ready', 'graded', 'failed'].includes(live.stage.key));

/**
 * `count` comes separately because it includes the live hand on top, which has no part in the
 * average.
 */
function Count({ hands, count }: { hands: AnalyzedHandEntry[]; count: number }) {
  const average = averageScore(hands);
  return (
    <p className="type-small truncate text-text-2">
      {count === 0 ? 'None yet' : countOf(count, 'hand')}
      {average !== null && (
        <>
          {' · average '}
          <span className={SCORE_COLORS[scoreTone(average)]}>{average}</span>
        </>
      )}
    </p>
  );
}

function HandSearch({ query, onChange }: { query: string; onChange: (query: string) => void }) {
  const clear = () => onChange('');
  return (
    <div className="relative shrink-0 px-5 pb-2">
      <Field
        label="Search hands"
        isLabelHidden
        icon={Search}
        placeholder="Search hands: AA, AKs, 3-bet…"
        value={query}
        onChange={({ target }) => onChange(target.value)}
        onKeyDown={event => {
          // Escape clears a filled search and goes no further, so nothing around the list reacts
          // to the same press. With an empty search it passes through.
          if (event.key !== 'Escape' || !query) return;
          event.stopPropagation();
          clear();
        }}
      />
      {query && <IconButton icon={X} label="Clear search" onClick={clear} className="absolute top-0.5 right-6" />}
    </div>
  );
}

const RowsLoading = () => (
  <div role="status" aria-label="Loading hands" className="space-y-2 p-2">
    {[1, 2, 3, 4].map(row => (
      <LoadingShape key={row} className="h-20 rounded-xl" />
    ))}
  </div>
);
