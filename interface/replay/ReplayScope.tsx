import { type ReactNode, useEffect } from 'react';
import type { Replay } from './createReplay';
import { ReplayAround, useReplayStore } from './replayStore';

/**
 * Gives the tables in it a replay of their own. The replay around it stands still from then on and keeps its place, so put
 * the scope inside the drawer or dialog, where it is there only while that is open: its end closes its own replay.
 */
export function ReplayScope({ replay, children }: { replay: Replay; children: ReactNode }) {
  const around = useReplayStore();
  useEffect(() => {
    around.getState().setAutoPlay(false);
    replay.setState({ isClosed: false });
    return () => replay.setState({ autoPlay: false, isClosed: true });
  }, [around, replay]);
  return <ReplayAround value={replay}>{children}</ReplayAround>;
}
