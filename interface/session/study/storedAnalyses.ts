/*
 * Keeps the hands of the open session in step with the analyses that are stored. Events lead to a
 * reread, which merges the fresh rows into `openSession`, then into the replay, and lastly passes
 * the analysis of the hand on the table to `takeStudiedHand`. Apart from that, `reconcile` runs
 * once when the hands are read and the player is signed in, and a reread follows only if it
 * brought something.
 */
import { authStore } from '../../account/authStore';
import { keepEqual } from '../../kit/keepEqual';
import { createLatest } from '../../kit/latest';
import { replayStore } from '../../replay/replayStore';
import { openSession, type SessionContainer } from '../openSession';
import { readListedHands, readRow } from '../readSession';
import { readListedHand, type SessionHand, toReplayHand } from '../sessionHand';
import { newestOf, takeStudiedHand } from './studiedHands';

/**
 * Each reread begins here and asks after both of its waits whether it is still wanted, before it
 * touches a store.
 */
const latest = createLatest();

/** Takes over what is stored of the service's work, until the function that it gives is called. */
export function followStoredAnalyses(container: SessionContainer) {
  const isOurs = (kind: string, id: number) => kind === container.kind && id === container.id;
  const reread = () =>
    rereadAnalyses(container).catch(error => console.warn('The analyses cannot be read again (non-fatal):', error));
  const stops = [
    window.ostelvan.on('sessions:analysis-changed', ({ kind, id }) => void (isOurs(kind, id) && reread())),
    window.ostelvan.on('analysis:idsConfirmed', reread),
    window.ostelvan.on('analysis:studyEvent', event => {
      // A `synced` event that fetched no hands, or does not say how many, has no need of a reread.
      const hasNewHands = event.type === 'synced' && Boolean(event.data.fetchedHands);
      if (hasNewHands && isOurs(event.containerKind, event.localSessionId)) void reread();
    }),
    whenReadAndSignedIn(() =>
      reconcile(container).then(
        isChanged => void (isChanged && reread()),
        error => console.warn('[SessionDetail] Reconcile failed:', error),
      ),
    ),
  ];
  return () => {
    // A reread that is still waiting must not write its hands into the session that is opened
    // next.
    latest.drop();
    for (const stop of stops) stop();
  };
}

/** The hands stay in their places, and the one on the table stays there. */
async function rereadAnalyses(container: SessionContainer) {
  const isWanted = latest.begin();
  const [session, rows] = await Promise.all([readRow(container), readListedHands(container, { is_analyzed: true })]);
  if (!isWanted() || !session) return;
  const fresh = new Map(rows.map(row => [row.id, readListedHand(row)]));
  // Read after the wait and not before it, so that changes made meanwhile are merged and not lost.
  const { session: known, hands } = openSession.getState();
  // Hands without a fresh row stay the same objects. The comparison by place further down depends
  // on that, and on the order being kept.
  const changed = hands.map(hand => {
    const now = fresh.get(hand.id);
    return now ? newestOf(hand, now) : hand;
  });
  openSession.setState({ session: keepEqual(known, session), hands: changed });

  const { hand: shown, hands: replayed, setHands } = replayStore.getState();
  // Both lists must have the same order, since hands are matched by place. Where nothing has
  // changed, the replayed hand keeps its identity.
  setHands(replayed.map((hand, place) => (changed[place] === hands[place] ? hand : toReplayHand(changed[place]!))));
  const row = shown?.id === undefined ? undefined : fresh.get(shown.id);
  if (!row?.remote_id) return;
  const { analysis } = await window.ostelvan.analysis.getAnalysis(row.id);
  if (isWanted()) takeStudiedHand({ localHandId: row.id, remoteHandId: row.remote_id, analysis });
}

/** Calls `act` once for an opened session: when all hands are read and the player is signed in. */
function whenReadAndSignedIn(act: () => void) {
  let isDone = false;
  const look = () => {
    if (isDone || !openSession.getState().hasAllHands || !authStore.getState().isAuthenticated) return;
    // Set before the call, because `act` may change a store and so bring `look` here again.
    isDone = true;
    act();
  };
  const stops = [openSession.subscribe(look), authStore.subscribe(look)];
  return () => {
    for (const stop of stops) stop();
  };
}

/** Fetches what was analysed elsewhere, or graded anew since then. Answers whether anything has come. */
async function reconcile(container: SessionContainer): Promise<boolean> {
  const { session, hands } = openSession.getState();
  const { reconcileSession, reconcileSitting, syncStudyHand } = window.ostelvan.analysis;
  const { remote_id, milestones, analysis_summary } = session!;
  // One complete hand, a summary or milestones are enough for the session to count as known.
  const isUnknown = !analysis_summary && !milestones && hands.every(hand => hand.analysis_status !== 'complete');
  const outdated = hands.filter(hasOldGrades);
  if (remote_id) {
    // A known session asks again only if some hand has old grades.
    if (!isUnknown && outdated.length === 0) return false;
    const { reconciled } = await (container.kind === 'sitting' ? reconcileSitting : reconcileSession)(container.id);
    return reconciled;
  }
  let isChanged = false;
  // Without an id of the whole session, hands can only be fetched one by one, and by their own
  // ids.
  for (const hand of outdated) {
    if (!hand.remote_id) continue;
    // Awaited on a line of its own: to the right of `||=` it would be skipped after the first hand
    // that brought something.
    const answer = await syncStudyHand(container.kind === 'session' ? container.id : container, hand.remote_id);
    isChanged ||= answer.success && Boolean(answer.analysis);
  }
  return isChanged;
}

/** The first grades knew no inaccuracies. */
const hasOldGrades = ({ analysis }: SessionHand) =>
  analysis?.pipeline === 'study-v3' &&
  Number(analysis.scoredDecisionCount) > 0 &&
  !Array.isArray(analysis.inaccuracies);
