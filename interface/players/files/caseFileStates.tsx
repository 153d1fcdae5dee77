/*
 * Draws what stands in for the case file cards: an empty card shape while they load, a message
 * when the filters leave nobody, and another when there is nobody on file. None of them holds
 * state; the caller picks one. The picture of the empty shape keeps the 11 to 8 that cardGrid
 * reckons row heights with.
 */
import { Users } from 'lucide-react';
import { Button } from '../../pieces/Button';
import { EmptyState } from '../../pieces/EmptyState';

/** The shape of a card that is still coming. */
export const CaseCardSkeleton = () => (
  <div className="animate-loading overflow-hidden rounded-lg bg-white/4 low:h-[120px]">
    <div className="h-6 bg-white/6" />
    <div className="aspect-[11/8]" />
    <div className="grid grid-cols-3 gap-2 p-3">
      <div className="col-span-3 h-4 rounded bg-white/8" />
      <div className="col-span-2 h-4 rounded bg-white/8" />
      <div className="col-span-3 h-2" />
      <div className="h-6 rounded bg-white/6" />
      <div className="h-6 rounded bg-white/6" />
      <div className="h-6 rounded bg-white/6" />
    </div>
  </div>
);

export const CaseFilesNoMatch = ({ onClear }: { onClear: () => void }) => (
  <EmptyState title="No subjects match" action={<Button onClick={onClear}>CLEAR FILTERS</Button>} />
);

export const CaseFilesEmpty = () => (
  <EmptyState
    picture={<Users size={40} strokeWidth={1.25} aria-hidden />}
    title="No subjects on file yet"
    text="Import hand histories to begin the dossier"
  />
);
