import type { HandRecord } from '../../handHistory/handRecord';
import { extractIndexedFields } from '../../handHistory/indexedFields';
import type { NewHand } from './queries/hands';

/** What the record alone tells of its row. */
export type RecordColumns = ReturnType<typeof recordColumns>;

/** The one place where a hand record becomes a row of `hands`. `index` is the hand's place in its session, from 0. */
export const handRow = (record: HandRecord, sessionId: number, index: number): NewHand =>
  placeInSession(recordColumns(record), sessionId, index);

export const recordColumns = (record: HandRecord, undatedAtMs = Date.now()) => ({
  remote_id: null,
  raw_data: JSON.stringify(record),
  analysis_status: 'pending' as const,
  analyzed_at: null,
  ...extractIndexedFields(record, undatedAtMs),
});

/** A hand that is stored without its sitting gets one later. */
export const placeInSession = (
  columns: RecordColumns,
  sessionId: number,
  index: number,
  sittingId: number | null = null,
): NewHand => ({
  ...columns,
  local_id: `hand_${sessionId}_${index}`,
  session_id: sessionId,
  index_in_session: index,
  sitting_id: sittingId,
});
