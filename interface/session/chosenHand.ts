import type { HandRow } from '../../bridge/rows';
import { goOnWith } from '../kit/goOnWith';
import { createLatest } from '../kit/latest';
import { progressStore } from '../progress/progressStore';
import type { ReplayStore } from '../replay/createReplay';
import { type HandAnalysisRecord, readAnalysisRow } from '../replay/hand/handAnalysis';
import { readHandRow } from '../replay/hand/replayHand';
import { toldDecisionOf } from '../replay/hand/toldDecision';
import { replayStore } from '../replay/replayStore';
import { openSession, type SessionContainer } from './openSession';

/** The hand that was chosen in the list, in the chart or with the keys. It comes to the table as soon as it is read. */
export const chosenHandId = ({ hands, currentHandIndex }: ReplayStore) => hands[currentHandIndex]?.id ?? null;

export const chooseHand = (id: number) => replayStore.getState().selectHandById(id);

/** Back to the overview. The list keeps its filter and order, but no hands that were only listed for review. */
export function leaveHand() {
  const { sidebarViewMode, clearInsightReview } = replayStore.getState();
  if (sidebarViewMode === 'insight_review') clearInsightReview();
  replayStore.setState({
    currentHandIndex: -1,
    hand: null,
    currentActionIndex: -1,
    analysisData: null,
    autoPlay: false,
    viewMode: 'table',
  });
}

/** Brings each chosen hand to the table, until the function that it gives is called. */
export function followChosenHand({ kind, id: sessionId }: SessionContainer) {
  const latest = createLatest();
  const unsubscribe = replayStore.subscribe(chosenHandId, async id => {
    const isWanted = latest.begin();
    openSession.setState({ brokenHandId: null });
    if (id === null) return;
    try {
      const { db, analysis } = window.ostelvan;
      const [hand, stored] = await Promise.all([
        db.getHand(id),
        analysis.getAnalysis(id).catch(goOnWith(null, `[Session] Hand ${id} stands there without its analysis`)),
      ]);
      if (!isWanted()) return;
      if (!hand) throw new Error('It is not in the database');
      putOnTable(hand, stored?.analysis ? readAnalysisRow(stored.analysis) : null);
    } catch (error) {
      console.error(`Failed to open hand ${id}:`, error);
      if (isWanted()) openSession.setState({ brokenHandId: id });
      return;
    }
    void progressStore.getState().completeTask('reviewHand');
    if (kind === 'session') remember(sessionId, id);
  });
  return () => {
    latest.drop();
    unsubscribe();
  };
}

/** Beside the highlights a hand begins at the decision that its card is about. */
function putOnTable(hand: HandRow, analysis: HandAnalysisRecord | null) {
  const { hands, currentHandIndex, sidebarViewMode, initializeWithHand, seekToDecision } = replayStore.getState();
  const { index_in_session } = hands[currentHandIndex]!; // in a sitting not the one of the row
  initializeWithHand({ ...readHandRow(hand, analysis), index_in_session }, hands, analysis);
  const told = sidebarViewMode === 'timeline' ? toldDecisionOf({ analysis }) : null;
  if (told !== null) seekToDecision(told);
  openSession.setState({ hand });
}

const remember = (sessionId: number, handId: number) =>
  window.ostelvan.db
    .setPreference(`last_hand_session_${sessionId}`, String(handId))
    .catch(goOnWith(null, '[Session] The last hand is not stored'));
