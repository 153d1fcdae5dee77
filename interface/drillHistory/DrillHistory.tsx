/*
 * Builds the history page, which switches between whole-hand sessions and single spots. For the
 * spots, one chosen day is shared by the activity strip and the day picker, and a hook supplies
 * the data for both the strip and the day below. That day keeps its own filter, its open concepts
 * and the attempt shown in the drawer, while drillDayView works out what to show from the day and
 * the filter. Choices travel up through callbacks, and everything else is derived anew on each
 * render.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { useState } from 'react';
import type { DrillAttempt, DrillDay } from '../../bridge/service';
import { sumOf } from '../../figures/sums';
import { countOf } from '../../words/forms';
import { useLoaded } from '../kit/latest';
import { classes } from '../look';
import { Button, IconButton } from '../pieces';
import { EmptyState } from '../pieces/EmptyState';
import { FailedState } from '../pieces/FailedState';
import { LoadingShape } from '../pieces/LoadingShape';
import { SectionHeading } from '../pieces/SectionHeading';
import { SegmentedControl } from '../pieces/SegmentedControl';
import { ToneBadge } from '../pieces/ToneBadge';
import { ActivityStrip } from './ActivityStrip';
import { AttemptGroup } from './AttemptGroup';
import { addDays, dayOf, longDayLabel } from './calendarDays';
import { DrillRevealDrawer } from './DrillRevealDrawer';
import { drillDayView, type ResultFilter } from './drillDay.view';
import { FullHandArchive } from './FullHandArchive';
import { readSessions } from './readSessions';
import { TONE_DOTS, ToneMark } from './ToneMark';
import { useSpotDays } from './useSpotDays';

type View = 'full-hand' | 'spot-trainer';
const VIEWS: { value: View; label: string }[] = [
  { value: 'full-hand', label: 'Full-hand sessions' },
  { value: 'spot-trainer', label: 'Spot trainer' },
];

/** What the player has drilled: whole hands by session, single decisions by day. */
export function DrillHistory() {
  // Null means that the player has not picked a view himself, so the default can still follow the
  // sessions. Until they have loaded, the length is undefined and not 0, which gives the full-hand
  // view; an empty list then turns it to the spot trainer. Once he has picked, the sessions no
  // longer matter.
  const [chosen, setView] = useState<View | null>(null);
  const { data: sessions, loading } = useLoaded(readSessions);
  // Who has played no whole hands yet is here for his spots.
  const view = chosen ?? (sessions?.length === 0 ? 'spot-trainer' : 'full-hand');
  return (
    <div className="h-full overflow-y-auto [scrollbar-gutter:stable]">
      <div className="mx-auto max-w-[1040px] space-y-6 px-6 py-8 low:space-y-4 low:py-4">
        <header className="flex flex-wrap items-end justify-between gap-4">
          <div>
            <p className="type-caption mb-1 text-text-2 low:hidden">Drill activity</p>
            <SectionHeading title="History" className="" />
          </div>
          <SegmentedControl label="What was drilled" value={view} onChange={setView} options={VIEWS} />
        </header>
        {view === 'spot-trainer' ? (
          <SpotDays />
        ) : loading ? (
          <LoadingShape className="h-64 rounded-card!" />
        ) : (
          <FullHandArchive sessions={sessions} />
        )}
      </div>
    </div>
  );
}

function SpotDays() {
  // Read once when this part mounts, so that strip, picker and data go by the same day even if
  // midnight passes meanwhile.
  const [today] = useState(() => dayOf(new Date()));
  const [chosen, setChosen] = useState(today);
  // A failure is shown before any day, and a day that is there before the loading shape. The strip
  // and the picker stay in all three cases, so that another day can still be chosen.
  const { strip, day, isOld, hasFailed, retry } = useSpotDays(today, chosen);
  const spots = sumOf(strip, one => one.spots);

  return (
    <>
      <section aria-label="Last 30 days">
        <p className="type-small mb-3 flex justify-between text-text-2 low:mb-1">
          <span>Last 30 days</span>
          <span>{countOf(spots, 'spot')}</span>
        </p>
        <ActivityStrip days={strip} today={today} chosen={chosen} onChoose={setChosen} />
      </section>
      <DayPicker day={chosen} today={today} onChange={setChosen} />
      {hasFailed ? (
        <FailedState
          title="This day can't be read right now"
          text="Your answers are safe. Try again in a moment."
          onRetry={retry}
        />
      ) : day ? (
        <Day key={day.date} day={day} isOld={isOld} />
      ) : (
        <LoadingShape className="h-40 rounded-card!" />
      )}
    </>
  );
}

type DayPickerProps = { day: string; today: string; onChange: (day: string) => void };

/**
 * Going back has no limit here, so the chosen day can leave the strip. Going forward ends at
 * today. The days are compared as text, which works only as long as their format sorts in the
 * order of time.
 */
const DayPicker = ({ day, today, onChange }: DayPickerProps) => (
  <div className="flex items-center gap-1 border-line border-t pt-4">
    <IconButton icon={ChevronLeft} label="Previous day" onClick={() => onChange(addDays(day, -1))} />
    <IconButton
      icon={ChevronRight}
      label="Next day"
      disabled={day >= today}
      onClick={() => onChange(addDays(day, 1))}
    />
    <h2 className="type-title mr-3 ml-2">{longDayLabel(day)}</h2>
    {day === today ? (
      <ToneBadge>Today</ToneBadge>
    ) : (
      <Button look="quiet" className="h-8! px-3!" onClick={() => onChange(today)}>
        Jump to today →
      </Button>
    )}
  </div>
);

