/*
 * Tells the session as a list of highlights, each with an icon, a headline and perhaps cards.
 * `sessionHighlights` picks the beats from the entries, and one row draws each beat. A row that
 * has a hand to show reports its id through `onReview`; turning that id into an entry is left to
 * the parent.
 */
import { Award, Flame, type LucideIcon, Snowflake, TrendingDown } from 'lucide-react';
import { useMemo } from 'react';
import { classes } from '../../look';
import { PlayingCard } from '../../table';
import type { JourneyEntry } from '../journey';
import { FINDING_TINTS } from './findings.view';
import { sessionHighlights, type TimelineBeat } from './sessionHighlights';

type HowItWentTimelineProps = { entries: readonly JourneyEntry[]; onReview?: (handId: string) => void };

/** A session as a short story. */
export function HowItWentTimeline({ entries, onReview }: HowItWentTimelineProps) {
  // Recomputed when the array itself is a new one, so entries changed in place would leave the old
  // story standing. The hook has to stay above the early return.
  const beats = useMemo(() => sessionHighlights(entries), [entries]);
  if (beats.length === 0) return null;
  return (
    <section aria-label="How it went">
      <h2 className="type-caption text-text-2">How it went</h2>
      <ol className="-mx-2 mt-2">
        {beats.map((beat, place) => (
          <TimelineBeatRow key={beat.id} beat={beat} onReview={onReview} isLast={place === beats.length - 1} />
        ))}
      </ol>
    </section>
  );
}

/**
 * Typed as a full record: a new kind of beat icon fails to compile until it gets its picture here.
 */
const HIGHLIGHT_ICONS: Record<TimelineBeat['icon'], LucideIcon> = {
  best: Award,
  worst: TrendingDown,
  streak: Flame,
  cold: Snowflake,
};

/**
 * `isLast` ends the line that joins the icons; on a last row it would hang below the list.
 */
type TimelineBeatRowProps = { beat: TimelineBeat; onReview?: (handId: string) => void; isLast: boolean };

function TimelineBeatRow({ beat, onReview, isLast }: TimelineBeatRowProps) {
  const { icon, tone, headline, body, handId, heroCards } = beat;
  const Icon = HIGHLIGHT_ICONS[icon];
  // Needs both a hand and a listener. A beat without a hand, or a timeline without `onReview`,
  // stays plain text.
  const canOpen = Boolean(handId && onReview);
  // A real button brings focus and keyboard use, so a row that does nothing is a `div`. The same
  // flag guards the spread of `type` and `onClick` below, which is why the non-null marks there
  // hold; when it is false the spread adds nothing.
  const Row = canOpen ? 'button' : 'div';
  return (
    <li className="relative">
      {!isLast && <span className="absolute top-[54px] bottom-[-6px] left-[29px] w-px bg-line-strong" aria-hidden />}
      <Row
        {...(canOpen && { type: 'button', onClick: () => onReview!(handId!) })}
        className={classes(
          'group flex w-full items-center gap-4 rounded-xl p-2 text-left transition',
          canOpen && 'hover:bg-card-hover',
        )}
      >
        <span className="grid size-[42px] shrink-0 place-items-center rounded-[10px] border border-line bg-raised">
          <Icon size={20} strokeWidth={1.75} style={{ color: FINDING_TINTS[tone] }} aria-hidden />
        </span>
        <span className="min-w-0 flex-1">
          <span className="block font-medium text-text/90 group-hover:text-white">{headline}</span>
          {body && <span className="type-small block text-text-2">{body}</span>}
        </span>
        {heroCards.length > 0 && (
          <span className="flex shrink-0 gap-1">
            {heroCards.map(card => (
              <PlayingCard key={card} card={card} size="md" variant="review" />
            ))}
          </span>
        )}
      </Row>
    </li>
  );
}
