import type { LiveStudyRow } from '../../replay/analysis/liveStudy';
import type { ReplayHand } from '../../replay/hand/replayHand';
import type { SessionMilestone } from '../../replay/replayState';
import { replayStore } from '../../replay/replayStore';
import { buildStudyMoments } from '../../study';
import type { SessionStudy, StudyProgress } from '../../studyRuns';
import { openSession } from '../openSession';
import { openStudy } from './openStudy';
import { paced } from './paced';

/** Several hands are studied at once, and each has many steps. */
const PAUSE_MS = 250;

/** Keeps the key moments of the session true, until the function that it gives is called. */
export function followMoments() {
  const showing = paced(showMoments, PAUSE_MS);
  const stops = [
    showing.stop,
    replayStore.subscribe(({ hands }) => hands, showing.ask),
    openStudy.subscribe(showing.ask),
    openSession.subscribe(({ session }, before) => {
      if (session?.milestones !== before.session?.milestones) showing.ask();
    }),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

/** Each studied hand is a key moment. A session that was analysed in another way has those that were stored for it. */
function showMoments() {
  const study = openStudy.getState();
  const { hands, setMilestones } = replayStore.getState();
  const studied: SessionMilestone[] = [];
  for (const [handIndex, hand] of hands.entries()) {
    const moment = (hand.analysis || hand.remote_id) && momentOf(hand, study);
    if (moment) studied.push({ ...moment, handIndex: hand.index_in_session ?? handIndex });
  }
  setMilestones(studied.length > 0 ? studied : readMilestones(openSession.getState().session?.milestones));
}

type Known = { row: LiveStudyRow | null; progress: StudyProgress | undefined; moment: SessionMilestone | undefined };
const known = new WeakMap<ReplayHand, Known>();

/** An event of the study tells of one hand. What was said of the thousands of others stays. */
function momentOf(hand: ReplayHand, { started, status, steps }: SessionStudy): SessionMilestone | undefined {
  const id = hand.remote_id ?? '';
  const row = status?.live[id] ?? (status && polledRow(status.hands, id)) ?? null;
  const progress = steps[id];
  if (!row && !hand.analysis) return undefined;
  const before = known.get(hand);
  if (before && before.row === row && before.progress === progress) return before.moment;
  const alone = { started, status: { live: row ? { [id]: row } : {} } };
  const [moment] = buildStudyMoments([hand], alone, progress ? { [id]: progress } : {});
  known.set(hand, { row, progress, moment });
  return moment;
}

let polled = { rows: [] as LiveStudyRow[], byHand: new Map<string, LiveStudyRow>() };
function polledRow(rows: LiveStudyRow[], handId: string) {
  if (polled.rows !== rows) polled = { rows, byHand: new Map(rows.map(row => [row.handId, row])) };
  return polled.byHand.get(handId);
}

function readMilestones(milestones: string | null | undefined): SessionMilestone[] {
  try {
    return JSON.parse(milestones || '[]');
  } catch {
    return []; // damaged
  }
}
