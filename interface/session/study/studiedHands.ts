import type { StudyHandSyncResult } from '../../../bridge/requests/analysis';
import {
  applyLiveNarration,
  applyLiveStreetComments,
  getLiveStudyRow,
  type LiveStudy,
  markStudyPending,
  studyHandId,
} from '../../replay/analysis/liveStudy';
import { isEarlierStudyStage } from '../../replay/analysis/studyStatus';
import { readAnalysisRow } from '../../replay/hand/handAnalysis';
import { replayStore } from '../../replay/replayStore';
import { openSession } from '../openSession';
import { analysisInShort, type SessionHand, toReplayHand } from '../sessionHand';
import { paced } from './paced';

/** Studied hands are taken over with pauses: each time, the lists of all hands are made anew. */
const PAUSE_MS = 250;

const waiting = new Map<number, StudyHandSyncResult>();
const taking = paced(takeWaitingHands, PAUSE_MS);

/** Takes over what was stored of a hand. */
export function takeStudiedHand(hand: StudyHandSyncResult) {
  const analysis = hand.analysis ?? waiting.get(hand.localHandId)?.analysis ?? null;
  waiting.set(hand.localHandId, { ...hand, analysis });
  taking.ask();
}

/** For who leaves the session. */
export function dropStudiedHands() {
  taking.stop();
  waiting.clear();
}

function takeWaitingHands() {
  const news = new Map(waiting);
  waiting.clear();
  const { hands } = openSession.getState();
  const changed = hands.map(old => {
    const now = news.get(old.id);
    return now ? withStored(old, now) : old;
  });
  openSession.setState({ hands: changed });

  const { hand: shown, hands: replayed, setHands, replaceHand } = replayStore.getState();
  setHands(replayed.map((hand, place) => (changed[place] === hands[place] ? hand : toReplayHand(changed[place]!))));
  const now = shown?.id === undefined ? undefined : news.get(shown.id);
  if (!now) return;
  const { remoteHandId: remote_id, analysis } = now;
  replaceHand({
    ...shown,
    remote_id,
    ...(analysis && { analysis: readAnalysisRow(analysis), analysis_status: 'complete' }),
  });
}

function withStored(old: SessionHand, { remoteHandId, analysis: stored }: StudyHandSyncResult): SessionHand {
  const known = { ...old, remote_id: remoteHandId };
  return stored ? newestOf(known, { ...known, analysis: analysisInShort(stored), analysis_status: 'complete' }) : known;
}

/** An analysis never goes back to an earlier stage, however late something older comes. */
export function newestOf(old: SessionHand, fresh: SessionHand): SessionHand {
  const isOlder = old.analysis !== null && isEarlierStudyStage(fresh.analysis, old.analysis);
  return isOlder ? old : { ...fresh, index_in_session: old.index_in_session };
}

/** Comments that the player has had written again come to the table first. The lists are to know of them, too. */
export function takeWrittenComments({ hand }: Shown, before: Shown) {
  const narration = hand?.analysis?.narration;
  if (!narration || hand.id !== before.hand?.id || narration.status === before.hand?.analysis?.narration?.status)
    return;
  const { hands } = openSession.getState();
  openSession.setState({
    hands: hands.map(old =>
      old.id === hand.id && old.analysis ? { ...old, analysis: { ...old.analysis, narration } } : old,
    ),
  });
}
type Shown = Pick<ReturnType<typeof replayStore.getState>, 'hand'>;

/** Lets the hand on the table show what was heard of it since its analysis was stored. */
export function showLiveStudy(study: LiveStudy) {
  const { hand, replaceHand } = replayStore.getState();
  const row = hand && getLiveStudyRow(study, studyHandId(hand));
  if (!hand || !row) return;
  const live = applyLiveStreetComments(applyLiveNarration(markStudyPending(hand, row), row), row);
  if (live !== hand) replaceHand(live);
}

/** Whether the service has nothing more to say about a hand, by its id there. */
export function isHandComplete(remoteHandId: string): boolean {
  const { hands } = openSession.getState();
  if (complete.of !== hands)
    complete = { of: hands, ids: new Set(hands.filter(isComplete).map(hand => hand.remote_id)) };
  return complete.ids.has(remoteHandId);
}

/** Looked up for many hands at once. */
let complete: { of: SessionHand[]; ids: Set<string | null> } = { of: [], ids: new Set() };
const isComplete = ({ analysis }: SessionHand) =>
  Boolean(analysis?.studySummary || analysis?.studyUnsupported?.llmOnly);
