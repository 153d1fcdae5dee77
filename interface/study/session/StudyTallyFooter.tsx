/*
 * Sums up the tally in three lines: the counts with the time left, the outcomes, and the costliest
 * mistake so far. Counts of zero are left out, except for the graded hands.
 */
import { countOf } from '../../../words/forms';
import type { StudyTally } from './studyTally';

/**
 * Null for `secondsLeft` hides the time, while 0 or less reads as almost done.
 */
type StudyTallyFooterProps = { tally: StudyTally; secondsLeft: number | null };

/** How far the study of a session is. Each line keeps its place before there is something to say in it. */
export function StudyTallyFooter({ tally, secondsLeft }: StudyTallyFooterProps) {
  const { graded, writing, queued, costliest } = tally;
  // The study panel around this footer has the role status, which screen readers announce on
  // change. The time left is therefore set to aria-live off, or its countdown could be read out
  // again and again.
  return (
    <footer className="type-small shrink-0 border-line border-t px-6 py-4 text-text-2">
      <p className="flex flex-wrap justify-between gap-x-4">
        <span className="font-medium text-text">
          {joined([`${graded} graded`, writing > 0 && `${writing} writing`, queued > 0 && `${queued} to go`])}
        </span>
        {secondsLeft !== null && (
          <span aria-live="off">{secondsLeft > 0 ? `About ${secondsLeft} s left` : 'Almost done'}</span>
        )}
      </p>
      <p className="min-h-[1lh]">{joined(outcomesOf(tally))}</p>
      <p className="min-h-[1lh]">
        {costliest && (
          <>
            Costliest so far <span className="text-text">{costliest.label}</span>
            {costliest.combo && `, ${costliest.combo}`}{' '}
            <span className="font-study text-accent leading-none">−{costliest.evLossBb.toFixed(2)} bb</span>
          </>
        )}
      </p>
    </footer>
  );
}

/**
 * A count of zero gives false in place of a text, and `joined` drops it.
 */
const outcomesOf = ({ fromLibrary, newSolves, notesOnly, failed }: StudyTally) => [
  fromLibrary > 0 && `${fromLibrary} from the library`,
  newSolves > 0 && countOf(newSolves, 'new solve'),
  notesOnly > 0 && `${notesOnly} with coach notes only`,
  failed > 0 && `${failed} could not be solved`,
];

/**
 * ["3 graded", false, "9 to go"] becomes "3 graded · 9 to go". With nothing left it is empty, and
 * the line keeps its height by its class.
 */
const joined = (parts: (string | false)[]) => parts.filter(Boolean).join(' · ');
