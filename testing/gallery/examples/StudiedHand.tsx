import { use } from 'react';
import type { ServiceHand } from '../../../bridge/service';
import { type ReplayHand, replayStore } from '../../../interface/replay';
import { apiClient } from '../../../interface/service';
import { studyStore } from '../../../interface/solves';
import { RangeScreen } from '../../../interface/study';
import { PokerTable } from '../../../interface/table';
import { writeShortHand } from '../../shortHand';
import { studiedHands } from './studiedHands';
import { studyEvents } from './studyEvents';

/** A studied hand on its table, and its ranges in place of it. `?hand=1` takes one that the service has already. */
export function StudiedHand() {
  use(isShown);
  return (
    <div className="relative h-full min-w-0 flex-1 p-4">
      <PokerTable fitsHeight />
      <RangeScreen />
    </div>
  );
}

const isShown = showFirstHand();

async function showFirstHand() {
  let id = new URLSearchParams(location.search).get('hand') ?? '';
  if (!id) for await (const { handId } of studyEvents(writeShortHand(studiedHands[0]))) id = handId;
  await showHand(id);
}

/** A hand as it is stored once its study has come. */
async function showHand(id: string) {
  const { data } = (await apiClient.get(`/v1/hands/${id}`)).data;
  const { _id, analysis, ...record } = data as ServiceHand;
  const hand = { ...record, id: 1000 + Number(_id), _id: String(1000 + Number(_id)), remote_id: _id, analysis };
  const replay = replayStore.getState();
  const shown = hand as unknown as ReplayHand;
  replay.initializeWithHand(shown, [], shown.analysis);
  const last = analysis?.decisionPointIndices.at(-1);
  if (last) replay.seekToDecision(last.actionIndex);
  replay.setViewMode('range');
}

// For the console, and for tests.
Object.assign(window, { replayStore, studyStore, showHand });
