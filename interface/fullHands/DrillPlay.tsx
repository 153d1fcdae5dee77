import { useEffect, useLayoutEffect, useState } from 'react';
import { Link, useNavigate } from 'react-router';
import { useStore } from 'zustand';
import { drillSessionStore, useDrillSession } from '../drillPlay';
import { keepSession, sessionTotals } from '../drillPlay/session/keepSession';
import { tellDisconnect } from '../drillPlay/session/tellDisconnect';
import { createLiveTable } from '../drillPlay/table/liveTable';
import { progressStore } from '../progress/progressStore';
import { ReplayScope } from '../replay';
import { usePlanBlockForSignature } from '../trainingPlan';
import { CoachWhisperDock } from './coach/CoachWhisperDock';
import { DrillSessionHeader } from './header/DrillSessionHeader';
import { PlanBlockBanner } from './header/PlanBlockBanner';
import { DrillPlayView } from './table/DrillPlayView';
import { DrillPlayTipsHost } from './tour/DrillPlayTipsHost';
import { seenTips, tipFor } from './tour/tips';
import './fullHands.css';

/** The session that is played, at the first of its tables. */
export function DrillPlay() {
  const tableId = useDrillSession(({ tableOrder }) => tableOrder[0]);
  const sessionId = useDrillSession(session => session.sessionId);
  const isOver = useDrillSession(({ status }) => status === 'ended');
  useEffect(keepSession, []);
  useEffect(tellDisconnect, []);
  // Without a session the page leads back to the drills.
  useEffect(() => {
    if (isOver) drillSessionStore.getState().reset();
  }, [isOver]);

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
      {tableId && <PlayedTable key={`${sessionId} ${tableId}`} tableId={tableId} onLeave={leave} />}
    </div>
  );
}

function PlayedTable({ tableId, onLeave }: { tableId: string; onLeave: () => void }) {
  const [live] = useState(() => createLiveTable(tableId));
  useLayoutEffect(() => live.follow(), [live]);
  const tables = useDrillSession(session => session.tables);
  const error = useDrillSession(session => session.error);
  const planBlock = usePlanBlockForSignature(useDrillSession(({ signature }) => signature));
  const table = tables.get(tableId);
  const tip = tipFor(table, useStore(seenTips));

  const totals = sessionTotals(tables);
  const completed = [...tables.values()].flatMap(({ completedAnalyses }) => completedAnalyses);
  const hasGradedHand = totals.completed > 0;
  useEffect(() => {
    if (hasGradedHand) void progressStore.getState().completeTask('completeDrill');
  }, [hasGradedHand]);

  if (!table) return null;
  return (
    <ReplayScope replay={live.replay}>
      {planBlock && (
        <PlanBlockBanner
          match={planBlock}
          played={completed.filter(({ completedAt }) => (completedAt ?? 0) > planBlock.readAtMs).length}
        />
      )}
      <DrillSessionHeader live={live} planBlock={planBlock} totals={totals} completed={completed} onBack={onLeave} />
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
