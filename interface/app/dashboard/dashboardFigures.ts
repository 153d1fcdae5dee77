import type { SessionSittingLink } from '../../../bridge/requests';
import type { SessionRow } from '../../../bridge/rows';

/** How many nights a list of sessions covers: each counts once for each of its sittings, and at least once. */
export function countNights(
  sessions: Pick<SessionRow, 'id'>[],
  links: Pick<SessionSittingLink, 'session_id'>[],
): number {
  const sittings = new Map<number, number>();
  for (const { session_id } of links) sittings.set(session_id, (sittings.get(session_id) ?? 0) + 1);
  return sessions.reduce((nights, { id }) => nights + Math.max(1, sittings.get(id) ?? 0), 0);
}

/** A label of an axis: "+1.2k", "−15k", "+340", "0". */
export function formatSignedCompact(value: number): string {
  if (value === 0) return '0';
  const size = Math.abs(value);
  const figure = size >= 1000 ? `${grouped(size / 1000, 0, size < 10_000 ? 1 : 0)}k` : grouped(size, 0, 0);
  return `${value > 0 ? '+' : '\u2212'}${figure}`;
}

/** "+1,234.50", "-3.46" */
export const formatSignedNumber = (value: number) => `${value >= 0 ? '+' : ''}${grouped(value, 2, 2)}`;

const grouped = (value: number, minimumFractionDigits: number, maximumFractionDigits: number) =>
  value.toLocaleString('en-US', { minimumFractionDigits, maximumFractionDigits });
