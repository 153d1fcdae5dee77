import { buildStudyMoments } from '../../study';
import type { SessionMilestone } from '../../table/replay/replayState';
import { replayStore } from '../../table/replay/replayStore';
import { openSession } from '../openSession';
import { openStudy } from './openStudy';

/** Keeps the key moments of the session true, until the function that it gives is called. */
export function followMoments() {
  const stops = [
    replayStore.subscribe(({ hands }) => hands, showMoments),
    openStudy.subscribe(showMoments),
    openSession.subscribe(({ session }, before) => {
      if (session?.milestones !== before.session?.milestones) showMoments();
    }),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

/** Each studied hand is one. A session that was analysed in another way has those that were stored for it. */
function showMoments() {
  const study = openStudy.getState();
  const { hands, setMilestones } = replayStore.getState();
  const studied = buildStudyMoments(hands, study, study.steps);
  setMilestones(studied.length > 0 ? studied : readMilestones(openSession.getState().session?.milestones));
}

function readMilestones(milestones: string | null | undefined): SessionMilestone[] {
  try {
    return JSON.parse(milestones || '[]');
  } catch {
    return [];
  }
}
