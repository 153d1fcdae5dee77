/*
 * Lays out the hand in play: the spot, the story, the table with its buttons, and the history or
 * reveal. One view, derived from the drill table, the replay position and the session's settings,
 * decides what each part shows. Wide screens have three columns, and the right one changes from
 * history to reveal when the hand is over. Narrow screens have one column, with the reveal in a
 * sheet.
 */
import { memo } from 'react';
import { useStore } from 'zustand';
import { COMMANDS } from '../../../bridge/commands';
import { getConceptName } from '../../../drills/concepts';
import { useCommands } from '../../commands/useCommands';
import { useDrillSession } from '../../drillPlay';
import type { DrillTable } from '../../drillPlay/drillTable';
import type { LiveTable } from '../../drillPlay/table/liveTable';
import { SpotStory } from '../../drillSpots';
import { classes } from '../../look';
import { useMediaQuery } from '../../look/useMediaQuery';
import { PokerTable } from '../../table';
import { SeatStyleOverride } from '../../table/appearance/TableThemeProvider';
import { HandRevealPane } from '../reveal/HandRevealPane';
import { ActionZone, NextHandButton } from './ActionZone';
import { DrillActionHistory } from './DrillActionHistory';
import { DrillSpotPanel } from './DrillSpotPanel';
import { EmptyDrillTable } from './EmptyDrillTable';
import { HandRecapSheet } from './HandRecapSheet';
import { liveTableView, revealInputs } from './liveTable.view';

/** The hand in play. Story, table and buttons each keep their place, whatever happens in them. */
export function DrillPlayView({ live, table }: { live: LiveTable; table: DrillTable }) {
  const config = useDrillSession(session => session.config);
  const sessionId = useDrillSession(session => session.sessionId);
  // Only the index is selected from the replay store, so other changes there do not render this
  // view again.
  const shownIndex = useStore(live.replay, ({ currentActionIndex }) => currentActionIndex);
  // The limit lies just under 1024 px, Tailwind's default lg width, so this switch agrees with the
  // max-lg classes.
  const isNarrow = useMediaQuery('(max-width: 1023px)');
  const view = liveTableView(table, shownIndex, config);
  // The command has a handler only once the hand is over, so its key cannot skip a running hand.
  // The hook has to stay above the early return, since React needs the same hooks on every render.
  useCommands(COMMANDS.fullHand, { next: view?.isOver ? live.deal : null });
  if (!view) return <EmptyDrillTable isBusy={table.inFlight} onDeal={live.deal} />;

  // The hand's id serves as key for the panel, table and reveal below, so a new hand mounts them
  // afresh and nothing of their local state carries over.
  const { hand, spot, shown, isOver } = view;
  const reveal = { liveHand: hand, ...revealInputs(table, sessionId) };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a press on its buttons takes no focus, so that Space still leads on
    <div
      className={classes('relative grid min-h-0 flex-1', !isNarrow && COLUMNS)}
      onMouseDown={event => (event.target as Element).closest('button') && event.preventDefault()}
    >
      {!isNarrow && (
        <aside className="overflow-y-auto p-4 xl:p-6">
          <DrillSpotPanel key={hand._id} spot={spot} />
        </aside>
      )}
      <main className="flex min-h-0 min-w-0 flex-col gap-2 px-4 pt-2">
        <div className="flex h-20 shrink-0 flex-col items-center justify-center max-lg:low:h-[60px]">
          {isNarrow && spot.concept && <p className="type-caption text-text-2">{getConceptName(spot.concept)}</p>}
          {(isOver || view.isHeroToAct) && (
            <SpotStory spot={spot} className="max-w-[720px] low:text-[13px] low:leading-5" />
          )}
        </div>
        <Table key={hand._id} heroIndex={view.heroIndex} isHeroToAct={view.isHeroToAct} isNarrow={isNarrow} />
        <ActionZone live={live} view={view} isBusy={table.inFlight} isNarrow={isNarrow} />
      </main>
      {!isNarrow && (
        <aside className="flex min-h-0 flex-col p-4 pb-[144px] xl:px-6">
          {isOver ? (
            <HandRevealPane key={hand._id} {...reveal} className="min-h-0 rounded-card border border-line bg-card" />
          ) : (
            <DrillActionHistory hand={hand} shown={shown} />
          )}
        </aside>
      )}
      {isNarrow && isOver && (
        <HandRecapSheet footer={<NextHandButton live={live} isBusy={table.inFlight} className="h-11! flex-1" />}>
          <HandRevealPane key={hand._id} {...reveal} className="min-h-0" />
        </HandRecapSheet>
      )}
    </div>
  );
}

/**
 * The outer columns have fixed widths and the middle one takes the rest. Its minimum of 0 lets it
 * shrink below the width of its content instead of pushing the side columns out.
 */
const COLUMNS = 'grid-cols-[200px_minmax(0,1fr)_320px] xl:grid-cols-[264px_minmax(0,1fr)_376px]';

/**
 * These are all plain values, so memo's shallow comparison holds and the table renders again from
 * above only when one of them changes. An object or function made on each render would undo that.
 */
type TableProps = { heroIndex: number; isHeroToAct: boolean; isNarrow: boolean };

/** It follows the replay by itself: grades that come meanwhile leave it alone. */
const Table = memo(function Table({ heroIndex, isHeroToAct, isNarrow }: TableProps) {
  // The decision badge is bound to the hero's seat and shows only while the hero is to act.
  const table = (
    <PokerTable
      showControls={false}
      fitsHeight
      forceHorizontal
      showDecisionBadge={isHeroToAct}
      decisionPlayerIndex={heroIndex}
      playerScale={isNarrow ? 'compact' : 'large'}
    />
  );
  // Narrow screens wrap the table to give the seats the review style for stacks; wide ones keep
  // the style already in force. Crossing the width limit changes the tree here, so the table is
  // mounted anew.
  return (
    <div className="min-h-0 flex-1 animate-[arrive_0.2s_backwards]">
      {isNarrow ? <SeatStyleOverride playerStackStyle="review">{table}</SeatStyleOverride> : table}
    </div>
  );
});
