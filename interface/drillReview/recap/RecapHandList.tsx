/*
 * Shows the graded hands of a session in a scrolling column, with tabs to filter them and a marker
 * at either end. The chosen filter is the only state here; which hand is open and what a click
 * does come from the caller. recapHandsOf picks the hands and keeps the place that each has in the
 * whole session, and recapHandView turns entry and place into the texts of a card. The markers
 * count the whole session, whatever the filter.
 */
import { ArrowLeft } from 'lucide-react';
import { memo, useEffect, useRef, useState } from 'react';
import { handScoreColor } from '../../drillPlay/grading/handScore';
import { Button } from '../../pieces';
import { EmptyState } from '../../pieces/EmptyState';
import { ScoreArc } from '../../pieces/ScoreArc';
import { Tabs } from '../../pieces/Tabs';
import { PlayingCard } from '../../table';
import { type JourneyEntry, netBbOf } from '../journey';
import { RecapSessionMarker } from './RecapSessionMarker';
import { type RecapFilter, recapHandsOf, recapHandView } from './recapHands.view';
import { signedToneOf } from './signedTone';
import { VerdictBadge } from './VerdictBadge';

type OpenHand = (entry: JourneyEntry) => void;
type RecapHandListProps = {
  journeyEntries: readonly JourneyEntry[];
  /** The one that is open beside the list. */
  activeHandId: string | null;
  /**
   * Reaches each memoized card, so a new function at every render would draw them all again.
   */
  onHandClick: OpenHand;
  onBack: () => void;
  conceptLabel: string;
};

/**
 * The tabs from left to right. Each value is also a word of the empty state, as in "No wins this
 * session", so renaming one changes that text.
 */
const FILTERS: { value: RecapFilter; label: string }[] = [
  { value: 'all', label: 'All' },
  { value: 'wins', label: 'Wins' },
  { value: 'leaks', label: 'Leaks' },
];

/** All graded hands of the session, from its start to its end. */
export function RecapHandList({ journeyEntries, activeHandId, onHandClick, onBack, conceptLabel }: RecapHandListProps) {
  const [filter, setFilter] = useState<RecapFilter>('all');
  // Pairs of an entry and its place among all hands. If the third hand is the only win, the filter
  // for wins gives one pair with index 2, and its card still says 03.
  const shown = recapHandsOf(journeyEntries, filter);
  const list = useRef<HTMLUListElement>(null);
  // Follows the open hand when the detail steps to another one. A card already in full view
  // doesn't move, as "nearest" scrolls no further than needed. If the filter hides the open hand,
  // the query finds nothing and the list stays where it is. The filter isn't a dependency, so
  // changing the tab doesn't call the list back to the open hand.
  useEffect(() => {
    if (activeHandId) list.current?.querySelector('[aria-current=true]')?.scrollIntoView({ block: 'nearest' });
  }, [activeHandId]);
  return (
    <div className="flex h-full flex-col">
      <header className="flex h-12 shrink-0 items-center gap-2 px-2">
        <Button look="quiet" icon={ArrowLeft} title="Back to drills" onClick={onBack} className="h-8! px-2!">
          Back
        </Button>
        <span className="type-caption min-w-0 truncate text-text-2" title={conceptLabel}>
          {conceptLabel}
        </span>
      </header>
      <Tabs
        label="Hands"
        value={filter}
        onChange={setFilter}
        tabs={FILTERS.map(tab => ({ ...tab, count: recapHandsOf(journeyEntries, tab.value).length }))}
        className="shrink-0 px-4"
      />
      <div id="drill-recap-all-hands" className="min-h-0 flex-1 overflow-y-auto">
        <RecapSessionMarker kind="start" hands={journeyEntries.length} />
        {shown.length > 0 ? (
          <ul
            ref={list}
            data-has-open={activeHandId !== null || undefined}
            className="group divide-y divide-line border-line border-y"
          >
            {shown.map(({ entry, index }) => (
              <RecapHandCard
                key={entry.handId || index}
                entry={entry}
                index={index}
                isActive={activeHandId !== null && entry.handId === activeHandId}
                onHandClick={onHandClick}
              />
            ))}
          </ul>
        ) : (
          <EmptyState
            title={filter === 'all' ? 'No hands yet' : `No ${filter} this session`}
            text={filter === 'all' ? 'Hand cards appear here as you play.' : 'Try the All filter to see everything.'}
          />
        )}
        {journeyEntries.length > 0 && (
          <RecapSessionMarker kind="end" hands={journeyEntries.length} netBb={netBbOf(journeyEntries)} />
        )}
      </div>
    </div>
  );
}

/**
 * index is the place among all hands, not the row under the filter. The card gets isActive rather
 * than the id of the open hand, because that id changes for every card at each step. Entry and
 * index come apart for a like reason: the pair that holds them is made anew at each render and
 * would defeat the memo.
 */
type RecapHandCardProps = { entry: JourneyEntry; index: number; isActive: boolean; onHandClick: OpenHand };

/** A step from one hand to the next draws these two alone, however many there are. */
const RecapHandCard = memo(function RecapHandCard({ entry, index, isActive, onHandClick }: RecapHandCardProps) {
  // What a hand lacks is left out piece by piece: concept and score are null, cards is empty with
  // fewer than two, and faults is an empty text. result is null without an evDeltaBB, so where the
  // colour is taken below, the value is there.
  const { number, verdict, concept, title, cards, faults, score, result } = recapHandView(entry, index);
  return (
    <li className="[contain-intrinsic-block-size:auto_112px] [content-visibility:auto]">
      <button
        type="button"
        aria-current={isActive}
        disabled={!entry.handId}
        onClick={() => onHandClick(entry)}
        className="-outline-offset-2 type-small w-full px-4 py-3 text-left transition hover:bg-card-hover aria-current:bg-card-hover group-data-has-open:not-aria-current:opacity-55 group-data-has-open:not-aria-current:hover:opacity-100"
      >
        <span className="flex items-center gap-1.5">
          <span className="mr-0.5 font-semibold text-text-2">{number}</span>
          <VerdictBadge tone={verdict.tone}>{verdict.label}</VerdictBadge>
          {concept && <VerdictBadge>{concept}</VerdictBadge>}
        </span>
        <span className="mt-2 flex items-start gap-3">
          <span className="line-clamp-2 min-w-0 flex-1 font-medium text-[14px]">{title}</span>
          {score !== null && <RecapScoreRing score={score} />}
        </span>
        <span className="mt-2 flex min-h-5 items-center gap-2">
          {cards.length > 0 && (
            <span className="flex gap-1">
              {cards.map(card => (
                <PlayingCard key={card} card={card} size="sm" variant="review" />
              ))}
            </span>
          )}
          <span className="min-w-0 flex-1 text-[12px] text-text-2 leading-4">{faults}</span>
          {result && (
            <span className="font-semibold" style={{ color: signedToneOf(entry.evDeltaBB!) }}>
              {result}
            </span>
          )}
        </span>
      </button>
    </li>
  );
});

/**
 * The ring at the right of the title, drawn only for a hand whose score is a finite number.
 */
function RecapScoreRing({ score }: { score: number }) {
  // Held to 0 to 100 before arc, colour and figure use it, so that the three agree: 104 counts as
  // 100 in each. Only the figure is rounded, so 49.6 reads 50 but has the colour of 49.6.
  const shown = Math.max(0, Math.min(100, score));
  return (
    <ScoreArc score={shown} size={36} radius={15} stroke={3} color={handScoreColor(shown)}>
      <span className="font-semibold text-[12px] text-text leading-none">{Math.round(shown)}</span>
    </ScoreArc>
  );
}
