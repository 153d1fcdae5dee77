/*
 * Shows two things that draw on different sessions: the figures are summed over the sessions
 * handed in, while the bars come from the whole store, so a narrower `counted` changes the first
 * and not the second. Both use the same tournament ends. The pressed night is kept in the archive
 * visit and not here: a bar's id is its night key, `toggleNight` receives it, and the key comes
 * back through `useArchiveVisit` to mark the bar and uncover the clear button.
 */
import { X } from 'lucide-react';
import { useMemo, useRef } from 'react';
import type { SessionRow } from '../../../bridge/rows';
import { useHeldValue } from '../../kit/heldPlace';
import { classes } from '../../look/classes';
import { useIsLow } from '../../look/useMediaQuery';
import { Button } from '../../pieces/Button';
import { Card } from '../../pieces/Card';
import { useSessions } from '../../sessions/sessionsStore';
import { useTournamentEnds } from '../../sessions/tournamentEnds';
import { archiveVisit, toggleNight, useArchiveVisit } from '../archiveVisit';
import { ResultBarStrip } from './ResultBarStrip';
import { barOfNight, formView, haveMoved, recentNights, runningResultView } from './recentForm.view';

/** The running result, and the latest nights as bars. A press on one shows only that night in the list. */
export function RecentForm({ counted }: { counted: SessionRow[] }) {
  const lists = useSessions(state => state);
  const ends = useTournamentEnds();
  const isLow = useIsLow();
  const nightKey = useArchiveVisit(visit => visit.nightKey);
  // Splitting the sessions into nights and adding them up is kept out of renders that only change
  // the pressed night.
  const { result, isWin, volume, winShare, winRate } = useMemo(
    () => runningResultView(counted, lists.links, ends),
    [counted, lists, ends],
  );
  const bars = useRef<HTMLElement>(null);
  // Needs no `ends`: which nights are shown, and in what order, depends on the lists alone.
  // Outcomes join in when the bars are built.
  const latest = useMemo(() => recentNights(lists), [lists]);
  // Where nothing is held, the latest nights are drawn. `haveMoved` tells a night that is merely
  // added at the end from a change that would put another night under the pointer.
  const nights = useHeldValue(latest, { around: bars, comesByItself: haveMoved }) ?? latest;

  return (
    <Card
      dense
      className="grid gap-x-8 gap-y-4 @min-[520px]:grid-cols-[fit-content(290px)_1fr] low:flex low:items-center low:py-2"
    >
      <div className="flex justify-between gap-4 @min-[520px]:flex-col low:flex-row low:items-center">
        <div className="min-w-0">
          <p
            className={classes('type-figure whitespace-nowrap low:text-[20px] low:leading-6', !isWin && 'text-text-2')}
          >
            {result}
            <span className="type-small ml-2 font-medium text-text-2">BB</span>
          </p>
          <p className="type-small mt-1 whitespace-nowrap text-text-2 low:m-0">{volume}</p>
        </div>
        <p className="type-small shrink-0 text-text-2">
          <span className="font-medium text-text">{winShare}</span>
          <span className="block @min-[520px]:ml-2 @min-[520px]:inline low:ml-0! low:block!">{winRate}</span>
        </p>
      </div>
      <section
        ref={bars}
        aria-label="Recent Form"
        className="min-w-0 low:grid low:flex-1 low:grid-cols-[1fr_auto] low:items-center low:gap-x-3 low:gap-y-1"
      >
        <header className="mb-3 flex h-5 items-center gap-3 low:contents">
          <h3 className="type-caption text-text-2 low:sr-only">Recent Form</h3>
          <p className="type-small text-text-2 low:text-[12px] low:leading-4">{formView(nights, ends)}</p>
          {/* Keeps its room beside the bars, so that they stay where they were pressed. */}
          <Button
            look="quiet"
            icon={X}
            title="Clear filter"
            className={classes('low:row-span-2 ml-auto h-8! px-2!', !nightKey && 'invisible')}
            onClick={() => archiveVisit.setState({ nightKey: null })}
          >
            <span className="low:sr-only">Clear filter</span>
          </Button>
        </header>
        <ResultBarStrip
          bars={nights.map(night => barOfNight(night, ends, Date.now()))}
          heightPx={isLow ? 26 : 76}
          selectedId={nightKey}
          onSelect={toggleNight}
        />
      </section>
    </Card>
  );
}
