import { use } from 'react';
import type { ServiceHand } from '../../../bridge/service';
import { type Replay, type ReplayHand, replayStore } from '../../../interface/replay';
import { apiClient } from '../../../interface/service';
import { studyStore } from '../../../interface/solves';
import { RangeScreen } from '../../../interface/study';
import { PokerTable } from '../../../interface/table';
import { type ShortHand, writeShortHand } from '../../shortHand';
import { studiedHands } from './studiedHands';
import { studyEvents } from './studyEvents';

/**
 * The hand of the replay around it on its table, and its ranges in place of it. The page's own is one that was studied: `?hand=1`
 * takes it from the service.
 */
export function StudiedHand() {
  use(isShown);
  return (
    <div className="relative h-full min-w-0 flex-1 p-4">
      <PokerTable fitsHeight />
      <RangeScreen />
    </div>
  );
}

/** Shows the ranges of the hand whose id the address has under this name. Without one the service studies the example. */
export async function showStudied(replay: Replay, name: string, example: ShortHand) {
  let id = new URLSearchParams(location.search).get(name) ?? '';
  if (!id) for await (const { handId } of studyEvents(writeShortHand(example))) id = handId;
  await showRanges(replay, id);
}

const isShown = showStudied(replayStore, 'hand', studiedHands[0]);

/** Shows the ranges of a hand, as it is stored once its study has come. */
async function showRanges(replay: Replay, id: string) {
  const { data } = (await apiClient.get(`/v1/hands/${id}`)).data;
  const { _id, analysis, ...record } = data as ServiceHand;
  const hand = { ...record, id: 1000 + Number(_id), _id: String(1000 + Number(_id)), remote_id: _id, analysis };
  const { initializeWithHand, seekToDecision, setViewMode } = replay.getState();
  const shown = hand as unknown as ReplayHand;
  initializeWithHand(shown, [], shown.analysis);
  const last = analysis?.decisionPointIndices.at(-1);
  if (last) seekToDecision(last.actionIndex);
  setViewMode('range');
}

// For the console, and for tests.
Object.assign(window, { replayStore, studyStore, showHand: (id: string) => showRanges(replayStore, id) });
