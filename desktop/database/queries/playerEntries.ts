import type { Connection } from '../connection';
import type { PreferenceRow } from './preferences';

/** What the player enters himself: the settings of the window, and notes on his hands. */
export function preparePlayerEntries(db: Connection) {
  const read = db.prepare<[key: string], PreferenceRow>('SELECT key, value FROM settings WHERE key = ?');
  const readAll = db.prepare<[], PreferenceRow>('SELECT key, value FROM settings');
  const write = db.prepare<[key: string, value: string]>('REPLACE INTO settings (key, value) VALUES (?, ?)');
  const readNotes = db.prepare<[handId: number], { notes: string | null }>('SELECT notes FROM hands WHERE id = ?');
  const writeNotes = db.prepare<[notes: string, handId: number]>('UPDATE hands SET notes = ? WHERE id = ?');

  return {
    /** As it is stored: a text as itself, any other value as JSON. */
    getSetting: (key: string) => read.get(key)?.value ?? null,
    getAllSettings: (): Record<string, unknown> =>
      Object.fromEntries(readAll.all().map(({ key, value }) => [key, readValue(value)])),
    /** Stores all of them or none. */
    setSettings: (settings: Record<string, unknown>) =>
      db.transact(() => {
        for (const [key, value] of Object.entries(settings)) {
          write.run(key, typeof value === 'string' ? value : JSON.stringify(value));
        }
      }),

    getHandNotes: (handId: number) => readNotes.get(handId)?.notes || null,
    setHandNotes: (handId: number, notes: string) => void writeNotes.run(notes, handId),
  };
}

function readValue(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text; // only what is no text was stored as JSON
  }
}
