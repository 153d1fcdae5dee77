import { X } from 'lucide-react';
import { useMemo } from 'react';
import type { SessionRow } from '../../../bridge/rows';
import { classes } from '../../look/classes';
import { useIsLow } from '../../look/useMediaQuery';
import { Button } from '../../pieces/Button';
import { Card } from '../../pieces/Card';
import { useSessions } from '../../sessions/sessionsStore';
import { archiveVisit, toggleNight, useArchiveVisit } from '../archiveVisit';
import { ResultBarStrip } from './ResultBarStrip';
import { barOfNight, formView, recentNights, runningResultView } from './recentForm.view';

/** The running result, and the latest nights as bars. A press on one shows only that night in the list. */
export function RecentForm({ counted }: { counted: SessionRow[] }) {
  const lists = useSessions(state => state);
  const isLow = useIsLow();
  const nightKey = useArchiveVisit(visit => visit.nightKey);
  const { result, volume, winShare, winRate } = useMemo(
    () => runningResultView(counted, lists.links),
    [counted, lists],
  );
  const nights = useMemo(() => recentNights(lists), [lists]);

  return (
    <Card
      dense
      className="grid gap-x-8 gap-y-4 @min-[520px]:grid-cols-[fit-content(290px)_1fr] low:flex low:items-center low:py-2"
    >
      <div className="flex justify-between gap-4 @min-[520px]:flex-col low:flex-row low:items-center">
        <div className="min-w-0 low:flex low:items-center low:gap-4">
          <p
            className={classes(
              'type-figure whitespace-nowrap low:text-[24px] low:leading-8',
              !result.isWin && 'text-text-2',
            )}
          >
            {result.text}
            <span className="type-small ml-2 font-medium text-text-2">BB</span>
          </p>
          <p className="type-small mt-1 text-text-2 low:m-0">{volume}</p>
        </div>
        <p className="type-small shrink-0 text-text-2 low:hidden low:@min-[900px]:block">
          <span className="font-medium text-text">{winShare}</span>
          <span className="block @min-[520px]:ml-2 @min-[520px]:inline">{winRate}</span>
        </p>
      </div>
      <section
        aria-label="Recent Form"
        className="min-w-0 low:flex low:flex-1 low:flex-row-reverse low:items-center low:gap-3"
      >
        <header className="mb-3 flex h-5 items-center gap-3 low:m-0">
          <h3 className="type-caption text-text-2 low:sr-only">Recent Form</h3>
          <p className="type-small text-text-2 low:sr-only">{formView(nights)}</p>
          {nightKey && (
            <Button
              look="quiet"
              icon={X}
              className="ml-auto h-8! px-2!"
              onClick={() => archiveVisit.setState({ nightKey: null })}
            >
              Clear filter
            </Button>
          )}
        </header>
        <ResultBarStrip
          bars={nights.map(night => barOfNight(night, Date.now()))}
          heightPx={isLow ? 36 : 76}
          selectedId={nightKey}
          onSelect={toggleNight}
        />
      </section>
    </Card>
  );
}
