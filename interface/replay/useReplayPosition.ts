import { useShallow } from 'zustand/react/shallow';
import type { ReplayPosition } from './replayPosition';
import { useReplay } from './replayStore';

/** Where the replay stands. The same object until it moves. */
export const useReplayPosition = (): ReplayPosition =>
  useReplay(
    useShallow(({ hand, currentActionIndex, showBlindsPhase }) => ({ hand, currentActionIndex, showBlindsPhase })),
  );
