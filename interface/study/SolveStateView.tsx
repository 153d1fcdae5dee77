/*
 * Shows what stands in for the charts while a solve waits or runs, after it failed or came back
 * without viewer data, and while the street of another card is solved. Both entry points choose
 * between `State`, a centred message that is announced as an alert on failure, and `Solving`, a
 * pulsing grid with a clock that ticks.
 */
import './study.css';
import { RotateCw } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import type { SolveJob } from '../../study/solves';
import { useTickingNow } from '../kit/tickingNow';
import { classes } from '../look';
import { Button } from '../pieces';
import type { PendingRunout } from '../solves/runoutRequest';
import { progressText } from './path/RunoutSolveStage';
import { formatElapsedClock } from './progress/clock';
import { LONG_AFTER_MS, NEW_FLOP_TAKES } from './progress/solveTimes';

/** What stands where a solve has nothing to show yet, or never will. */
export function SolveStateView({ job, onRetry }: { job: SolveJob | null; onRetry?: () => void }) {
  if (!job) {
    return (
      <State eyebrow="No solve yet" title="This hand has not been studied.">
        Analyze the session to solve its hands, then the two ranges that met on this board appear here.
      </State>
    );
  }
  // Both states render the same component in the same place, so React keeps its state when a
  // queued job starts to run, and a clock that counts from the first render does not jump back.
  if (job.state === 'queued' || job.state === 'running') {
    return (
      <Solving
        title={job.state === 'queued' ? 'Starting the solver' : 'Solving this spot'}
        createdAt={job.created_at}
        help={`${NEW_FLOP_TAKES} The turn and river follow right after it.`}
      />
    );
  }
  if (job.state === 'failed') {
    return (
      <State eyebrow="Solve failed" title={job.error || 'Unknown solver error'} isFailure>
        <code className="block break-all font-study text-[13px]">{job.solve_key}</code>
        {onRetry && (
          <Button className="mt-4" icon={RotateCw} onClick={onRetry}>
            Try again
          </Button>
        )}
      </State>
    );
  }
  // Whatever state is left ends here, success included. The result itself is not looked at:
  // `StudyView` comes here when it has no viewer.
  return <State eyebrow="Result complete" title="Strategy viewer data was not emitted." />;
}

/** Stands in the place of the charts, so that nobody takes those of another card for the answer. */
export function NextStreetState({ pending, onRetry }: { pending: PendingRunout; onRetry: () => void }) {
  const { job } = pending;
  if (job.state !== 'failed') {
    // An empty time can't be parsed, so the clock counts from mounting. The key mounts it afresh
    // for another request, which thus begins at 0:00.
    return (
      <Solving key={pending.key} title={progressText(job.message)} createdAt="" help="It takes a second or two." />
    );
  }
  return (
    <State eyebrow="Solve failed" title={job.error || 'The next street is missing'} isFailure>
      <p>Try another card, or step back in the path.</p>
      <Button className="mt-4" icon={RotateCw} onClick={onRetry}>
        Try again
      </Button>
    </State>
  );
}

type StateProps = { eyebrow?: string; title: string; isFailure?: boolean; children?: ReactNode };

export const State = ({ eyebrow, title, isFailure, children }: StateProps) => (
  <div className="m-auto max-w-lg py-10 text-center" role={isFailure ? 'alert' : undefined}>
    {eyebrow && <p className={classes('type-caption', isFailure ? 'text-bad' : 'text-text-2')}>{eyebrow}</p>}
    <h2 className="type-title mt-1">{title}</h2>
    {children && <div className="mt-2 text-text-2">{children}</div>}
  </div>
);

const LONG_HELP =
  'This one is taking longer than usual. It keeps solving in the background, and the ranges appear here when it is done.';
/**
 * Row and column of each cell, 13 to a row: index 15 gives row 1, column 2.
 */
const SQUARES = Array.from({ length: 169 }, (_, index) => [Math.floor(index / 13), index % 13] as const);

/**
 * The delay grows with the distance from the diagonal and more slowly along it, so the pulse
 * spreads from the top left: row 2, column 5 waits 110 × 3 + 40 × 2 = 410 ms. The clock has
 * `aria-live` off, or the status region around it could have every second read out.
 */
function Solving({ title, createdAt, help }: { title: string; createdAt: string; help: string }) {
  const seconds = useSecondsSince(createdAt);
  return (
    <div className="m-auto max-w-md py-10 text-center low:py-4" role="status">
      <div className="mx-auto mb-6 grid w-40 grid-cols-13 gap-[3px]" aria-hidden>
        {SQUARES.map(([row, column]) => (
          <span
            key={`${row} ${column}`}
            className={classes(
              'study-pulse aspect-square rounded-[2px]',
              row === column ? 'bg-white/45' : 'bg-white/20',
            )}
            style={{ animationDelay: `${110 * Math.abs(row - column) + 40 * Math.min(row, column)}ms` }}
          />
        ))}
      </div>
      <h2 className="type-title">{title}</h2>
      <p className="font-study text-[17px] leading-8" aria-live="off">
        {formatElapsedClock(seconds * 1000)}
      </p>
      <p className="text-text-2">{seconds * 1000 > LONG_AFTER_MS ? LONG_HELP : help}</p>
    </div>
  );
}

/** Since a time, or since this was first shown when the time can't be read. */
function useSecondsSince(createdAt: string): number {
  // The function is run for the first render and its value kept, so later ticks don't move the
  // start.
  const [shownMs] = useState(Date.now);
  const nowMs = useTickingNow();
  const createdMs = Date.parse(createdAt);
  // A start that lies ahead of this clock counts as 0 seconds, not as a negative time.
  return Math.max(0, Math.floor((nowMs - (Number.isNaN(createdMs) ? shownMs : createdMs)) / 1000));
}
