/*
 * Shows the notes editor in three set-ups and the preview panel of a hand with an analysis laid
 * over it. The first editor reports its jumps and sends through callbacks into one piece of state,
 * which is printed below it. The other two share one long text, and the panel gets a fixed
 * analysis.
 */
import { type ReactNode, useState } from 'react';
import { HandPreviewPanel } from '../../interface/handReview';
import { NotesEditor } from '../../interface/notes';
import { Card } from '../../interface/pieces/Card';
import type { ReplayHand } from '../../interface/replay/hand/replayHand';

const ANALYSIS = {
  headline: 'A thin value bet that only better hands call',
  tlDr: 'Check behind: the river card completes every draw.',
  handScore: 62,
  mistakes: [{ snapshotIndex: 0, street: 'river', action: 'Bet 12BB', headline: 'Too thin', description: 'Check.' }],
};
/**
 * Each repeat holds one line break in its middle, so three repeats give four lines, long enough to
 * try `showLess`. The signs `<b>` and `&` are plain characters of the string.
 */
const NOTES =
  'A note from before there was an editor, with <b>signs</b> & all.\nPot odds of 3 to 1, and he still has the range advantage on this board. '.repeat(
    3,
  );
const ANCHOR = { actionIndex: 4, street: 'flop', pot_bb: 12.5, label: '' };

/** What stands beside a hand. */
export function NotesGallery({ hand }: { hand: ReplayHand }) {
  const [said, setSaid] = useState('');
  // Kept in state so that the panel gets the same object when `said` changes. The spread replaces
  // any analysis the hand brought, and a later `hand` is not taken up.
  const [analysed] = useState({ ...hand, analysis: ANALYSIS });
  return (
    <main className="h-full space-y-4 overflow-y-auto p-6">
      <div className="grid gap-4 md:grid-cols-2">
        <Group title="Notes with everything">
          <NotesEditor
            snapshotContext={ANCHOR}
            onSnapshotJump={index => setSaid(`Jump to ${index}`)}
            onSend={document => setSaid(`Sent ${document.content?.length} blocks`)}
          />
          <output className="type-small text-text-2">{said}</output>
        </Group>
        <Group title="Longer notes">
          <NotesEditor value={NOTES} showLess showSendButton={false} />
        </Group>
        <Group title="Notes to read">
          <NotesEditor value={NOTES} editable={false} />
        </Group>
      </div>
      <Group title="An analysed hand">
        <div className="h-[720px]">
          <HandPreviewPanel hand={analysed} tags={['review']} onTagsChange={() => {}} layout="drawer" />
        </div>
      </Group>
    </main>
  );
}

const Group = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card className="min-w-0 space-y-4">
    <h2 className="type-caption text-text-2">{title}</h2>
    {children}
  </Card>
);
