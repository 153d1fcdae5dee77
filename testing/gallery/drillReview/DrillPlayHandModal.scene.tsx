/*
 * Draws the cards of the analysis queue, pending ones with and without hole cards, and the dialog
 * they open.
 */
import { useState } from 'react';
import { DrillPlayHandModal, journeyEntriesOf, PendingHandCard, QueueHandCard } from '../../../interface/drillReview';
import { drilledSession } from '../examples/drilledSession';

/**
 * Built once on load, so the cards and the dialog share the same entries and ids.
 */
const entries = journeyEntriesOf(drilledSession({ hands: 4 }));

/** The cards of the analysis queue, and the hand that each of them opens. */
export function Scene() {
  // Null means closed; the dialog can also move it to another hand.
  const [openId, setOpenId] = useState<string | null>(null);
  return (
    <>
      <PendingHandCard heroCards={['Ts', '9s']} />
      <PendingHandCard heroCards={[]} />
      {entries.map(entry => (
        <QueueHandCard key={entry.handId} entry={entry} onClick={() => setOpenId(entry.handId)} />
      ))}
      <DrillPlayHandModal
        journeyEntries={entries}
        handId={openId}
        onSelect={setOpenId}
        onClose={() => setOpenId(null)}
      />
    </>
  );
}
