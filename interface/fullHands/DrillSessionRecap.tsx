import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { useShallow } from 'zustand/react/shallow';
import { drillSessionStore, useDrillSession } from '../drillPlay';
import { nextDrill } from '../drillPlay/session/nextDrill';
import { messageOf } from '../drillPlay/session/sessionState';
import { DrillRecapPage } from '../drillReview';
import { useToast } from '../toasts';

/** What became of the session that was played, and the way into the next one. */
export function DrillSessionRecap() {
  const session = useDrillSession(
    useShallow(({ sessionId, summary, config, signature, tableOrder, tables }) => ({
      sessionId,
      summary,
      config,
      signature,
      tableOrder,
      tables,
    })),
  );
  const status = session.summary?.status ?? 'pending';
  const isStarting = useDrillSession(state => state.status === 'starting');
  const isSummedUp = status !== 'pending';
  useEffect(() => {
    if (isSummedUp) void readLastHands();
  }, [isSummedUp]);

  const navigate = useNavigate();
  const toasts = useToast();
  async function start(weakConcepts?: string[]) {
    const { startSession } = drillSessionStore.getState();
    try {
      await startSession(nextDrill(session, weakConcepts));
      // The address may name the session that has ended.
      navigate('/drill-play', { replace: true });
    } catch (error) {
      const message = messageOf(error, 'Failed to start drill session');
      console.warn(`[${weakConcepts ? 'onRedrillWeak' : 'onRestart'}] startSession failed:`, message);
      toasts.error(message);
    }
  }
  /** A summary that has failed stays so until its hands are graded. */
  const gradeAgain = () =>
    drillSessionStore
      .getState()
      .forceFinalize()
      .catch(error => toasts.error(messageOf(error, 'Failed to finalize session')));
  return (
    <DrillRecapPage
      {...session}
      status={status}
      isStarting={isStarting}
      onBack={() => navigate('/drills')}
      onRefresh={gradeAgain}
      onRestart={() => start()}
      onRedrillWeak={start}
    />
  );
}

/** News of the last hands get lost, and only the service knows when the session has ended. */
async function readLastHands() {
  const { tableOrder, syncTableFromServer } = drillSessionStore.getState();
  for (const tableId of tableOrder) await syncTableFromServer(tableId);
}
