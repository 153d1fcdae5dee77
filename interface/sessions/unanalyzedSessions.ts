import type { SessionRow, SittingRow } from '../../bridge/rows';
import { toEpochMs } from './sessionFormats';

const WEEK_MS = 604_800_000;

/** Sessions of the last 7 days in which the player played a hand that nobody has analysed yet, in the order given. */
export function unanalyzedSessionIds(
  sessions: SessionRow[],
  sittings: SittingRow[],
  liveIds: number[],
  nowMs: number,
): number[] {
  const live = new Set(liveIds);
  const analyzedSittings = new Set(sittings.filter(sitting => sitting.analysis_complete === 1).map(({ id }) => id));
  return sessions
    .filter(session => !live.has(session.id))
    .filter(session => nowMs - lastPlayedMs(session) <= WEEK_MS)
    .filter(session => session.analysis_complete !== 1)
    .filter(session => session.sitting_id === null || !analyzedSittings.has(session.sitting_id))
    .filter(session => (session.vpip_hands ?? 1) > 0)
    .map(({ id }) => id);
}

const lastPlayedMs = (session: SessionRow) =>
  toEpochMs(session.session_end || session.session_start || session.created_at) ?? 0;
