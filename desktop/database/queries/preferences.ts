import type { Connection } from '../connection';

/** A row, named and typed exactly as the table has it. */
export type PreferenceRow = { key: string; value: string };

/** The back end's own flags and repair markers. What the player sets in the window lives in `settings`. */
export function preparePreferences(db: Connection) {
  const read = db.prepare<[key: string], PreferenceRow>('SELECT key, value FROM preferences WHERE key = ?');
  const readAll = db.prepare<[], PreferenceRow>('SELECT key, value FROM preferences');
  const write = db.prepare<[key: string, value: string]>(`
    INSERT INTO preferences (key, value) VALUES (?, ?)
    ON CONFLICT (key) DO UPDATE SET value = excluded.value
  `);
  const remove = db.prepare<[key: string]>('DELETE FROM preferences WHERE key = ?');

  return {
    /** An empty text counts as absent. */
    getPreference: (key: string) => read.get(key)?.value || null,
    getAllPreferences: () => new Map(readAll.all().map(row => [row.key, row.value])),
    setPreference: (key: string, value: string) => void write.run(key, value),
    deletePreference: (key: string) => void remove.run(key),
  };
}
