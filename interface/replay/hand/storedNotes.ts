/** A document as the notes editor stores it: blocks of text, ranges, and marks of decisions. */
export type NotesNode = { type?: string; text?: string; attrs?: Record<string, unknown>; content?: NotesNode[] };
export type NotesDocument = NotesNode & { type: 'doc' };

/** Nodes that make a note even without a word. */
const WORDLESS = new Set(['range', 'snapshotAnchor']);

/** Notes are stored as a document, older ones as plain text. Null when there are none. */
export function readNotes(notes: string | null | undefined): NotesDocument | string | null {
  if (!notes || notes === '{}' || notes === 'null') return null;
  try {
    const value = JSON.parse(notes);
    return value?.type === 'doc' ? value : typeof value === 'string' ? value : notes;
  } catch {
    return notes;
  }
}

/** An editor that was opened and left leaves an empty document. */
export function hasNotes(notes: string | null | undefined): boolean {
  const read = readNotes(notes);
  return typeof read === 'string' ? read.trim() !== '' : read !== null && saysSomething(read);
}

/** What the `notes` column takes. Notes that were emptied are none. */
export function storedNotes(document: NotesDocument): string | null {
  return saysSomething(document) ? JSON.stringify(document) : null;
}

/** The words of notes in one line, without ranges. */
export function notesText(notes: string | null | undefined): string {
  const read = readNotes(notes);
  if (read === null || typeof read === 'string') return read ?? '';
  return (read.content ?? [])
    .map(textOf)
    .filter(text => text.trim() !== '')
    .join(' — ');
}

const saysSomething = ({ type, text, content }: NotesNode): boolean =>
  WORDLESS.has(type ?? '') || Boolean(text?.trim()) || (content ?? []).some(saysSomething);

const textOf = ({ text, content }: NotesNode): string => text ?? (content ?? []).map(textOf).join('');
