import type { DrillPlayEvents } from '../../bridge/service';
import { userChannel } from '../../drills/userChannel';
import { createRealtime } from '../service';
import { drillSessionStore } from './session/drillSessionStore';
import type { SnapshotsEvent } from './session/gradingNews';

/** Hears on the channel of the user what is told about his drilled hands, until the function that it gives is called. */
export function followDrillPlay(userId: string) {
  const session = drillSessionStore.getState;
  const realtime = createRealtime();
  /** The store looks at the session of the others itself. */
  const ofSession =
    <Event extends { drillSessionId: string }>(hear: (event: Event) => void) =>
    (event: Event) => {
      const { sessionId } = session();
      if (sessionId && event?.drillSessionId === sessionId) hear(event);
    };
  const { leave } = realtime.listen<DrillPlayEvents & { drill_snapshots: SnapshotsEvent }>(userChannel(userId), {
    analysis_complete: ofSession(event => session().markHandAnalyzed(event.drillTableId, event.handId, event)),
    analysis_failed: ofSession(event => session().markHandAnalysisFailed(event.drillTableId, event)),
    study_step: ofSession(event => session().applyStudyPush('study_step', event)),
    study_hand: ofSession(event => session().applyStudyPush('study_hand', event)),
    drill_coach: event => session().applyCoachCommentary(event ?? {}),
    drill_snapshots: event => session().applyDrillSnapshots(event ?? {}),
  });
  return () => {
    leave();
    realtime.disconnect();
  };
}
