/*
 * Draws the action list from the replay store: its current index flows in, and a selected action
 * calls the store's setter.
 */
import '../examples/replayedHand';
import { replayStore, useReplay } from '../../../interface/replay';
import { ActionHistoryList } from '../../../interface/table';

export const Scene = () => (
  <div className="h-96">
    <ActionHistoryList
      currentActionIndex={useReplay(replay => replay.currentActionIndex)}
      onActionSelect={replayStore.getState().setCurrentActionIndex}
    />
  </div>
);
