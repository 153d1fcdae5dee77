import type { StudyHandSyncResult } from '../../../bridge/requests/analysis';
import {
  applyLiveNarration,
  applyLiveStreetComments,
  getLiveStudyRow,
  type LiveStudy,
  markStudyPending,
  studyHandId,
} from '../../table/analysis/liveStudy';
import { isEarlierStudyStage } from '../../table/analysis/studyStatus';
import { readAnalysisRow } from '../../table/hand/handAnalysis';
import { replayStore } from '../../table/replay/replayStore';
import { openSession } from '../openSession';
import { analysisInShort, type SessionHand, toReplayHand } from '../sessionHand';

/** Takes over what was stored of a hand. */
export function takeStudiedHand({ localHandId, remoteHandId, analysis: stored }: StudyHandSyncResult) {
  const { hands } = openSession.getState();
  const place = hands.findIndex(({ id }) => id === localHandId);
  const old = hands[place];
  if (!old) return; // it comes with its analysis
  const known = { ...old, remote_id: remoteHandId };
  const analysis = stored && analysisInShort(stored);
  const changed = analysis ? newestOf(known, { ...known, analysis, analysis_status: 'complete' }) : known;
  openSession.setState({ hands: hands.with(place, changed) });

  const { hand, replaceHand } = replayStore.getState();
  if (hand?.id !== localHandId) return replaceHand(toReplayHand(changed));
  const { remote_id, analysis_status } = changed;
  replaceHand({ ...hand, remote_id, analysis_status, ...(stored && { analysis: readAnalysisRow(stored) }) });
}

/** An analysis never goes back to an earlier stage, however late something older comes. */
export function newestOf(old: SessionHand, fresh: SessionHand): SessionHand {
  const isOlder = old.analysis !== null && isEarlierStudyStage(fresh.analysis, old.analysis);
  return isOlder ? old : { ...fresh, index_in_session: old.index_in_session };
}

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
