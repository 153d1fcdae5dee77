import type { HandRow } from '../../bridge/rows';
import type { HandRecord } from '../../handHistory/handRecord';
import { processHands } from '../../handHistory/processHands';

/**
 * Reads the text of a stored hand again, as today's parser understands it. What only the stored record has stays in it.
 * Null when the record is damaged, or its text no longer gives the hand.
 */
export function reparseStoredHand({ hand_id, raw_data }: Pick<HandRow, 'hand_id' | 'raw_data'>): HandRecord | null {
  try {
    const stored: HandRecord = JSON.parse(raw_data);
    const records = processHands(stored.raw.original);
    const only = records.length === 1 ? records[0] : undefined;
    const record = records.find(({ header }) => String(header.handid) === hand_id) ?? only;
    return record ? { ...stored, ...record, indexInCollection: stored.indexInCollection } : null;
  } catch {
    return null;
  }
}
