import type { Connection } from '../connection';

/** How many hands there are, and how many of them have facts. */
export function prepareVovCounts(db: Connection) {
  const count = (table: string) => {
    const rows = db.prepare<[], { hands: number }>(`SELECT COUNT(*) AS hands FROM ${table}`);
    return () => rows.get()!.hands;
  };
  return { countHands: count('hands'), countClassifiedHands: count('hand_fact_v1') };
}
