import type { SessionSittingLink } from '../../bridge/requests';
import type { SessionRow, SittingRow } from '../../bridge/rows';
import { groupBy } from '../../figures/groupBy';
import { sumOf } from '../../figures/sums';
import { hasPlayed } from './counted';
import { toEpochMs } from './sessionFormats';

/** A session as the player remembers it: a file that a poker client kept open for several evenings is several nights. */
export type NightRow = SessionRow & {
  /** Tells the nights of a list apart. */
  night_key: string;
  /** Only on a night that is a part of its session. */
  night_sitting_id?: number;
};

type Analysis = Pick<SittingRow, 'analysis_complete' | 'analysis_summary'>;

/** Splits each session that covers several sittings into one row for each, the oldest first. The others stay whole. */
export function splitSessionsIntoNights(
  sessions: SessionRow[],
  links: SessionSittingLink[],
  sittingsById: ReadonlyMap<number, Analysis> = new Map(),
): NightRow[] {
  const linksBySession = groupBy(links, link => link.session_id);

  return sessions.flatMap(session => {
    const ownLinks = linksBySession.get(session.id) ?? [];
    if (ownLinks.length < 2) return { ...session, night_key: String(session.id) };
    return ownLinks
      .sort((a, b) => (a.session_start ?? '').localeCompare(b.session_start ?? ''))
      .map(link => nightOf(session, link, sittingsById.get(link.sitting_id)));
  });
}

/** How many nights a list of sessions covers. Those that the player only watched are none of his. */
export function countNights(
  sessions: Pick<SessionRow, 'id'>[],
  links: Pick<SessionSittingLink, 'session_id' | 'hand_count' | 'watched_count'>[],
): number {
  const sittings = new Map<number, number>();
  for (const { session_id } of links.filter(hasPlayed)) sittings.set(session_id, (sittings.get(session_id) ?? 0) + 1);
  return sumOf(sessions, ({ id }) => Math.max(1, sittings.get(id) ?? 0));
}

function nightOf(session: SessionRow, link: SessionSittingLink, sitting: Analysis | undefined): NightRow {
  const { sitting_id, hand_count, watched_count, hero_win_loss_bb, session_start, session_end } = link;
  const startMs = toEpochMs(session_start);
  const endMs = toEpochMs(session_end);
  return {
    ...session,
    hand_count,
    watched_count,
    hero_win_loss_bb,
    session_start,
    session_end,
    active_ms: startMs === null || endMs === null ? null : Math.max(0, endMs - startMs),
    // The file's own analysis belongs to all its nights together.
    analysis_complete: sitting?.analysis_complete ?? 0,
    analysis_summary: sitting?.analysis_summary ?? null,
    uploaded_hand_count: null, // a sitting that grows is no longer marked as analysed
    night_key: `${session.id}-${sitting_id}`,
    night_sitting_id: sitting_id,
  };
}
