import { shownSign } from '../../figures/rounding';
import { classes } from '../look/classes';

/** "+12.8", "-187.4" */
export const signedRate = (bbPer100: number) => (isWinning(bbPer100) ? '+' : '-') + Math.abs(bbPer100).toFixed(1);

/** Whether a rate is shown as one that wins: its colour says the same as its sign. */
export const isWinning = (bbPer100: number) => shownSign(bbPer100, 1) >= 0;

type CaseRateProps = { bbPer100: number; isColored?: boolean; className?: string };

/** What somebody wins, in ink: "+12.5 bb/100". */
export const CaseRate = ({ bbPer100, isColored = true, className }: CaseRateProps) => (
  <span
    className={classes(
      'font-bold tabular-nums',
      isColored && (isWinning(bbPer100) ? 'text-green-ink' : 'text-stamp'),
      className,
    )}
  >
    {signedRate(bbPer100)}
    <span className="ml-1 font-medium text-[11px] text-ink-2 uppercase tracking-[0.08em]">bb/100</span>
  </span>
);
