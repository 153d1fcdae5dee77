/*
 * Draws the end of the path for a street whose solve has no result to show yet. A failed job gives
 * a box with the card, the error as its tooltip and a retry button; other job states give the card
 * and a pulsing placeholder. Both forms carry data-pending, by which the strip around them finds
 * what to scroll to.
 */
import { LoaderCircle, RotateCw } from 'lucide-react';
import { STREET_WORDS, streetOfBoard } from '../../../study/solves';
import { capitalized } from '../../../words/forms';
import { IconButton } from '../../pieces/IconButton';
import type { PendingRunout } from '../../solves/runoutRequest';
import { StudyCard } from '../../table';
import { Chevron } from './Chevron';

/**
 * The widths also serve as React keys, so no two may be equal. The place in the list sets the
 * delay of the pulse: 0, 140 and 280 ms.
 */
const BAR_WIDTHS_PX = [58, 66, 74];

/** Stands at the end of the path while the next street is solved, or after that has failed. */
export function RunoutSolveStage({ pending, onRetry }: { pending: PendingRunout; onRetry: () => void }) {
  const { card, root, job } = pending;
  // The board of the pending root is named as it stands, with no place added for a card to come.
  const street = STREET_WORDS[streetOfBoard(root.board)];
  if (job.state === 'failed') {
    return (
      <>
        <Chevron />
        <div
          role="status"
          data-pending
          title={job.error ?? undefined}
          className="flex shrink-0 items-center gap-3 rounded-lg border border-bad/35 bg-bad/10 px-3"
        >
          <StudyCard card={card} size="sm" />
          <p className="text-[12px] leading-4">
            {street}
            <b className="block text-bad">Solve failed</b>
          </p>
          <IconButton icon={RotateCw} label="Retry runout solve" title="Retry runout solve" onClick={onRetry} />
        </div>
      </>
    );
  }
  // Reached for any state but 'failed', so a job that is done also looks busy until the caller
  // takes the pending runout away.
  return (
    <>
      <Chevron />
      <div className="flex shrink-0 flex-col items-center justify-center gap-1 rounded-lg bg-white/10 px-2" aria-hidden>
        <StudyCard card={card} size="sm" />
        <span className="text-[11px] uppercase leading-4 tracking-wide low:hidden">{street}</span>
      </div>
      <Chevron />
      <div
        role="status"
        aria-label={progressText(job.message)}
        title={progressText(job.message)}
        data-pending
        className="relative w-28 shrink-0 space-y-2 overflow-hidden rounded-lg border border-line p-2 low:max-h-[42px]"
      >
        <div className="flex justify-between">
          <span className="h-3 w-8 animate-pulse rounded bg-white/14" />
          <span className="h-3 w-10 animate-pulse rounded bg-white/10" />
        </div>
        {BAR_WIDTHS_PX.map((width, place) => (
          <span
            key={width}
            className="block h-4 animate-pulse rounded bg-white/8"
            style={{ width, animationDelay: `${place * 140}ms` }}
          />
        ))}
        <LoaderCircle size={14} className="absolute right-2 bottom-2 animate-spin text-text-2" aria-hidden />
      </div>
    </>
  );
}

/**
 * A missing or empty message gives the longer default. The second fallback is for a message of
 * blanks only, which trims down to nothing.
 */
export function progressText(message: string | undefined): string {
  if (!message) return 'Solving strategy';
  const text = message.trim();
  return capitalized(text) || 'Solving';
}
