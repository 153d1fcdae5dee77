import { useEffect, useRef, useState } from 'react';
import type { HandRow } from '../../bridge/rows';
import { createLatest } from '../kit/latest';
import { type ReplayHand, readHandRow } from '../replay';

/** A hand of the database. The replay begins anew for each new `hand`, so what the player enters changes only `row`. */
export type StoredHand = { row: HandRow; hand: ReplayHand };

/** Reads the hand with this id. The one before stays until then, so that a table can go from hand to hand without a gap. */
export function useStoredHand(id: number | null) {
  const latest = useRef(createLatest()).current;
  const [stored, setStored] = useState<StoredHand | null>(null);
  const [failure, setFailure] = useState<string | null>(null);

  useEffect(() => {
    setFailure(null);
    if (id === null) return setStored(null);
    const isWanted = latest.begin();
    readHand(id).then(
      hand => isWanted() && setStored(hand),
      (error: Error) => {
        console.error('Error loading hand:', error);
        if (!isWanted()) return;
        setStored(null);
        setFailure(`Failed to load hand: ${error.message}`);
      },
    );
    return latest.drop;
  }, [id, latest]);

  return { stored, failure };
}

async function readHand(id: number): Promise<StoredHand> {
  const row = await window.ostelvan.db.getHand(id);
  if (!row) throw new Error('Hand not found');
  return { row, hand: readRecord(row) };
}

/** A broken record shows what the row itself knows. */
function readRecord(row: HandRow): ReplayHand {
  try {
    return readHandRow(row);
  } catch (error) {
    console.error('Failed to parse raw_data', error);
    return readHandRow({ ...row, raw_data: '{}' });
  }
}
