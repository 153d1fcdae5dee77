import type { StartedStudy, StudyEvent } from '../../bridge/requests/analysis';
import type { SessionStudy as ServiceStudy, SessionReview, StudyCounts } from '../../bridge/service';
import { type LiveStudyRow, narrationStatusOf } from '../replay';
import { applyStudyStep, type StudyProgress, type StudyStepEvent } from './studyProgress';

/** What has been heard of a study since the page follows it. */
type LiveStudy = { status: 'running' | 'done'; counts: StudyCounts | null; hands: Record<string, LiveStudyRow> };

/** All that is known of the study of a session or sitting, each thing as it came. */
export type KnownStudy = {
  /** The service's id of the uploaded session. */
  remoteSessionId: string | null;
  /** As the service had it when it was first asked. */
  storedStudy: Pick<ServiceStudy, 'status' | 'counts'> | null;
  /** Hands have come since the upload. */
  grown: boolean;
  live: LiveStudy | null;
  polled: ServiceStudy | null;
  starting: boolean;
  /** The service still reads the file. */
  parsing: boolean;
  /** Why it could not begin. */
  error: string | null;
  /** Why nobody knows how far it is. It goes on all the same. */
  progressError: string | null;
  sessionAnalysis: SessionReview | null;
  /** By the service's ids of the hands. */
  steps: Record<string, StudyProgress>;
  /** The hand that the player follows. */
  chosenHandId: string | null;
};

export const UNKNOWN_STUDY: KnownStudy = {
  remoteSessionId: null,
  storedStudy: null,
  grown: false,
  live: null,
  polled: null,
  starting: false,
  parsing: false,
  error: null,
  progressError: null,
  sessionAnalysis: null,
  steps: {},
  chosenHandId: null,
};

export type SessionStudyStatus = {
  status: 'running' | 'done';
  counts: StudyCounts;
  /** As the service last listed them. */
  hands: LiveStudyRow[];
  /** As they were heard of, by hand. These are ahead. */
  live: Record<string, LiveStudyRow>;
};

/** The study as the screens show it. */
export type SessionStudy = ReturnType<typeof sessionStudyView>;

export function sessionStudyView(known: KnownStudy) {
  const { storedStudy, live, polled, starting, parsing, ...rest } = known;
  const started = storedStudy !== null || live !== null;
  return {
    ...rest,
    started,
    starting: starting && !started,
    parsing: parsing && live === null,
    status: started ? mergedStatus(known) : null,
  };
}

export const NO_SESSION_STUDY = sessionStudyView(UNKNOWN_STUDY);

export const NO_STUDY_COUNTS: StudyCounts = { total: 0, ready: 0, failed: 0, unsupported: 0 };
const NO_HANDS: LiveStudyRow[] = [];
const NO_ROWS: Record<string, LiveStudyRow> = {};

/** Whatever came last knows best. */
function mergedStatus({ live, polled, storedStudy }: KnownStudy): SessionStudyStatus {
  return {
    status: (live ?? polled ?? storedStudy)!.status === 'done' ? 'done' : 'running',
    counts: live?.counts ?? polled?.counts ?? storedStudy?.counts ?? NO_STUDY_COUNTS,
    hands: polled?.hands ?? NO_HANDS,
    live: live?.hands ?? NO_ROWS,
  };
}

/** What an event of the study changes. */
export function hearStudyEvent(known: KnownStudy, event: StudyEvent): Partial<KnownStudy> {
  const { live } = known;
  const liveWith = (changes: Partial<LiveStudy>): LiveStudy => ({
    status: live?.status ?? 'running',
    counts: live?.counts ?? null,
    hands: live?.hands ?? {},
    ...changes,
  });
  const withRow = (handId: string, change: (row: LiveStudyRow) => LiveStudyRow) =>
    liveWith({ hands: { ...live?.hands, [handId]: change(live?.hands[handId] ?? { handId }) } });

  switch (event.type) {
    case 'started': {
      const { status, counts } = event.data;
      // An earlier start may have failed only because nobody answered.
      if (live && status !== 'done') return { parsing: false, error: null };
      return { parsing: false, error: null, live: liveWith({ status, counts: counts ?? live?.counts ?? null }) };
    }
    case 'hand': {
      const { handId, phase, status } = event.data;
      if (!handId) return {};
      const narration = narrationStatusOf(phase);
      if (narration) return { live: withRow(handId, row => ({ ...row, narration, narrationPhase: phase })) };
      return {
        live: withRow(handId, row => ({ ...row, ...(event.data as LiveStudyRow) })),
        steps: withEnd(known.steps, handId, phase === 'scored' ? 'scored' : status === 'failed' ? 'failed' : null),
      };
    }
    case 'step': {
      const step: StudyStepEvent = event.data;
      const { handId } = event.data;
      return handId ? { steps: { ...known.steps, [handId]: applyStudyStep(known.steps[handId], step) } } : {};
    }
    case 'comment': {
      const { handId, snapshotIndex, streetComment } = event.data;
      if (!handId || !Number.isInteger(snapshotIndex) || !streetComment) return {};
      const comments = (row: LiveStudyRow) => ({ ...row.comments, [snapshotIndex]: event.data });
      return { live: withRow(handId, row => ({ ...row, comments: comments(row) })) };
    }
    case 'progress': {
      const { counts } = event.data;
      return { parsing: false, live: liveWith({ status: 'running', ...(counts && { counts }) }) };
    }
    case 'done': {
      const { counts } = event.data;
      return { live: liveWith({ status: 'done', ...(counts && { counts }) }) };
    }
    case 'synced':
      return event.data.sessionAnalysis ? { sessionAnalysis: event.data.sessionAnalysis } : {};
    case 'error':
      return { parsing: false, starting: false, error: event.data.message || 'Study could not start.' };
    case 'skipped':
      return {};
  }
}

function withEnd(steps: KnownStudy['steps'], handId: string, end: 'scored' | 'failed' | null): KnownStudy['steps'] {
  const progress = steps[handId] ?? { at: {} };
  if (end === null || (end === 'scored' && progress.scoredAt !== undefined)) return steps;
  return { ...steps, [handId]: { ...progress, ...(end === 'scored' ? { scoredAt: Date.now() } : { failed: true }) } };
}

/** What a list of the service says. The end counts as if it had been heard of: the event may have got lost. */
export function hearPolledStudy({ live }: KnownStudy, polled: ServiceStudy): Partial<KnownStudy> {
  const ended = polled.status === 'done' && {
    live: { hands: {}, ...live, status: 'done', counts: polled.counts } as const,
  };
  return { polled, progressError: null, ...ended };
}

/** What the answer to a start says. A new upload has to be read first. Events may have been quicker than the answer. */
export function hearStart({ live }: KnownStudy, answer: StartedStudy): Partial<KnownStudy> {
  const { remoteSessionId, reused, studyStatus, counts } = answer;
  const started = { remoteSessionId, starting: false };
  if (!reused) return { ...started, parsing: live === null };
  return { ...started, live: live ?? { status: studyStatus ?? 'running', counts: counts ?? null, hands: {} } };
}

/** "2 hands in this upload couldn't be read by the server and were skipped. The rest are being analyzed." */
export function skippedHandsText(count: number): string {
  const [hands, were] = count === 1 ? ['hand', 'was'] : ['hands', 'were'];
  return `${count} ${hands} in this upload couldn't be read by the server and ${were} skipped. The rest are being analyzed.`;
}