/**
 * The parent gives it the date as its key, so another date mounts it afresh: the filter is back at
 * all, no concept is open and no attempt is revealed. With isOld the content stays readable and
 * usable but is faded to half.
 */
function Day({ day, isOld }: { day: DrillDay; isOld: boolean }) {
  const [filter, setFilter] = useState<ResultFilter>('all');
  // Holds the names of the open concepts, so several can be open at once.
  const [open, setOpen] = useState<ReadonlySet<string>>(new Set());
  const [revealed, setRevealed] = useState<DrillAttempt | null>(null);
  // This return has to stay below the useState calls, since React needs the same hooks in the same
  // order on each render.
  if (day.totalSpots === 0) {
    return (
      <EmptyState
        title="Nothing here yet"
        text={`No drills on ${longDayLabel(day.date)}. Start a session to see your work.`}
        className="py-16!"
      />
    );
  }

  // The filter goes in here, and `listed` comes out for three uses: the number shown, the choice
  // of the empty state and the attempts handed to the drawer. These have to agree, so take them
  // from the same call.
  const { brief, pulse, accuracy, note, filters, groups, listed } = drillDayView(day, filter);
  // A new filter closes all concepts. Choosing the filter that is already set does so too.
  const choose = (next: ResultFilter) => {
    setFilter(next);
    setOpen(new Set());
  };
  // Set.delete tells whether the name was there, so one call both closes an open concept and finds
  // a closed one: with a and b open, toggling a leaves b, and toggling c gives all three. The copy
  // is needed because React skips a state that is the same object as before.
  const toggle = (concept: string) => {
    const next = new Set(open);
    if (!next.delete(concept)) next.add(concept);
    setOpen(next);
  };

  return (
    <div className={classes('space-y-6 transition-opacity', isOld && 'opacity-50')}>
      <Brief brief={brief} pulse={pulse} />
      <div className="flex flex-wrap items-center gap-x-6 gap-y-3">
        <p className="flex items-baseline gap-3">
          {accuracy && <span className="font-bold text-[28px] leading-[34px]">{accuracy}</span>}
          <span className="type-small text-text-2">{note}</span>
        </p>
        <fieldset aria-label="Results" className="ml-auto flex flex-wrap gap-1">
          {filters.map(({ value, label, count, isChosen }) => (
            <button
              key={value}
              type="button"
              aria-pressed={isChosen}
              onClick={() => choose(value)}
              className={classes(
                'type-small flex h-8 items-center gap-1.5 rounded-lg px-2.5 transition',
                isChosen ? 'bg-white/10 text-text' : 'text-text-2 hover:bg-card-hover hover:text-text',
              )}
            >
              {value !== 'all' && <ToneMark tone={value} isQuiet={!isChosen} />}
              {label}
              <span className="font-semibold">{count}</span>
            </button>
          ))}
        </fieldset>
      </div>
      <section aria-label="Concepts">
        <p className="type-small mb-3 flex justify-between text-text-2">
          <span>Concepts</span>
          <span>{listed.length} shown</span>
        </p>
        {listed.length === 0 ? (
          <EmptyState
            title="No attempts match this filter."
            action={<Button onClick={() => choose('all')}>Show all</Button>}
          />
        ) : (
          <ul className="space-y-2">
            {groups.map(group => (
              <AttemptGroup
                key={group.concept}
                group={group}
                isOpen={open.has(group.concept)}
                onToggle={() => toggle(group.concept)}
                onOpenAttempt={setRevealed}
              />
            ))}
          </ul>
        )}
      </section>
      <DrillRevealDrawer attempts={listed} revealed={revealed} onReveal={setRevealed} />
    </div>
  );
}

type BriefProps = Pick<ReturnType<typeof drillDayView>, 'brief' | 'pulse'>;

/**
 * The sentence comes in pieces, and one without a tone keeps the normal colour; with a tone,
 * whatever isn't good gets the colour of caution. The text of a piece is also its key, so no two
 * pieces of a brief may read the same. The dots of the pulse are keyed by id and can repeat a tone
 * freely.
 */
const Brief = ({ brief, pulse }: BriefProps) => (
  <section aria-label="Session">
    <p className="type-caption mb-1 text-text-2">Session</p>
    <p className="max-w-[720px]">
      {brief.map(({ text, tone }) => (
        <span key={text} className={tone && (tone === 'good' ? 'text-good' : 'text-caution')}>
          {text}
        </span>
      ))}
    </p>
    <p className="mt-4 mb-2 flex justify-between text-[12px] text-text-2 leading-[18px]">
      <span>Pulse</span>
      <span>earliest → latest</span>
    </p>
    <p className="flex flex-wrap gap-1">
      {pulse.map(({ id, tone }) => (
        <span key={id} title={tone} className={classes('size-2 rounded-full', TONE_DOTS[tone])} />
      ))}
    </p>
  </section>
);
