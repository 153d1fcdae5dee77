/*
 * Shows how far the study of a hand has come, as small icons with one label. HandStudyStatusMark
 * turns the state of the solve and of the comments into flags, and HandStudyMarks draws such flags
 * wherever they come from. studyMarksLabel finds the words first: without words nothing is drawn,
 * and with them they serve both as the accessible name and as the tip.
 */
import { GitFork, Minus, Quote } from 'lucide-react';
import { classes } from '../../look/classes';
import type { LiveStudyRow } from '../../replay/analysis/liveStudy';
import { describeHandStudyStatus } from '../../replay/analysis/studyStatus';
import type { ReplayHand } from '../../replay/hand/replayHand';

/**
 * Several flags may be set together. The label then follows a rank: reason, noSolver, solving,
 * writing, and last what is finished.
 */
type StudyMarks = {
  /** The solver has graded the hand. */
  solver?: boolean;
  /** Its comments are written. */
  prose?: boolean;
  solving?: boolean;
  writing?: boolean;
  noSolver?: boolean;
  /** Why there is nothing. */
  reason?: string;
};

/** How far the study of a hand is. Nothing while there is none. */
export function HandStudyStatusMark({ hand, liveRow }: { hand: ReplayHand; liveRow: LiveStudyRow | null }) {
  const { solve, narration, coached, narrating } = describeHandStudyStatus(hand, liveRow);
  if (!solve && !narration) return null;
  // Neither solver nor solving is passed, so the fork stays away and only the comments can have a
  // sign.
  if (solve === 'unsupported') return <HandStudyMarks noSolver prose={coached} writing={narrating} />;
  // A failed solve shows only the dash with its reason, however far the comments are.
  if (solve === 'failed') return <HandStudyMarks reason="The solve did not finish" />;
  return (
    <HandStudyMarks
      solver={solve === 'ready'}
      prose={coached}
      solving={solve === 'running' || solve === 'queued' || solve === 'pending'}
      writing={narrating}
    />
  );
}

/** Small signs for what is known of a hand. Their words are shown by the `TipArea` around the list. */
export function HandStudyMarks(marks: StudyMarks) {
  const { solver, prose, solving, writing, reason } = marks;
  const label = studyMarksLabel(marks);
  if (!label) return null;
  return (
    <span role="img" aria-label={label} data-tip={label} className="flex shrink-0 items-center gap-1 text-text-2">
      {reason && <Minus size={14} strokeWidth={1.75} />}
      {!reason && (solver || solving) && (
        <GitFork size={14} strokeWidth={1.75} className={classes(solving && 'opacity-50')} />
      )}
      {!reason && (prose || writing) && (
        <Quote size={14} strokeWidth={1.75} className={classes(writing && 'opacity-50')} />
      )}
      {!reason && (solving || writing) && <WorkingDots />}
    </span>
  );
}

function studyMarksLabel({ solver, prose, solving, writing, noSolver, reason }: StudyMarks): string | null {
  if (reason) return reason;
  if (noSolver) return `No solver data available · ${writing ? 'writing the notes' : 'LLM'}`;
  if (solving) return 'Solving';
  // Comments can be in the making when the solver is done: then the fork is solid, the quote is
  // faint and the dots run.
  if (writing) return solver ? 'Solver · writing the read' : 'Writing the read';
  // With both finished this gives "LLM + Solver", with one of them just its own word. With neither
  // the joined text is empty and becomes null, which tells HandStudyMarks to draw nothing.
  return [prose && 'LLM', solver && 'Solver'].filter(Boolean).join(' + ') || null;
}

/** Something is being done. */
export const WorkingDots = () => (
  <span className="flex gap-0.5" aria-hidden>
    {[0, 160, 320].map(delayMs => (
      <span
        key={delayMs}
        className="size-[3px] animate-[breathe_1s_ease-in-out_infinite] rounded-full bg-current"
        style={{ animationDelay: `${delayMs}ms` }}
      />
    ))}
  </span>
);
