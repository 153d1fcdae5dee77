import { drillSessionStore } from './drillSessionStore';
import { messageOf } from './sessionState';

/** Ends the session for its report. When that fails and the session still runs, the store says why. */
export async function endAndReview() {
  const { getState, setState } = drillSessionStore;
  const { sessionId, tableOrder, forceFinalize, syncTableFromServer } = getState();
  try {
    await forceFinalize();
  } catch (error) {
    const message = messageOf(error, 'Failed to finalize session');
    console.warn('[DrillPlay] end/force-finalize threw:', message);
    // It may have been heard all the same.
    for (const tableId of tableOrder) await syncTableFromServer(tableId);
    if (getState().sessionId === sessionId && getState().status === 'active') setState({ error: message });
  }
}
