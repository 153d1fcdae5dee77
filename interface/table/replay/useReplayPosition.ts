import { useStore } from 'zustand';
import { useShallow } from 'zustand/react/shallow';
import type { ReplayPosition } from './replayPosition';
import { replayStore } from './replayStore';

/** Where the replay stands. The same object until it moves. */
export const useReplayPosition = (): ReplayPosition =>
  useStore(
    replayStore,
    useShallow(({ hand, currentActionIndex, showBlindsPhase }) => ({ hand, currentActionIndex, showBlindsPhase })),
  );
