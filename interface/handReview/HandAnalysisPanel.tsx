import { classes } from '../look';
import { rangeViewAvailability, useReplay } from '../replay';
import { HandInfoHeader } from './HandInfoHeader';
import { ReplayedHand } from './ReplayedHand';

/**
 * The hand of the replay around it, below what its analysis comes to. Whoever places it has loaded the hand, and lays a
 * `RangeScreen` over it, if he wants to. `compactMode` leaves room for columns on both sides.
 */
export function HandAnalysisPanel({ compactMode = false }: { compactMode?: boolean }) {
  const hand = useReplay(state => state.getCurrentHand());
  const hasRanges = useReplay(({ analysisData }) => rangeViewAvailability(hand, analysisData).enabled);
  return (
    <ReplayedHand
      header={
        <header className="space-y-2 low:flex low:items-center low:gap-4 low:space-y-0">
          <HandInfoHeader selectedHand={hand} />
          <Takeaway />
        </header>
      }
      hasRanges={hasRanges}
      className={classes('max-h-[68vh]', compactMode ? 'max-w-[40rem] min-[1800px]:max-w-[56rem]' : 'max-w-[56rem]')}
    />
  );
}

const FOLDED_EARLY =
  'Hand was not analyzed because Hero folded preflop. You can still chat with coach about the preflop decision.';

/** Its place is kept until it comes, so that the table never moves. */
function Takeaway() {
  const analysis = useReplay(({ analysisData }) => analysisData);
  const { tlDr, handScore, snapshots = [] } = analysis ?? {};
  return (
    <div className="type-small flex min-h-10 items-start gap-3 low:min-w-0 low:flex-1">
      {tlDr && Number.isFinite(handScore) && (
        <span className={classes('inline-flex shrink-0 items-center gap-1.5 font-semibold', scoreTone(handScore!))}>
          <span className="size-1.5 rounded-full bg-current" aria-hidden />
          {handScore} <span className="font-normal text-text-2">score</span>
        </span>
      )}
      <p className="line-clamp-2 text-text-2" title={tlDr ?? undefined}>
        {tlDr || (analysis && snapshots.length === 0 && FOLDED_EARLY)}
      </p>
    </div>
  );
}

function scoreTone(score: number) {
  if (score >= 80) return 'text-good';
  return score >= 60 ? 'text-caution' : 'text-bad';
}
