import type { ListedHandRow } from '../../bridge/rows';
import { analytics } from '../analytics/analytics';
import { goOnWith } from '../kit/goOnWith';
import { keepEqual } from '../kit/keepEqual';
import { createLatest } from '../kit/latest';
import { whenSettled } from '../kit/live';
import { replayStore } from '../replay/replayStore';
import { followChosenHand } from './chosenHand';
import { NOTHING_OPEN, openSession, type SessionContainer, type ShownSession } from './openSession';
import { readListedHands, readRow } from './readSession';
import { readListedHand, toReplayHand } from './sessionHand';
import { followListChoices } from './study/listChoices';
import { followMoments } from './study/moments';
import { followOpenStudy } from './study/openStudy';
import { followStoredAnalyses } from './study/storedAnalyses';

// The first slice fills the list at once. Later ones are as long as others may have to wait for their reads.
const FIRST_HANDS = 200;
const HANDS_PER_SLICE = 4000;
// Several tables write at once, and a sitting is summed up a moment after its hands are stored.
const NEW_HANDS_SETTLED_MS = 1000;
// A hand that began early may end after later ones of other tables, and then stands before them.
const HANDS_READ_AGAIN = 50;

const latest = createLatest();

/** Opens a session or sitting with its hands, until the function that it gives is called. */
export function followSession(container: SessionContainer) {
  const stops = [
    followChosenHand(container),
    followPlay(container),
    followListChoices(),
    followMoments(),
    followOpenStudy(container),
    followStoredAnalyses(container),
    // The ids that the service has given don't count any more.
    window.ostelvan.on('analysis:otherService', () => {
      replayStore.getState().resetStore();
      void readSession(container);
    }),
  ];
  void readSession(container);
  return () => {
    latest.drop();
    for (const stop of stops) stop();
    replayStore.getState().resetStore();
    openSession.setState(NOTHING_OPEN);
  };
}

export async function readSession(container: SessionContainer) {
  const isWanted = latest.begin();
  openSession.setState(NOTHING_OPEN);
  try {
    const first = [readRow(container), readHands(container, 0, FIRST_HANDS)] as const;
    void readResults(container, isWanted);
    const [session, firstHands] = await Promise.all(first);
    if (!isWanted()) return;
    if (!session) return openSession.setState({ state: 'missing' });
    if (container.kind === 'session') remember(session);

    addHands(container, session, firstHands);
    openSession.setState({ state: 'open', session });
    let slice = firstHands;
    for (let asked = FIRST_HANDS; slice.length === asked; asked = HANDS_PER_SLICE) {
      slice = await readHands(container, openSession.getState().hands.length, HANDS_PER_SLICE);
      if (!isWanted()) return;
      addHands(container, session, slice);
    }
    openSession.setState({ hasAllHands: true });
  } catch (error) {
    console.error('Failed to load session data:', error);
    if (isWanted()) openSession.setState({ state: 'failed' });
  }
}

/** The chart needs no more, and must not wait for all hands. Without an answer it does. */
async function readResults({ kind, id }: SessionContainer, isWanted: () => boolean) {
  const { getHandResults } = window.ostelvan.db;
  const results = await getHandResults(kind === 'session' ? { session_id: id } : { sitting_id: id }).catch(
    goOnWith([], '[Session] The results do not come before the hands'),
  );
  if (isWanted() && results.length > 0) openSession.setState({ results });
}

/** Adds what is played while the session is open. */
const followPlay = (container: SessionContainer) =>
  whenSettled(['watcher:file-imported'], NEW_HANDS_SETTLED_MS, () =>
    readNewHands(container).catch(error => console.warn('New hands cannot be read (non-fatal):', error)),
  );

async function readNewHands(container: SessionContainer) {
  const { hands, hasAllHands } = openSession.getState();
  if (!hasAllHands) return; // the reading that goes on finds them
  const isWanted = latest.begin();
  const from = Math.max(0, hands.length - HANDS_READ_AGAIN);
  const [session, newest] = await Promise.all([readRow(container), readHands(container, from, HANDS_PER_SLICE)]);
  if (!isWanted() || !session) return;
  const known = new Set(hands.map(({ id }) => id));
  const added = newest.filter(({ id }) => !known.has(id));
  openSession.setState(known => ({ session: keepEqual(known.session, session) }));
  if (added.length > 0) addHands(container, session, added);
}

const readHands = (container: SessionContainer, offset: number, limit: number) =>
  readListedHands(container, { offset, limit });

/** The sidebar leads back to the session that was opened last. */
function remember({ id, room }: { id: number; room: string | null }) {
  analytics.viewSession(id, room);
  window.ostelvan.db
    .setPreference('last_viewed_session_id', String(id))
    .catch(goOnWith(null, '[Session] The last session is not stored'));
}

function addHands({ kind }: SessionContainer, { hand_count }: ShownSession, slice: ListedHandRow[]) {
  const { hands } = openSession.getState();
  // A database that can't be read answers no hands either.
  if (slice.length === 0 && hands.length < hand_count) throw new Error('The hands cannot be read');
  // Each table of a sitting counts its hands from 0.
  const placed = slice
    .map(readListedHand)
    .map((hand, i) => (kind === 'sitting' ? { ...hand, index_in_session: hands.length + i } : hand));
  openSession.setState({ hands: [...hands, ...placed] });
  replayStore.getState().appendHands(placed.map(toReplayHand));
}
