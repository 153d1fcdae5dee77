import type { HandRecord } from '../../handHistory/handRecord';
import { extractIndexedFields } from '../../handHistory/indexedFields';
import type { NewHand } from './queries/hands';

/** The one place where a hand record becomes a row of `hands`. `index` is the hand's place in its session, from 0. */
export function handRow(record: HandRecord, sessionId: number, index: number): NewHand {
  return {
    local_id: `hand_${sessionId}_${index}`,
    remote_id: null,
    session_id: sessionId,
    index_in_session: index,
    raw_data: JSON.stringify(record),
    analysis_status: 'pending',
    analyzed_at: null,
    ...extractIndexedFields(record, Date.now()),
  };
}
