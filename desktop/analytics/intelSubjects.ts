/*
 * Finds the session or sitting a report is about and the past play it is measured against.
 * findNight brings both kinds into one shape, whose scope tells later queries where the hands lie
 * and whose context gives the tables and the format. The baseline queries take that shape, look
 * back 90 days and pass on which night to leave out. buildMeta turns the same subject into the
 * heading of the report.
 */
import type { LocalIntelMeta } from '../../bridge/requests';
import type { DecisionBaseline, StyleBaseline } from '../../insights/sessions/night/aGameDrift';
import type { NightContext } from '../../insights/sessions/night/localSignals';
import { averageStyle, formatBucketOf } from '../../insights/sessions/night/styleBaseline';
import type { Connection } from '../database/connection';
import { type Excluded, type IntelSubject, prepareIntelSubjects } from './queries/intelSubjects';
import type { IntelScope } from './queries/nights';

const LEAST_SCORED_HANDS = 150;
const BASELINE_DAYS = 90;

/** A session or sitting, and where its hands are found. */
export type Night = { subject: IntelSubject; scope: IntelScope; context: NightContext };

/** Finds what a report is about, and what it is compared with. */
export function createIntelSubjects(db: Connection) {
  const subjects = prepareIntelSubjects(db);

  function findSession(id: number): Night | null {
    const subject = subjects.findSession(id);
    if (!subject) return null;
    const tableCount = subjects.resolveTableCount(subject.sitting_id);
    const context = { tableCount, bucket: formatBucketOf(subject.game_type), collection: subject.is_collection === 1 };
    return { subject, scope: { sessionId: id }, context: { ...context, seed: id } };
  }

  function findSitting(id: number): Night | null {
    const sitting = subjects.findSitting(id);
    if (!sitting) return null;
    // A stored count of 0 becomes null. A title is made only for several tables: 2 gives "2
    // tables", 1 gives none.
    const tableCount = sitting.table_count || null;
    const title = tableCount !== null && tableCount > 1 ? `${tableCount} tables` : null;
    return {
      subject: { ...sitting, title, game_type: 'cash', sitting_id: id, is_collection: 0 },
      scope: { sittingId: id },
      context: { tableCount, bucket: 'cash', collection: false, seed: id },
    };
  }

  return {
    findNight: (id: number, isSitting: boolean) => (isSitting ? findSitting(id) : findSession(id)),

    /** The hero's usual style in this format, with as many players. A sitting is compared with sittings where there are enough. */
    query90DayBaseline({ scope, context }: Night, players: number): StyleBaseline | null {
      const since = startOfBaseline();
      const ofSittings =
        'sittingId' in scope ? averageStyle(subjects.getSittingStyles(scope.sittingId, since, players)) : null;
      // Reached for a session, and for a sitting whose fellow sittings yield no average; then
      // sessions of the same format are used.
      return ofSittings ?? averageStyle(subjects.getSessionStyles(excludedFor(scope), context.bucket, since, players));
    },

    /** How well he usually plays. Null before enough hands were analysed. */
    queryDecisionBaseline({ scope, context }: Night): DecisionBaseline | null {
      const scores = subjects.getMeanScore(excludedFor(scope), context.bucket, startOfBaseline());
      return scores && scores.hands >= LEAST_SCORED_HANDS ? scores : null;
    },
  };
}

/**
 * The scope overwrites one of the two nulls: { sittingId: 1 } becomes { sessionId: null,
 * sittingId: 1 }. Naming both fields keeps sitting 1 from being taken for session 1.
 */
const excludedFor = (scope: IntelScope): Excluded => ({ sessionId: null, sittingId: null, ...scope });

function startOfBaseline(): string {
  const start = new Date();
  // Date carries a day below 1 back into earlier months, so on the 10th the argument -80 is valid.
  start.setDate(start.getDate() - BASELINE_DAYS);
  return start.toISOString();
}

export function buildMeta(subject: IntelSubject): LocalIntelMeta {
  const { room, stakes, hand_count, title, session_start, session_end, active_ms } = subject;
  // Without active_ms the span from start to end counts. A missing time makes the difference NaN,
  // which durationLabelOf turns into null.
  const playedMs = active_ms ?? Date.parse(session_end ?? '') - Date.parse(session_start ?? '');
  return { room, stakes, handCount: hand_count ?? 0, durationLabel: durationLabelOf(playedMs), title };
}

/** "1h 30m", "45m" */
function durationLabelOf(ms: number): string | null {
  const minutes = Math.floor(ms / 60_000);
  // Written this way round, the test also catches NaN, for which ms <= 0 would be false. 5,400,000
  // ms are 90 minutes and give "1h 30m"; a span above zero but under a minute gives "0m".
  if (!(ms > 0)) return null;
  return minutes >= 60 ? `${Math.floor(minutes / 60)}h ${minutes % 60}m` : `${minutes}m`;
}
