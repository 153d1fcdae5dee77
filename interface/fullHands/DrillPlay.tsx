/*
 * Plays a drill session at its first table and switches to the recap once the session is over or
 * is being ended. The session store drives it: its status picks the screen, and its tables feed
 * the header, the queue and the table view. The table part is mounted anew for each pair of
 * session and table, because it creates its live table only once per mount.
 */
import { type ReactElement, type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { Link, useNavigate } from 'react-router';
import { useStore } from 'zustand';
import { useDrillSession } from '../drillPlay';
import { endAndReview } from '../drillPlay/session/endAndReview';
import { keepSession, sessionTotals } from '../drillPlay/session/keepSession';
import { isSessionOver } from '../drillPlay/session/sessionState';
import { tellDisconnect } from '../drillPlay/session/tellDisconnect';
import { createLiveTable } from '../drillPlay/table/liveTable';
import { progressStore } from '../progress/progressStore';
import { ReplayScope } from '../replay';
import { usePlanBlockForSignature } from '../trainingPlan';
import { CoachWhisperDock } from './coach/CoachWhisperDock';
import { DrillSessionRecap } from './DrillSessionRecap';
import { DrillAnalysisQueue } from './header/DrillAnalysisQueue';
import { DrillSessionHeader } from './header/DrillSessionHeader';
import { EndAndReview } from './header/EndAndReview';
import { PlanBlockBanner } from './header/PlanBlockBanner';
import { DrillPlayView } from './table/DrillPlayView';
import { DrillPlayTipsHost } from './tour/DrillPlayTipsHost';
import { seenTips, tipFor } from './tour/tips';
import './fullHands.css';

export type DrillPlayProps = {
  /** What becomes of a session stands in the frame of other screens. */
  inRecapFrame: (recap: ReactElement) => ReactNode;
};

/** The session that is played, at the first of its tables, or what became of it. */
export function DrillPlay({ inRecapFrame }: DrillPlayProps) {
  // The empty list ties this to mounting, and a function that the effect returns is run on
  // unmounting.
  useEffect(keepSession, []);
  useEffect(tellDisconnect, []);
  // Brings up the recap as soon as the player ends the session, before the status in the store
  // says that it is over.
  const [isEnding, setEnding] = useState(false);
  const isOver = useIsOver();
  async function end() {
    setEnding(true);
    await endAndReview();
    // From here the status alone decides again: if the session is not over after all, the table
    // comes back.
    setEnding(false);
  }
  return isOver || isEnding ? inRecapFrame(<DrillSessionRecap />) : <PlayedSession onEnd={end} />;
}

/** A session that is being started takes the place of the last one once it is there. */
function useIsOver(): boolean {
  const status = useDrillSession(session => session.status);
  const isOver = isSessionOver(status);
  // Remembers the last answer from before a start. A session that ended, is then 'starting' and
  // then runs gives true, true, false, so the recap stays on screen until the new session is
  // there.
  const [wasOver, setWasOver] = useState(isOver);
  if (status === 'starting') return wasOver;
  // Set during rendering, which makes React render again at once. The comparison is needed, for an
  // unconditional set here would loop.
  if (wasOver !== isOver) setWasOver(isOver);
  return isOver;
}

/**
 * Shows only the first table of the order, and nothing below the navigation while there is none.
 * The key joins session and table id, so a new session gets a fresh live table even if its table
 * id is the same.
 */
function PlayedSession({ onEnd }: { onEnd: () => void }) {
  const tableId = useDrillSession(({ tableOrder }) => tableOrder[0]);
  const sessionId = useDrillSession(session => session.sessionId);
  const navigate = useNavigate();
  const leave = () => navigate('/drills');
  return (
    <div className="flex h-full flex-col overflow-hidden bg-ground">
      <nav
        aria-label="Location"
        className="type-small flex h-10 shrink-0 items-center justify-center gap-2 border-line border-b"
      >
        <Link to="/drills" className="rounded text-text-2 transition hover:text-text">
          Drills
        </Link>
        <span className="text-faint">/</span>
        <span className="font-medium">Session</span>
      </nav>
      {tableId && <PlayedTable key={`${sessionId} ${tableId}`} tableId={tableId} onLeave={leave} onEnd={onEnd} />}
    </div>
  );
}

type PlayedTableProps = { tableId: string; onLeave: () => void; onEnd: () => void };

function PlayedTable({ tableId, onLeave, onEnd }: PlayedTableProps) {
  // The initialiser runs once per mount, so a changed `tableId` alone would not be noticed here;
  // the key set by the parent covers that.
  const [live] = useState(() => createLiveTable(tableId));
  // A layout effect starts following before the browser paints, and what `follow` returns goes to
  // React as the cleanup.
  useLayoutEffect(() => live.follow(), [live]);
  const tables = useDrillSession(session => session.tables);
  const error = useDrillSession(session => session.error);
  const table = tables.get(tableId);
  const tip = tipFor(table, useStore(seenTips));

  const totals = sessionTotals(tables);
  // Gathers the analyses of every table in the session, not just of the one on screen.
  const completed = [...tables.values()].flatMap(({ completedAnalyses }) => completedAnalyses);
  const planBlock = usePlanBlockForSignature(
    useDrillSession(({ signature }) => signature),
    useDrillSession(({ sessionId }) => sessionId),
    completed.length,
  );
  // A boolean rather than the count, so the effect below fires when the first hand is completed
  // and not again with each further hand.
  const hasGradedHand = totals.completed > 0;
  useEffect(() => {
    if (hasGradedHand) void progressStore.getState().completeTask('completeDrill');
  }, [hasGradedHand]);

  // Has to stay below the hooks, which must run in the same order on every render.
  if (!table) return null;
  return (
    <ReplayScope replay={live.replay}>
      {planBlock && <PlanBlockBanner match={planBlock} />}
      <DrillSessionHeader live={live} planBlock={planBlock} totals={totals} completed={completed} onBack={onLeave}>
        <DrillAnalysisQueue totals={totals} live={live} />
        <EndAndReview hasGradedHand={hasGradedHand} onEnd={onEnd} />
      </DrillSessionHeader>
      {error && (
        // Lies over what is there, which so keeps its place.
        <div className="relative z-20 flex h-0 justify-center">
          <p
            role="alert"
            className="type-small mt-2 h-fit max-w-[80vw] rounded-control border border-bad/40 bg-[#2a1714] px-4 py-2 text-[#ffb4a9] shadow-raised"
          >
            {error}
          </p>
        </div>
      )}
      <DrillPlayView live={live} table={table} />
      <DrillPlayTipsHost tip={tip} />
      {tip !== 'intro' && <CoachWhisperDock isQuiet={tip === 'reveal'} />}
    </ReplayScope>
  );
}
