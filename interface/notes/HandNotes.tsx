import { useState } from 'react';
import { type NotesDocument, readNotes } from '../replay';
import { NotesEditor } from './NotesEditor';

type HandNotesProps = {
  /** As they were when the hand was opened: another hand needs a component of its own. */
  notes: string | null;
  onChange: (document: NotesDocument) => void;
  hasUnsavedNotes?: boolean;
};

/** The player's own notes beside the table. */
export function HandNotes({ notes, onChange, hasUnsavedNotes = false }: HandNotesProps) {
  // What the player writes comes back as `notes`, and must not be shown to him once more.
  const [opened] = useState(() => readNotes(notes));
  return (
    <div className="flex min-h-0 flex-1 flex-col">
      <NotesEditor
        embedded
        showSendButton={false}
        placeholder="Add notes about this hand..."
        value={opened}
        onChange={onChange}
      />
      {hasUnsavedNotes && (
        <p role="alert" className="type-small mt-1 text-bad">
          Not saved yet. Your text stays here and is saved with the next change.
        </p>
      )}
    </div>
  );
}
