/*
 * Shows a button with the counts of finished and pending hands, and a panel under it that lists
 * both kinds. Waiting hands come from the tables' own queues, finished ones from the journey
 * entries built out of the same session state. Choosing a finished hand stores its id, which opens
 * the modal, closes the panel and pauses the live table. The button lights up briefly when the
 * finished count rises.
 */
import { Layers } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useDrillSession } from '../../drillPlay';
import type { DrillSessionTotals } from '../../drillPlay/session/keepSession';
import type { LiveTable } from '../../drillPlay/table/liveTable';
import { DrillPlayHandModal, journeyEntriesOf, PendingHandCard, QueueHandCard } from '../../drillReview';
import { classes } from '../../look';
import { OpenPanel, useOpenPanel } from '../../pieces/OpenPanel';

/**
 * Caps the finished hands in the panel only. The modal still gets the whole journey, and waiting
 * hands are listed without a cap.
 */
const LISTED = 8;
const GLOWS_MS = 650;

/** How many finished hands are graded. Its panel leads to each of them. */
export function DrillAnalysisQueue({ totals, live }: { totals: DrillSessionTotals; live: LiveTable }) {
  const { completed, pending } = totals;
  const tables = useDrillSession(session => session.tables);
  const tableOrder = useDrillSession(session => session.tableOrder);
  const panel = useOpenPanel({ placement: 'bottom-end', gapPx: 8 });
  const [openId, setOpenId] = useState<string | null>(null);
  const hasOpenHand = openId !== null;
  // What live.pause() returns becomes the effect's cleanup, so it runs when the hand is closed or
  // this component unmounts. The effect hangs on the boolean and not on the id: moving from one
  // hand to another inside the modal neither ends the pause nor starts a second one.
  useEffect(() => (hasOpenHand ? live.pause() : undefined), [hasOpenHand, live]);

  const journey = journeyEntriesOf({ tables, tableOrder });
  // A table id without an entry in the map adds nothing. The panel reverses this list, so what was
  // queued last stands on top.
  const waiting = tableOrder.flatMap(tableId => tables.get(tableId)?.pendingAnalysisQueue ?? []);
  return (
    <>
      <button
        ref={panel.refs.setReference}
        type="button"
        {...panel.getReferenceProps()}
        className={classes(
          'type-small flex h-9 shrink-0 items-center gap-2 rounded-control px-3 text-text-2 transition hover:bg-card-hover hover:text-text',
          useGlow(completed) && 'bg-accent/15 text-text',
        )}
      >
        <Layers size={16} strokeWidth={1.75} className={classes(pending > 0 && 'text-accent')} aria-hidden />
        <span className="whitespace-nowrap">
          <span className="max-sm:sr-only">Analyzed </span>
          {completed}
          <span className="max-lg:sr-only"> / {pending} pending</span>
        </span>
      </button>
      <OpenPanel panel={panel} label="Analysis queue">
        <div className="flex max-h-(--room) w-[400px] max-w-[calc(100vw-16px)] flex-col rounded-card border border-line-strong bg-raised p-2 shadow-raised">
          <header className="type-small flex items-baseline justify-between px-2.5 py-1.5">
            <h2 className="font-semibold">Analysis queue</h2>
            <span className="text-text-2">{pending} pending</span>
          </header>
          <div className="max-h-[440px] min-h-0 overflow-y-auto">
            {waiting.toReversed().map(({ pendingAnalysisId, heroCards }) => (
              <PendingHandCard key={pendingAnalysisId} heroCards={heroCards} />
            ))}
            {journey
              .slice(-LISTED)
              .reverse()
              .map(entry => (
                <QueueHandCard
                  key={entry.handId}
                  entry={entry}
                  onClick={() => {
                    // An entry without an id can't be opened, and pressing it leaves the panel as
                    // it is.
                    if (!entry.handId) return;
                    setOpenId(entry.handId);
                    panel.close();
                  }}
                />
              ))}
            {waiting.length + journey.length === 0 && (
              <p className="type-small px-2.5 py-6 text-center text-text-2">Completed hands will appear here.</p>
            )}
          </div>
        </div>
      </OpenPanel>
      <DrillPlayHandModal
        journeyEntries={journey}
        handId={openId}
        onSelect={setOpenId}
        onClose={() => setOpenId(null)}
      />
    </>
  );
}

/** For a moment after each rise of a count. */
function useGlow(count: number): boolean {
  const [seen, setSeen] = useState({ count, isGlowing: false });
  // Setting state while rendering makes React render again at once, before painting, and the
  // comparison keeps that from looping. Going from 3 to 4 starts a glow. Going from 4 to 0 starts
  // none, but lets a running one finish.
  if (count !== seen.count) setSeen({ count, isGlowing: count > seen.count || seen.isGlowing });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another rise begins anew
  useEffect(() => {
    if (!seen.isGlowing) return;
    // The count is in the effect's dependencies, so a second rise clears this timer and the full
    // time runs again. The update works on the latest state, which keeps the count that is current
    // when the timer fires.
    const timer = setTimeout(() => setSeen(({ count }) => ({ count, isGlowing: false })), GLOWS_MS);
    return () => clearTimeout(timer);
  }, [seen.count, seen.isGlowing]);
  return seen.isGlowing;
}
