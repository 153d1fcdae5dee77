/*
 * Shows the notes editor with all its callbacks, with a longer text and as text to read. The first
 * import is there for its effect alone, since nothing is taken from it by name.
 */
import '../examples/replayedHand';
import { type ReactNode, useState } from 'react';
import { NotesEditor } from '../../../interface/notes';
import { Card } from '../../../interface/pieces/Card';

export const room = 'width';

/**
 * The whole string is repeated, both sentences together, so the text has three line breaks and
 * holds the angle brackets and the ampersand three times.
 */
const NOTES =
  'A note from before there was an editor, with <b>signs</b> & all.\nPot odds of 3 to 1, and he still has the range advantage on this board. '.repeat(
    3,
  );
const ANCHOR = { actionIndex: 4, street: 'flop', pot_bb: 12.5, label: '' };

export const Scene = () => (
  <div className="grid gap-4 md:grid-cols-2">
    <Notes title="Notes with everything">
      <WithEverything />
    </Notes>
    <Notes title="Longer notes">
      <NotesEditor value={NOTES} showLess showSendButton={false} />
    </Notes>
    <Notes title="Notes to read">
      <NotesEditor value={NOTES} editable={false} />
    </Notes>
  </div>
);

const Notes = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card className="min-w-0 space-y-4">
    <h2 className="type-small text-text-2">{title}</h2>
    {children}
  </Card>
);

function WithEverything() {
  // Keeps the last event alone: a jump to 4 reads "Jump to 4" until the next jump or send replaces
  // it.
  const [said, setSaid] = useState('');
  return (
    <>
      <NotesEditor
        snapshotContext={ANCHOR}
        onSnapshotJump={index => setSaid(`Jump to ${index}`)}
        onSend={document => setSaid(`Sent ${document.content?.length} blocks`)}
      />
      <output className="type-small text-text-2">{said}</output>
    </>
  );
}
